/*
 * Connects test clients to the login and base ports of a started fixture and follows a session
 * through its life: login, cut, relogin, kick, goodbye and restart of the services. Each test
 * starts a fixture of its own, so players, clock and ports aren't shared between them.
 * PlayerClient goes through the whole login and gathers the properties it is sent, while
 * WireClient sends single messages where the exchange itself is under test. A request is often
 * followed by a ping, whose answer shows that what was sent before it has arrived.
 */
namespace Velmora.Services.Tests;

public class LoginTests
{
    [Fact]
    public async Task A_player_comes_in_and_is_known_again_after_a_restart()
    {
        await using var services = await Fixture.Start();
        // Declared outside the block because they are compared with what the services say after
        // the restart.
        ulong dbid;
        (string, string) digests;
        using (var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("first")))
        {
            dbid = (ulong)player.Properties["dbid"];
            Assert.Equal((ulong)services.Clock.GetUtcNow().ToUnixTimeSeconds(), player.Properties["server_time"]);
            Assert.Equal((short)-1, player.Properties["view_world_id"]);
            Assert.Equal(new List<object>(), player.Properties["bit_storage"]);

            await player.Request("reqOnClientEnabled");
            // The single argument is 0 because this login isn't an upgrade.
            Assert.Equal([(byte)0], await player.ExpectCall("onReqOnClientEnabled"));
            await player.Request("reqIncrementLaunchCounter");
            // The counter has no answer of its own. Once onPing is here, the new value, sent
            // earlier on the same connection, has been read too.
            await player.Request("ping");
            await player.ExpectCall("onPing");
            Assert.Equal(1ul, player.Properties["launch_counter"]);
            digests = await Digests();
        }

        await services.Restart();

        // A client that isn't logged in must be greeted with the same two strings before and after
        // a restart.
        Assert.Equal(digests, await Digests());
        using var again = await PlayerClient.Login(services.Addresses, PlayerClient.Device("first"));
        Assert.Equal(dbid, again.Properties["dbid"]);
        Assert.Equal(1ul, again.Properties["launch_counter"]);
        using var other = await PlayerClient.Login(services.Addresses, PlayerClient.Device("second"));
        Assert.NotEqual(dbid, other.Properties["dbid"]);

        // Opens a fresh connection each time and only greets, so no player is touched.
        async Task<(string, string)> Digests()
        {
            using var client = await WireClient.Connect(services.Addresses.LoginPort);
            return await client.Greet("Loginapp");
        }
    }

    [Fact]
    public async Task A_cut_connection_is_taken_up_with_what_the_client_missed()
    {
        await using var services = await Fixture.Start();
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));
        await player.Request("reqIncrementLaunchCounter");
        await player.Request("ping");
        // Reads past the new counter value up to the answer to the ping. These messages are taken
        // straight from the connection, so the check of launch_counter below can only be met by
        // what the relogin brings.
        while ((await player.Connection.Next())?.Name != "Client_onRemoteMethodCall")
        {
            // The counter's new value arrived, but this client loses it together with its connection.
        }

        // Kept aside because a relogin replaces the player's Uuid.
        var uuid = player.Uuid;
        Assert.Equal("Client_onReloginBaseappSuccessfully", (await player.Relogin(services.Addresses)).Name);
        Assert.NotEqual(uuid, player.Uuid);
        await player.Request("ping");
        await player.ExpectCall("onPing");
        Assert.Equal(1ul, player.Properties["launch_counter"]);

        await services.Restart();
        // Sessions don't outlive the services: after a restart the client is refused and has to
        // log in anew.
        var (reply, body) = await player.Relogin(services.Addresses);
        Assert.Equal("Client_onReloginBaseappFailed", reply);
        Assert.Equal((ushort)FailureCode.SessionNotFound, body.ReadUInt16());
    }

    [Fact]
    public async Task A_second_login_kicks_the_first()
    {
        await using var services = await Fixture.Start();
        using var first = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));
        using var second = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));

        Assert.Equal(9, (await first.Connection.Expect("Client_onKicked")).ReadUInt16());
        // The notice of the kick is read before the clock moves, and the closing is awaited only
        // after these two seconds.
        services.Clock.Advance(TimeSpan.FromSeconds(2));
        await first.Connection.ExpectClosed();
        // The kicked session can't be taken up again, or the two clients could go on ousting each
        // other.
        Assert.Equal("Client_onReloginBaseappFailed", (await first.Relogin(services.Addresses)).Name);

        // The goodbye is still answered with a close, so the second session wasn't harmed by the
        // end of the first.
        await second.Request("reqGoodBye");
        await second.Connection.ExpectClosed();
    }

    [Fact]
    public async Task A_ticket_is_good_for_one_login()
    {
        await using var services = await Fixture.Start();
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));
        using var thief = await player.Connection.ConnectAgain(services.Addresses.BasePort);
        // Login has already used this ticket on the player's own connection, so the same ticket is
        // refused on another one.
        await thief.Send("Baseapp_loginBaseapp", player.Ticket, "secret");
        Assert.Equal((ushort)FailureCode.TicketNotValid, (await thief.Expect("Client_onLoginBaseappFailed")).ReadUInt16());
    }

    /// <summary>
    /// The id in the login is 77 throughout. The token for 77 is taken; one for 78 and an empty one
    /// are refused.
    /// </summary>
    [Theory]
    [InlineData("trial.facebook.77", true)]
    [InlineData("trial.facebook.78", false)]
    [InlineData("", false)]
    public async Task A_facebook_login_needs_that_persons_token(string token, bool isTaken)
    {
        await using var services = await Fixture.Start();
        // With three dollar signs only {{{token}}} is filled in, and the single braces of the JSON
        // stay text.
        var login = PlayerClient.Login(
            services.Addresses,
            $$$"""{"command":"login","client_type":"0","new_type":"fb","new":{"id":"77","token":"{{{token}}}"},"old_type":"","old":{},"device_id":"d"}""");
        // The continuation turns a failed login into false instead of letting it throw, so one
        // assertion serves both outcomes.
        Assert.Equal(isTaken, await login.ContinueWith(done => done.IsCompletedSuccessfully));
    }

    [Fact]
    public async Task Heartbeats_are_answered_and_other_versions_are_told()
    {
        await using var services = await Fixture.Start();
        // Both servers keep to the same exchange and differ only in the prefix of their message
        // names.
        foreach (var (app, port) in new[] { ("Loginapp", services.Addresses.LoginPort), ("Baseapp", services.Addresses.BasePort) })
        {
            using var client = await WireClient.Connect(port);
            await client.Greet(app);
            await client.Send($"{app}_onClientActiveTick");
            await client.Expect("Client_onAppActiveTickCB");
            // One version is wrong at a time: first "1.0" against 1.3.12, then "9" against 0.1.0.
            // The second hello goes over the same connection, so a mismatch must not close it.
            await client.Send($"{app}_hello", "1.0", "0.1.0", Array.Empty<byte>());
            Assert.Equal("1.3.12", WireClient.Text(await client.Expect("Client_onVersionNotMatch")));
            await client.Send($"{app}_hello", "1.3.12", "9", Array.Empty<byte>());
            Assert.Equal("0.1.0", WireClient.Text(await client.Expect("Client_onScriptVersionNotMatch")));
        }
    }

    [Fact]
    public async Task Five_hundred_play_at_once()
    {
        await using var services = await Fixture.Start();
        // All logins are under way before the first is awaited. If two of them were given the same
        // dbid, the distinct count would fall below 500.
        var players = await Task.WhenAll(Enumerable.Range(0, 500).Select(number =>
            PlayerClient.Login(services.Addresses, PlayerClient.Device($"device {number}"))));
        Assert.Equal(500, players.Select(player => player.Properties["dbid"]).Distinct().Count());
        // Begins only when all 500 are in, so they are connected together; each leaves after its
        // own answer.
        await Task.WhenAll(players.Select(async player =>
        {
            await player.Request("ping");
            await player.ExpectCall("onPing");
            player.Dispose();
        }));
    }
}
