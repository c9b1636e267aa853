using System.Globalization;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>An account without a server: tests push its properties and call it as the server would.</summary>
public abstract class AccountTest : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Lifetime _lifetime = new();

    protected AccountTest()
    {
        DateTimeUtils.Source = Time;
        Event.clear();
        GameProgram.Start(_stage, new GameOptions()).Enabled = false;
        GameManager.gameSettings = GameSettings.FromJson(GameDesign.Create(DateTimeOffset.UnixEpoch).ToJson());
        GameManager.account = Account;
    }

    protected Account Account { get; } = new();

    /// <summary>The time of day stands still, so that no second passes between a change and what is looked at.</summary>
    protected ManualClock Time { get; } = new();

    protected static GameSettings Settings => GameManager.gameSettings!;

    /// <summary>Events in the order they came, with their arguments.</summary>
    protected List<string> Heard { get; } = [];

    public virtual void Dispose()
    {
        GameManager.account = null;
        GameManager.gameSettings = null;
        _lifetime.Dispose();
        _stage.Dispose();

        // A session that was made by hand would go on listening to the next test's server.
        Event.clear();
        DateTimeUtils.Source = TimeProvider.System;
        GC.SuppressFinalize(this);
    }

    protected static Dictionary<string, object?> Record(params (string Key, object? Value)[] fields) =>
        fields.ToDictionary(field => field.Key, field => field.Value);

    protected static List<object?> ListOf(params object?[] items) => [.. items];

    protected void Push(string property, object value)
    {
        var old = Account.getDefinedProperty(property);
        Account.addDefinedProperty(property, value);
        Handler.Find(typeof(Account), "set_" + property)!.Invoke(Account, old ?? (value is IConvertible ? Activator.CreateInstance(value.GetType()) : null));
    }

    protected void Listen(NetEvent name) => Event.registerOut(name, _lifetime, () => Heard.Add(""));

    protected void Listen<T>(NetEvent<T> name) => Event.registerOut(name, _lifetime, a => Heard.Add(Show(a)));

    protected void Listen<T1, T2>(NetEvent<T1, T2> name) => Event.registerOut(name, _lifetime, (a, b) => Heard.Add($"{Show(a)} {Show(b)}"));

    protected List<string> Deliver()
    {
        Heard.Clear();
        Event.processOutEvents();
        return Heard;
    }

    private static string Show(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
