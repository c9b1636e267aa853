/*
 * Follows the island bonus through its life: offered with an event, started as a countdown, won by
 * finishing the island in time or lost when the time is up, and then settled. Its state lives in
 * the stored user's islandEvent, while a bit in the account's bitStorage marks it as settled.
 * Offered builds a player whose settings hold one island and one event around the present, and
 * StartCountdown opens the news and presses its button. Tests then move lastSeenDate back instead
 * of waiting, finish or damage buildings, and check the popups and the state.
 */
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Game.Tests;

public class IslandBonusTests
{
    /// <summary>
    /// Seconds that the countdown runs, counted from lastSeenDate; the table and the shifted dates
    /// below are reckoned from it.
    /// </summary>
    private const int Timer = 3600;
    /// <summary>
    /// The bit in complete_slot that marks this bonus as settled.
    /// </summary>
    private const ulong Mask = 2;

    [Fact]
    public void A_bonus_must_end_within_its_event_and_is_offered_once()
    {
        using var player = new SlotPlayer();
        var settings = GameManager.gameSettings!;
        var state = player.Game.Core.localStorage!.user!.islandEvent;
        var now = (int)player.Account.getServerTime();
        settings.islands.Clear();
        settings.islands.Add(Island());
        // The numbers with the events are seconds until they end. A new countdown needs its full
        // time before that: 3,000 left are too few for 3,600, while 4,000 are enough. One started
        // 3,595 seconds ago has 5 left and runs; after 3,605 it is over, and IslandBonusEnd is
        // ready instead of IslandBonus.
        foreach (var (name, bits, startedAgo, events, offered, startable, running, over) in new (string, ulong, int?, (string, int)[], bool, bool, bool, bool)[]
        {
            ("no event", 0, null, [], false, false, false, false),
            ("too short", 0, null, [("bonus", Timer - 600)], true, false, false, false),
            ("long enough", 0, null, [("bonus", Timer + 400)], true, true, false, false),
            ("behind an empty event", 0, null, [("other", 100), ("bonus", Timer + 400)], false, true, false, false),
            ("settled", Mask, 5, [("bonus", Timer * 2)], false, false, false, false),
            ("running", 0, Timer - 5, [("bonus", Timer)], true, true, true, false),
            ("running in a week that follows another", 0, Timer - 5, [("bonus", -9000), ("bonus", Timer)], true, true, true, false),
            ("time is up", 0, Timer + 5, [("bonus", Timer)], true, false, false, true),
        })
        {
            settings.events.RemoveAll(entry => entry.type == GameEventType.Island);
            settings.events.AddRange(events.Select(entry => new GameEvent
            {
                type = GameEventType.Island,
                event_key = entry.Item1,
                start_time = now - 10_000,
                end_time = now + entry.Item2,
            }));
            player.Account.bitStorage[(int)BitStorageSlot.complete_slot_type_island] = bits;
            // Clears what the row before has left, since the state belongs to the player and
            // outlives a pass.
            state.Reset();
            if (startedAgo is { } ago)
            {
                (state.isActivated, state.lastSeenDate, state.eventKey) = (true, now - ago, "bonus");
            }

            // The two lookups differ: behind an event that no island belongs to,
            // GetIslandBonusEvent yields null, while GetActivatedIslandBonusEvent still finds the
            // bonus. The name stands on both sides so that a failure tells its row.
            Assert.Equal(
                (name, offered, startable, running, over),
                (name, settings.GetIslandBonusEvent() is not null, settings.GetActivatedIslandBonusEvent() is not null, new IslandBonus().IsReady(), new IslandBonusEnd().IsReady()));
        }
    }

    [Fact]
    public void The_next_island_finished_in_time_pays_the_bonus_once()
    {
        using var player = Offered();
        var game = player.Game;

        // All but the last step of the last building.
        player.Rewrite(state => state["Village"]!["Buildings"] = 0x45555);
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.CompleteIslandEventInfoPopup, true);
        game.WaitFor("CompleteIslandEventInfoPopup").Seconds(1);
        var promised = game.Read("CompleteIslandEventInfoPopup/CoinsAmount");
        game.Tap("LetsGo").WaitForEnd("CompleteIslandEventInfoPopup");
        game.Seconds(1);
        Assert.StartsWith("59:", game.Read("IslandBonusButton/Time"), StringComparison.Ordinal);

        var account = player.Account;
        var state = game.Core.localStorage!.user!.islandEvent;
        account.cheatsSetCoins(500_000_000);

        // Last read at the island before, where coins are worth less.
        state.coins /= 2;
        account.reqBuildingUp(4);
        game.WaitUntil(() => state.isReward, "the bonus is won");
        Assert.False(game.IsShown("IslandBonusButton"));

        // At the next island all coins are worth more.
        account.cheatsLevelUp();
        game.WaitUntil(() => account.level == 1, "travelled on").Seconds(2);

        // It is not offered again, though its time is not up.
        player.Session.uiManager!.OpenPopup(GameUIEnum.CompleteIslandEventInfoPopup, autoOpen: true);
        Assert.False(game.Seconds(1).IsShown("CompleteIslandEventInfoPopup"));
        player.Session.uiManager.OpenPopup(GameUIEnum.CompleteIslandEventRewardPopup, autoOpen: true);
        game.WaitFor("CompleteIslandEventRewardPopup").Seconds(0.5);
        // Equal to the first promise, although the stored coins were halved and the island has
        // changed since: the amount must be refreshed by the finish and then stay fixed.
        Assert.Equal(promised, game.Read("CompleteIslandEventRewardPopup/CoinsAmount"));
        var (spins, coins) = (account.spins, account.coins);
        // Pressed twice, yet the 60 spins and the coins must be paid only once, as the balances
        // below show.
        game.Find("CompleteIslandEventRewardPopup")!.Get<CompleteIslandEventRewardPopup>()!.ClickOnCollectButton();
        game.Find("CompleteIslandEventRewardPopup")!.Get<CompleteIslandEventRewardPopup>()!.ClickOnCollectButton();
        game.WaitUntil(() => state is { isReward: false, id: -1 }, "the bonus is settled").WaitForEnd("CompleteIslandEventRewardPopup", 10);
        Assert.Equal((spins + 60, promised), (account.spins, BoxRewardElement.ConvertToString((long)(account.coins - coins))));
        Assert.Null(GameManager.gameSettings!.GetIslandBonusEvent());
    }

    /// <summary>The services keep the place of a lost client for minutes, and what fell due meanwhile was told to nobody.</summary>
    [Fact]
    public void An_island_finished_as_the_program_dies_is_celebrated_at_the_next_start()
    {
        using var player = Offered();
        var game = player.Game;
        player.Rewrite(state => state["Village"]!["Buildings"] = 0x45555);
        StartCountdown(player);

        // His time is up before he is back: what counts is when he has built.
        var storage = game.Core.localStorage!.user!;
        // Leaves about 20 of the 3,600 seconds, which the 30 seconds away outlast; the island
        // itself is finished before that.
        storage.islandEvent.lastSeenDate -= Timer - 20;
        // Saved now, because the game is killed and the next start has to find the shifted date in
        // storage.
        storage.SaveAll();
        player.Account.cheatsSetCoins(500_000_000);
        player.Account.reqBuildingUp(4);
        game.WaitUntil(() => player.Account.IsLocationBuilt, "the last step is made").KillGame().Away(TimeSpan.FromSeconds(30)).StartGame();
        game.WaitForLogin().WaitFor("CompletePopup");
        Assert.True(game.Core.localStorage!.user!.islandEvent.isReward);
    }

    /// <summary>Without it the services pay nothing: who travels on would be shown a bonus that he does not get.</summary>
    [Fact]
    public void The_last_repair_belongs_to_a_finished_island()
    {
        using var player = Offered();
        var game = player.Game;
        // Only the lowest digit differs from 0x45555: building 0 needs a repair as well, so the
        // last step on building 4 is not enough.
        player.Rewrite(state => state["Village"]!["Buildings"] = 0x4555D);
        StartCountdown(player);
        var state = game.Core.localStorage!.user!.islandEvent;
        player.Account.cheatsSetCoins(500_000_000);
        player.Account.reqBuildingUp(4);
        // IsLocationBuilt is true even with a repair still open, so it alone must not win the
        // bonus.
        game.WaitUntil(() => player.Account.IsLocationBuilt, "the last step is made").Step();
        Assert.False(state.isReward);
        player.Account.reqBuildingUp(0);
        game.WaitUntil(() => state.isReward, "the bonus is won", 1);
    }

    [Fact]
    public void Who_mends_a_finished_island_has_not_won_the_bonus_of_the_next()
    {
        using var player = Offered();
        var game = player.Game;
        player.Rewrite(state => state["Village"]!["Buildings"] = 0x45555);
        var (account, state) = (player.Account, game.Core.localStorage!.user!.islandEvent);
        account.cheatsSetCoins(500_000_000);
        account.reqBuildingUp(4);
        // Here finishing the island sets off the countdown, without StartCountdown. It is meant
        // for the next island, so IslandBonus is not ready while this finished one stands.
        game.WaitUntil(() => state.isActivated, "the next countdown runs");
        Assert.False(new IslandBonus().IsReady());
        // Two hits cost building 0 a level and leave it broken. It then takes a repair and a
        // further step to complete the island a second time, which must not count as a win.
        account.cheatBoomBuilding(0);
        account.cheatBoomBuilding(0);
        game.WaitUntil(() => !account.IsLocationBuilt, "a level lost");
        account.reqBuildingUp(0);
        game.WaitUntil(() => !account.buildings[0].broken_flag, "repaired");
        account.reqBuildingUp(0);
        game.WaitUntil(() => account.IsLocationBuilt, "raised again").Step();
        Assert.False(state.isReward);
    }

    [Fact]
    public void A_bonus_that_is_no_longer_offered_keeps_nobody()
    {
        using var player = new SlotPlayer();
        var state = player.Game.Core.localStorage!.user!.islandEvent;
        (state.isReward, state.id) = (true, 99);
        // The state claims a won bonus whose id is not on offer; the popup must step aside and
        // leave the player free instead of waiting for a press.
        player.Session.uiManager!.OpenPopup(GameUIEnum.CompleteIslandEventRewardPopup, autoOpen: true);
        player.Game.Seconds(1);
        Assert.True(player.IsFree);
        Assert.False(new IslandBonusReward().IsReady());
    }

    [Fact]
    public void The_button_tells_when_the_time_is_up_also_after_a_sleep()
    {
        using var player = Offered();
        var game = player.Game;
        StartCountdown(player);
        // Sleeps 3,610 seconds against a countdown of 3,600. The event itself runs for a day, so
        // it is the countdown alone that is over.
        game.Away(TimeSpan.FromSeconds(Timer + 10)).WaitFor("CompleteIslandEventTimeUpPopup").Seconds(1);
        Assert.False(game.IsShown("IslandBonusButton"));
        game.Tap("NextTime").WaitForEnd("CompleteIslandEventTimeUpPopup");
        game.WaitUntil(() => GameManager.gameSettings!.GetIslandBonusEvent() is null, "the bonus is settled");
        Assert.True(game.Core.localStorage!.user!.islandEvent.IsIdle);
        player.WaitForMachine();
    }

    [Fact]
    public void Its_end_does_not_stop_a_machine_that_spins_by_itself()
    {
        using var player = Offered();
        var game = player.Game;
        StartCountdown(player);

        // Between two spins, for as long as the test likes.
        var pause = player.Session.turns.Hold(Act.Spin, player.Session);
        player.Session.isAutoSpin = true;
        game.Core.localStorage!.user!.islandEvent.lastSeenDate -= Timer - 5;
        game.Seconds(60);
        Assert.False(game.IsShown("CompleteIslandEventTimeUpPopup"));
        // Auto spin ends before the hold does; the other way round the machine could start another
        // spin first.
        player.Session.isAutoSpin = false;
        pause.Dispose();
        game.WaitFor("CompleteIslandEventTimeUpPopup", 10);
    }

    /// <summary>With the first look at the news.</summary>
    private static void StartCountdown(SlotPlayer player)
    {
        player.Session.uiManager!.OpenPopup(GameUIEnum.CompleteIslandEventInfoPopup, autoOpen: true);
        player.Game.WaitFor("LetsGo").Seconds(1).Tap("LetsGo").WaitForEnd("CompleteIslandEventInfoPopup");
    }

    private static GameIsland Island() => new()
    {
        id = 1,
        event_key = "bonus",
        timer = Timer,
        ureward = new UReward { spins = 60, coins = 19 },
        complete_slot = BitStorageSlot.complete_slot_type_island,
        complete_mask = Mask,
    };

    private static SlotPlayer Offered() => new(options => options with
    {
        Settings = day =>
        {
            var settings = GameDesign.Create(day);
            var now = options.Clock.GetUtcNow().ToUnixTimeSeconds();
            settings.islands.Clear();
            settings.islands.Add(Island());
            settings.events.RemoveAll(entry => entry.type == GameEventType.Island);
            // The day left after now is far more than the 3,600 seconds that a start needs.
            settings.events.Add(new GameEvent { id = 5, type = GameEventType.Island, event_key = "bonus", start_time = now - 86_400, end_time = now + 86_400 });
            return settings.ToJson();
        },
    }, withNews: true);
}
