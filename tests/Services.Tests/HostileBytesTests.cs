/*
 * Sends malformed, premature and unproven input to the login, base and pre-login ports and checks
 * how the services turn it down. Each test starts services of its own through Fixture; WireClient
 * carries single messages or raw bytes, PlayerClient a whole login. Where a connection must end,
 * the test waits for the close before it looks at the log or logs the player in again.
 */
namespace Velmora.Services.Tests;

public class HostileBytesTests
{
    /// <summary>
    /// Frame puts id and body length in front of a body; the pre cases are written out whole. In
    /// the wrong checksum case the first two bytes, high byte first, give 21, which is its full
    /// size: 2 + 2 + 1 + 16.
    /// </summary>
    public static TheoryData<string, string, byte[]> Messages => new()
    {
        { "unknown message", "login", [0xFF, 0xFF, 0, 0] },
        { "text without end", "login", Frame(4, [65, 65, 65]) },
        { "oversized blob", "login", Frame(10, [7, 0xFF, 0xFF, 0xFF, 0xFF, 1, 2]) },
        { "blob past the end", "login", Frame(4, [65, 0, 65, 0, 9, 0, 0, 0, 1]) },
        { "bytes left over", "login", Frame(4, [65, 0, 65, 0, 0, 0, 0, 0, 1]) },
        { "request before login", "base", Frame(204, [1, 0, 0, 0, 1, 0]) },
        { "empty login", "base", Frame(201, []) },
        { "tiny request", "pre", [0, 5, 0, 0, 0] },
        { "huge request", "pre", [0xFF, 0xFF, 0, 0] },
        { "wrong checksum", "pre", [0, 21, .. new byte[2], 2, .. new byte[16]] },
    };

    [Theory]
    [MemberData(nameof(Messages))]
    public async Task Are_answered_by_closing_with_one_line(string name, string app, byte[] bytes)
    {
        await using var services = await Fixture.Start();
        // Counted before the client connects, so that lines logged at the start are not taken for
        // the one line expected.
        var lines = services.Log.Count;
        var addresses = services.Addresses;
        using var client = await WireClient.Connect(
            app switch { "login" => addresses.LoginPort, "base" => addresses.BasePort, _ => addresses.PreLoginPort });
        await client.SendBytes(bytes);
        await client.ExpectClosed();
        Assert.True(services.Log.Skip(lines).Count() == 1, $"{name}: {string.Join("; ", services.Log.Skip(lines))}");
    }

    [Theory]
    [InlineData("Loginapp")]
    [InlineData("Baseapp")]
    public async Task A_sign_of_life_now_and_then_does_not_keep_a_stranger_connected(string app)
    {
        await using var services = await Fixture.Start();
        using var client = await WireClient.Connect(app == "Loginapp" ? services.Addresses.LoginPort : services.Addresses.BasePort);
        await client.Greet(app);
        // Six rounds bring the clock to 120 seconds with each tick still answered. The last 20
        // seconds pass without a tick, and at 140 the connection must be gone.
        for (var second = 0; second < 120; second += 20)
        {
            services.Clock.Advance(TimeSpan.FromSeconds(20));
            await client.Send($"{app}_onClientActiveTick");
            await client.Expect("Client_onAppActiveTickCB");
        }

        services.Clock.Advance(TimeSpan.FromSeconds(20));
        await client.ExpectClosed();
    }

    [Theory]
    [InlineData("a list longer than its message", "reqUsersInfo", new byte[] { 0xFF, 0xFF, 0xFF, 0x7F, 1 })]
    [InlineData("too many arguments", "ping", new byte[] { 1 })]
    [InlineData("too few arguments", "reqSpinButton", new byte[] { 1, 0, 0, 0 })]
    public async Task In_requests_close_the_connection_but_keep_the_player(string name, string method, byte[] arguments)
    {
        await using var services = await Fixture.Start();
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device(name));
        // Each byte is passed as an argument of its own. FF FF FF 7F, low byte first, is a count
        // of 2147483647 with a single byte behind it.
        await player.Request(method, [.. arguments.Cast<object>()]);
        await player.Connection.ExpectClosed();
        Assert.Equal("Client_onReloginBaseappSuccessfully", (await player.Relogin(services.Addresses)).Name);
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{}")]
    [InlineData("""{"command":"login","new_type":"di","new":{"id":""}}""")]
    [InlineData("""{"command":"login","new_type":"di","new":{"id":7}}""")]
    [InlineData("""{"command":"login","new_type":"fb","new":{"id":"1","token":"x"}}""")]
    [InlineData("""{"command":"login","new_type":"db","new":{"id":"361"}}""")]
    [InlineData("""{"command":"login","new_type":"qx","new":{"id":"1","token":"guess","reg":true}}""")]
    public async Task Unproven_logins_are_refused(string clientData)
    {
        await using var services = await Fixture.Start();
        // Another player stays logged in meanwhile, so the refusal is tested on services that are
        // in use.
        using (await PlayerClient.Login(services.Addresses, PlayerClient.Device("somebody")))
        {
            var (reply, body) = await PlayerClient.AskLogin(services.Addresses, clientData);
            Assert.Equal("Client_onLoginFailed", reply);
            Assert.True(Enum.IsDefined((FailureCode)body.ReadUInt16()));
        }
    }

    /// <summary>
    /// The length is cast to ushort so that it takes two bytes as the id does. On a little-endian
    /// machine Frame(4, [65, 65, 65]) gives 4, 0, 3, 0, 65, 65, 65.
    /// </summary>
    private static byte[] Frame(ushort id, byte[] body) =>
        [.. BitConverter.GetBytes(id), .. BitConverter.GetBytes((ushort)body.Length), .. body];
}
