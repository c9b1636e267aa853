/*
 * Runs the real services with a rule set that can be made to throw or to stall after the real work
 * is done. A test shares one Fault with the FaultyPlayers that wrap the real ones, and arms it
 * between requests by naming a request or a player. It then checks over live connections that the
 * failed work left no trace, that earlier work stayed, and that other players go on. Undo and
 * TakeChanges pass to the real GameRules, so it is their rollback that is tested.
 */
namespace Velmora.Services.Tests;

/// <summary>A rule that fails when half of its work is done.</summary>
public sealed class HalfwayTests
{
    [Fact]
    public async Task A_request_that_fails_has_not_happened_for_anyone()
    {
        var fault = new Fault();
        await using var services = await Start(fault);
        using var friend = await PlayerClient.Login(services.Addresses, PlayerClient.Device("friend"));
        var friendId = (ulong)friend.Properties["dbid"];
        using (var giver = await PlayerClient.Login(services.Addresses, PlayerClient.Device("giver")))
        {
            // Both ask each other, which counts as consent, so the second request already brings
            // addFriend.
            await friend.Ask("friendInviteAccept", (ulong)giver.Properties["dbid"]);
            Assert.Contains(await giver.Ask("friendInviteAccept", friendId), call => call.Name == "addFriend");
            await giver.Ask("cheatsLevelUp");
            await giver.Ask("reqSpinButton", 1, 0UL, 0UL, 0UL, -1, 0);
            // From here on the gift is handed over in full and then the exception comes, so the
            // friend's side has changed too and must be taken back.
            fault.Request = "reqSendGift";
            await giver.Request("reqSendGift", friendId);
            // The giver gets no answer, and his old session cannot be taken up again; he must log
            // in anew.
            Assert.Null(await giver.Connection.Next());
            Assert.Equal("Client_onReloginBaseappFailed", (await giver.Relogin(services.Addresses)).Name);
        }

        // Anything still meant for the friend would come with the answer to this harmless request,
        // so a gift that was not undone would show here.
        Assert.DoesNotContain(await friend.Ask("reqServerTime"), call => call.Name == "addEvent");

        // What went well before stays, and the same request is as good as the first one.
        fault.Request = "";
        using var again = await PlayerClient.Login(services.Addresses, PlayerClient.Device("giver"));
        // The spin was made before the failing request and must outlast it.
        Assert.Equal(1UL, again.Properties["analytics_spin_counter"]);
        Assert.Contains(await again.Ask("reqSendGift", friendId), call => call.Name == "updateFriend");
        Assert.Single(await friend.Ask("reqServerTime"), call => call.Name == "addEvent");
    }

    [Fact]
    public async Task Time_that_fails_for_one_player_goes_on_for_the_others()
    {
        var fault = new Fault();
        await using var services = await Start(fault);
        using var unlucky = await PlayerClient.Login(services.Addresses, PlayerClient.Device("unlucky"));
        using var other = await PlayerClient.Login(services.Addresses, PlayerClient.Device("other"));
        await unlucky.Ask("reqSpinButton", 1, 0UL, 0UL, 0UL, -1, 0);
        await other.Ask("reqSpinButton", 1, 0UL, 0UL, 0UL, -1, 0);
        fault.Player = (ulong)unlucky.Properties["dbid"];
        // Both players spun at the same clock time, so one step makes spins due for both, and the
        // fault hits the unlucky one in that tick.
        AdvanceToNextSpin(services, other);
        Assert.Null(await unlucky.Connection.Next());
        await other.Connection.Expect("Client_onUpdatePropertys");
    }

    [Fact]
    public async Task Time_that_passes_during_a_tick_is_not_missed()
    {
        var fault = new Fault();
        await using var services = await Start(fault);
        using var other = await PlayerClient.Login(services.Addresses, PlayerClient.Device("other"));
        using var slow = await PlayerClient.Login(services.Addresses, PlayerClient.Device("slow"));
        await other.Ask("reqSpinButton", 1, 0UL, 0UL, 0UL, -1, 0);
        using var goesOn = new ManualResetEventSlim();
        using var halts = new ManualResetEventSlim();
        fault.SlowPlayer = (ulong)slow.Properties["dbid"];
        fault.Halt = () =>
        {
            halts.Set();
            // The limit keeps a failing test from hanging the tick for good.
            goesOn.Wait(TimeSpan.FromSeconds(10));
        };
        // The tick needs a thread of its own, because it stays inside Halt until goesOn is set and
        // the test has to move the clock meanwhile.
        var tick = Task.Run(() => services.Clock.Advance(TimeSpan.FromMilliseconds(250)));
        Assert.True(halts.Wait(TimeSpan.FromSeconds(10)));
        // The other's spin falls due while the first tick is still held. No further step follows,
        // so the update he gets must come from the time noticed here.
        AdvanceToNextSpin(services, other);
        goesOn.Set();
        await tick;
        await other.Connection.Expect("Client_onUpdatePropertys");
    }

    private static void AdvanceToNextSpin(Fixture services, PlayerClient player)
    {
        // The property is a boxed ulong of Unix seconds, so it is unboxed as ulong first and then
        // turned into long.
        var due = (long)(ulong)player.Properties["spins_add_time"];
        services.Clock.Advance(DateTimeOffset.FromUnixTimeSeconds(due) - services.Clock.GetUtcNow());
    }

    private static Task<Fixture> Start(Fault fault) => Fixture.Start(options => options with
    {
        Settings = day => GameDesign.Create(day).ToJson(),
        Game = setup => new FaultyGame(new GameRules(setup), fault),
        States = new PlayerStates(),
        DebugMask = 1,
    });

    private sealed class Fault
    {
        /// <summary>
        /// The test writes it while the services may read it on another thread, hence volatile.
        /// </summary>
        public volatile string Request = "";

        /// <summary>For whom time fails to pass.</summary>
        public ulong Player { get; set; }

        /// <summary>For whom it takes long.</summary>
        public ulong SlowPlayer { get; set; }

        /// <summary>
        /// Does nothing unless a test sets it, so players who are not slow lose no time.
        /// </summary>
        public Action Halt { get; set; } = static () => { };
    }

    private sealed class FaultyGame(GameRules rules, Fault fault) : IGame
    {
        public IPlayer Open(ulong dbid) => new FaultyPlayer(dbid, rules.Open(dbid), fault);

        public IReadOnlyCollection<PlayerState> TakeChanges() => rules.TakeChanges();

        public void Undo() => rules.Undo();
    }

    private sealed class FaultyPlayer(ulong dbid, IPlayer player, Fault fault) : IPlayer
    {
        public void Login(IClientLink link, bool isUpgrade) => player.Login(link, isUpgrade);

        public void Return() => player.Return();

        public void Logout() => player.Logout();

        public void Invite() => player.Invite();

        public void KeepTime()
        {
            // The real work comes first, then the halt, then the failure. In another order there
            // would be no half-done work to undo.
            player.KeepTime();
            if (fault.SlowPlayer == dbid)
            {
                fault.Halt();
            }

            Fail(fault.Player == dbid);
        }

        public void Handle(string method, object[] args)
        {
            player.Handle(method, args);
            // Throws after the real player has handled the request, so his state and that of
            // others are already changed.
            Fail(fault.Request == method);
        }

        private static void Fail(bool isDue)
        {
            if (isDue)
            {
                throw new InvalidOperationException("Half of the work is done.");
            }
        }
    }
}
