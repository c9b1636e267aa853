using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>
/// A client without a wire. Every value still goes through the wire's own types in both directions, so the
/// rules can push nothing that a real client would not get.
/// </summary>
public sealed class TestClient(TestGame game, ulong id) : IClientLink
{
    private IPlayer? _player;

    public Dictionary<string, object> Properties { get; } = [];

    /// <summary>Names of what was pushed since the last request, in order; properties and calls alike.</summary>
    public List<string> Pushed { get; } = [];

    public List<(string Method, object[] Args)> Calls { get; } = [];

    /// <summary>The answer to the last request gave something.</summary>
    public bool IsRewarded => Calls.Exists(call => call.Method == "drawReward"
        && ((IReadOnlyDictionary<string, object>)call.Args[0])["elements"] is IReadOnlyList<object> { Count: > 0 });

    public long this[string property] => Convert.ToInt64(Properties[property]);

    public void Login(bool isUpgrade = false)
    {
        Forget();
        _player = game.Rules.Open(id);
        _player.Login(this, isUpgrade);
        game.Online.Add(this);
        game.Save();
    }

    /// <summary>Back after the connection was cut.</summary>
    public void Return() => _player!.Return();

    public void Logout()
    {
        _player!.Logout();
        game.Online.Remove(this);
    }

    public void KeepTime() => _player!.KeepTime();

    public TestClient Ask(string method, params object[] args)
    {
        var arguments = AccountInterface.FindBaseMethod(method)!.Arguments;
        Assert.Equal(arguments.Count, args.Length);
        Forget();
        AskOnly(method, args);
        game.Save();
        return this;
    }

    /// <summary>Asks without waiting for what the host does after each call: saving.</summary>
    public void AskOnly(string method, params object[] args) =>
        _player!.Handle(method, [.. AccountInterface.FindBaseMethod(method)!.Arguments.Zip(args, (argument, value) => Travel(argument.Type, value))]);

    public TestClient Spin(int bet = 1) => Ask("reqSpinButton", bet, 0, 0, 0, -1, 0);

    /// <summary>Each asks the other, so they are friends.</summary>
    public TestClient Befriend(TestClient other)
    {
        other.Ask("friendInviteAccept", id);
        return Ask("friendInviteAccept", other["dbid"]);
    }

    public object[] Called(string method) => Calls.Last(call => call.Method == method).Args;

    public IReadOnlyDictionary<string, object> Record(string method) => (IReadOnlyDictionary<string, object>)Called(method)[0];

    public void Forget()
    {
        Pushed.Clear();
        Calls.Clear();
    }

    public void SetProperty(string name, object value)
    {
        Properties[name] = Travel(AccountInterface.FindProperty(name)!.Type, value);
        Pushed.Add(name);
    }

    public void Call(string method, params object[] args)
    {
        var arguments = AccountInterface.FindClientMethod(method)!.Arguments;
        Assert.Equal(arguments.Count, args.Length);
        Calls.Add((method, [.. arguments.Zip(args, (argument, value) => Travel(argument.Type, value))]));
        Pushed.Add(method);
    }

    private static object Travel(WireType type, object value)
    {
        var writer = new WireWriter();
        WireValues.Write(writer, type, value);
        var reader = new WireReader(writer.ToArray());
        return WireValues.Read(ref reader, type);
    }
}
