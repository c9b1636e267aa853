using System.Globalization;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.Services;

namespace Velmora.Game.Tests;

/// <summary>An account without a server: tests push its properties and call it as the server would.</summary>
public abstract class AccountTest : IDisposable
{
    private readonly Stage _stage = new();
    private readonly List<string> _listened = [];

    protected AccountTest()
    {
        Event.clear();
        GameProgram.Start(_stage, new GameOptions()).Enabled = false;
        GameManager.gameSettings = GameSettings.FromJson(GameDesign.Create(DateTimeOffset.UnixEpoch).ToJson());
        GameManager.account = Account;
    }

    protected Account Account { get; } = new();

    protected static GameSettings Settings => GameManager.gameSettings!;

    /// <summary>Events in the order they came, with their arguments.</summary>
    protected List<string> Heard { get; } = [];

    public virtual void Dispose()
    {
        GameManager.account = null;
        GameManager.gameSettings = null;
        Event.clear();
        _stage.Dispose();
        GC.SuppressFinalize(this);
    }

    public void Hear0() => Heard.Add("");

    public void Hear1(object? a) => Heard.Add(Show(a));

    public void Hear2(object? a, object? b) => Heard.Add($"{Show(a)} {Show(b)}");

    protected static Dictionary<string, object?> Record(params (string Key, object? Value)[] fields) =>
        fields.ToDictionary(field => field.Key, field => field.Value);

    protected static List<object?> ListOf(params object?[] items) => [.. items];

    protected void Push(string property, object value)
    {
        var old = Account.getDefinedProperty(property);
        Account.addDefinedProperty(property, value);
        Handler.Find(typeof(Account), "set_" + property)!.Invoke(Account, old ?? (value is IConvertible ? Activator.CreateInstance(value.GetType()) : null));
    }

    protected void Listen(string name, int arguments) => Event.registerOut(name, this, "Hear" + arguments.ToString(CultureInfo.InvariantCulture));

    protected List<string> Deliver()
    {
        Heard.Clear();
        Event.processOutEvents();
        return Heard;
    }

    private static string Show(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
