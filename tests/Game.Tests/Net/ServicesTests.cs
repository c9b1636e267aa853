/*
 * Runs the client against a started ServiceHost instead of the raw peer, both with and without a
 * thread of its own. Each of two runs logs in as the same guest, asks for the time, loses its
 * connection, returns by relogin and asks again. The dbids of both runs are gathered to show that
 * they reach the same player. Peer serves here only for its static Until, which drives the client.
 */
using System.Text;
using Velmora.Game.Net;
using Velmora.Services;

namespace Velmora.Game.Tests.Net;

/// <summary>The client and the real services, which share no code, understand each other.</summary>
public sealed class ServicesTests : NetTest
{
    /// <summary>
    /// Account means the bare entity nested below; Dispose registers the game's own again, since
    /// the registration outlives the test.
    /// </summary>
    public ServicesTests() => ScriptModule.register<Account>();

    public override void Dispose()
    {
        base.Dispose();
        ScriptModule.register<Velmora.Game.Account>();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_player_gets_in_asks_and_comes_back(bool ownThread)
    {
        await using var services = await ServiceHost.Start(new() { DataFolder = Path.Combine(Folder, "services") });
        var args = Args(cache: true);
        // HandClock moves only by Pass, which nobody calls here, so the system's clock takes its
        // place.
        args.clock = TimeProvider.System;
        args.port = services.Addresses.LoginPort;
        args.threadUpdateHZ = 100;
        HashSet<object?> players = [];
        // The second run makes a new app over the same cache folder, so it also starts from the
        // definitions kept by the first.
        for (var run = 0; run < 2; run++)
        {
            _ = ownThread ? new EntityNetAppThread(args) : new EntityNetApp(args);
            const string guest = """
                {"command":"login","client_type":"0","new_type":"di","new":{"id":"device-1"},"old_type":"","old":{},"device_id":"device-1"}
                """;
            Event.fireIn(ClientEvents.login, "Velmora", "qarbelt", Encoding.UTF8.GetBytes(guest));
            Peer.Until(() => EntityNetApp.app!.player() is { inited: true });
            AskTheTime();

            // Closes the connection under the living app, so the relogin has something to restore
            // and the player stays in place.
            EntityNetApp.app!.networkInterface().close(false);
            EntityNetApp.app.reloginBaseapp();
            Peer.Until(() => Heard.Contains("relogged"));
            Heard.Clear();
            AskTheTime();
            players.Add(EntityNetApp.app.player()!.getDefinedProperty("dbid"));
            EntityNetApp.app.destroy();
        }

        // The set holds one number only if both runs gave the same dbid.
        Assert.Single(players);
        Assert.DoesNotContain(0ul, players);
    }

    private static void AskTheTime()
    {
        var player = EntityNetApp.app!.player()!;
        // Set to zero first, so that the value awaited below can only come from a new answer and
        // not from the previous question.
        player.setDefinedProperty("server_time", 0ul);
        player.baseCall("reqServerTime");
        Peer.Until(() => player.getDefinedProperty("server_time") is > 1_700_000_000ul);
    }

    /// <summary>The player's entity without the game around it.</summary>
    public sealed class Account : Entity;
}
