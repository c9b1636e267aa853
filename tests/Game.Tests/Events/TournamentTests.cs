/*
 * Takes a tournament from joining through symbols and boxes to the prize, and disturbs it with
 * late answers, vanished buttons and changes of page. RaceThatEndsIn builds players who win only
 * symbols in a race with a known end; other tests take a plain SlotPlayer and hand it rewards and
 * answers through SetGiftReward, Event.fireOut or the account's callbacks. The tests read
 * GameManager.gameSettings only after a SlotPlayer is built, and changes to it act on the running
 * game. A final WaitForMachine or CheckBalances shows that no block and no unpaid reward is left.
 */
using System.Text.Json.Nodes;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>A tournament from its first symbol to the podium, and what may go wrong on the way.</summary>
public sealed class TournamentTests
{
    /// <summary>
    /// Amounts count from the start of the race, not from the start of their segment: segment 0
    /// ends at 30 and segment 1 goes on to 50 and 80.
    /// </summary>
    private static readonly (int Segment, int Amount)[] Boxes = [(0, 10), (0, 20), (0, 30), (1, 50), (1, 80)];

    [Fact]
    public void Symbols_join_the_race_open_boxes_and_lead_to_a_prize()
    {
        using var player = RaceThatEndsIn(minutes: 8).WithSpins(500);
        var (game, account, window) = (player.Game, player.Account, player.Window);

        // Somebody without symbols learns how to join, who joins is greeted once and then sees the board.
        game.Tap("TournamentsButton").WaitFor("TournamentsJoinEventPopup").Seconds(0.5).Tap("Go").WaitForEnd("TournamentsJoinEventPopup");
        while (account.tournamentSymbols < 3)
        {
            // The spin that makes the player join brings up the board, and the machine may not be
            // free while it shows. Waiting for IsFree alone could then run into its time limit.
            game.Tap("SpinButton").WaitUntil(() => player.IsFree || game.IsShown("TournamentsLeaderboardPopup"), "the spin is over");
        }

        game.WaitFor("TournamentsLeaderboardPopup/Mine").Seconds(2);
        // The row is read while the board is open, because its rank is compared with the button
        // once the board has closed.
        var own = game.Find("TournamentsLeaderboardPopup/Mine")!.Get<TournamentLeaderboardElement>()!;
        game.Tap("TournamentsLeaderboardPopup/CloseButton").WaitForEnd("TournamentsLeaderboardPopup");
        Assert.Equal(own.rank.ToString(), game.Read("TournamentsButton/Place"));
        // The same button that led to the join popup now leads to the one for players who already
        // have symbols.
        game.Tap("TournamentsButton").WaitFor("TournamentsPlayNowPopup").Seconds(0.5).Tap("Go").WaitFor("TournamentsLeaderboardPopup");
        game.Seconds(1).Tap("TournamentsLeaderboardPopup/CloseButton").WaitForEnd("TournamentsLeaderboardPopup");

        while (GameManager.gameSettings!.GetClaimedBoxesCount(account.tournamentSymbols) < 2)
        {
            player.Spin();
        }

        // Leaves rewards that are still under way time to land before the balances are compared.
        game.Seconds(8);
        player.CheckBalances();
        Assert.False(player.Session.isBlockInteract);

        // The race ends while the player is here.
        var (before, symbols) = (account.coins, account.tournamentSymbols);
        // Eight minutes are 480 seconds, part of which has already been played, so 600 covers the
        // rest and some delay of the popup.
        game.WaitFor("TournamentsWinnerPopup", 600).Seconds(2);
        Assert.Equal(symbols.ToString(), game.Read("Earned/Symbols"));
        // The second tap comes while the first is being handled and must not pay again;
        // CheckBalances below would show it.
        game.Tap("TournamentsWinnerPopup/Collect").Tap("TournamentsWinnerPopup/Collect").WaitForEnd("TournamentsWinnerPopup");
        player.WaitForMachine();
        Assert.True(account.coins > before);
        Assert.Equal(account.current_tournament_id, account.tournament_id);
        // The button follows the next race: it exists if one is running, and with an id of 0 it
        // has to be gone.
        Assert.Equal(account.current_tournament_id != 0, window.tournamentButton is not null);
        player.CheckBalances();
        // The missing first letter lets the case-sensitive search find both "Exception" and
        // "exception".
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    [Fact]
    public void A_race_that_ended_while_the_player_was_away_pays_on_his_return()
    {
        using var player = RaceThatEndsIn(minutes: 10, withStartPopups: true).WithSpins(500);
        var game = player.Game;
        while (player.Account.tournamentSymbols < 3)
        {
            player.Spin();
        }

        // The account has to stay with this race after the restart until the prize is collected;
        // only then may the id change.
        var race = player.Account.tournament_id;
        game.Away(TimeSpan.FromDays(1)).RestartGame().WaitForLogin();
        game.WaitFor("RewardsCalendarPopup");
        // The calendar comes first on the new day and would hold up the prize for as long as it
        // stands.
        player.Session.uiManager!.DestroyPopup(GameUIEnum.RewardsCalendarPopup);
        player.WaitForMachine();
        game.WaitFor("TournamentsWinnerPopup", 120).Seconds(2);
        Assert.Equal(race, player.Account.tournament_id);
        Assert.True(player.Account.tournament_place > 0);
        game.Tap("TournamentsWinnerPopup/Collect").WaitForEnd("TournamentsWinnerPopup").Seconds(2);
        Assert.NotEqual(race, player.Account.tournament_id);
    }

    /// <summary>Who lets the machine spin by itself before the popup has come would never see it.</summary>
    [Fact]
    public void The_prize_of_an_earlier_race_comes_between_automatic_spins_and_the_next_race_counts()
    {
        using var player = new SlotPlayer().WithSpins(500);
        var (game, account) = (player.Game, player.Account);
        var running = account.current_tournament_id;
        // Any tournament in the settings other than the running one will do, since only its id
        // goes into the stored result.
        var earlier = GameManager.gameSettings!.events.First(entry => entry.type == GameEventType.Tournament && entry.id != running).id;
        player.Rewrite(state => state["Tournament"]!["Results"] = JsonNode.Parse(
            $$"""[{"Id":{{earlier}},"Type":1,"Symbols":77,"Boxes":0,"Place":2}]"""));
        // Read anew after Rewrite, so that the checks below do not depend on the object taken
        // before it.
        account = player.Account;
        Assert.True(account.HasTournamentResult);
        player.Session.isAutoSpin = true;
        game.WaitFor("TournamentsWinnerPopup", 60).Seconds(2);
        Assert.Equal("77", game.Read("Earned/Symbols"));
        game.Tap("TournamentsWinnerPopup/Collect").WaitForEnd("TournamentsWinnerPopup");
        player.WaitForMachine();
        Assert.Equal(account.current_tournament_id, account.tournament_id);
    }

    /// <summary>Somebody whose reels deal nothing but symbols.</summary>
    private static SlotPlayer RaceThatEndsIn(int minutes, bool withStartPopups = false)
    {
        // A new ManualClock supplies the moment from which the end is counted. This works as long
        // as the player's own clock starts at the same time.
        var now = new ManualClock().GetUtcNow().ToUnixTimeSeconds();
        return new(options => options with
        {
            Settings = day =>
            {
                var settings = GameDesign.Create(day);
                // Only the first entry of an outcome is looked at; whatever does not start with a
                // tournament symbol is thrown out.
                settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.tournament);
                // Picks the first tournament that has not ended yet and moves its end: 8 minutes
                // give now + 480. The time is absolute, so it stays the same whichever day the
                // settings are made for.
                settings.events.Find(race => race.type == GameEventType.Tournament && race.end_time > now)!.end_time = now + (60 * minutes);
                return settings.ToJson();
            },
        }, withStartPopups, withNews: true);
    }

    [Fact]
    public void The_track_shows_the_stretch_that_the_symbols_have_come_to()
    {
        using var player = new SlotPlayer();
        var settings = GameManager.gameSettings!;
        // Each box pays as many spins as its index, so the number of spins in a reward tells which
        // box it belongs to.
        settings.CurrentTournament!.main_progress_reward = [.. Boxes.Select((box, i) => new TournamentSlider
        {
            segment = box.Segment,
            amount = box.Amount,
            ureward = new UReward { spins = i },
        })];
        // With 29 symbols the boxes at 10 and 20 are reached and the track still shows segment 0.
        // The thirtieth completes that segment, and the track turns to the next, which begins at
        // 30, the last amount before it, with box 3 as its first reward. At 100 all five are
        // reached and the last segment stays in view.
        foreach (var (symbols, reached, stretch, first) in new (uint, int, int[], int)[]
        {
            (0, 0, [0, 10, 20, 30], 0),
            (29, 2, [0, 10, 20, 30], 0),
            (30, 3, [30, 50, 80], 3),
            (100, 5, [30, 50, 80], 3),
        })
        {
            Assert.Equal(reached, settings.GetClaimedBoxesCount(symbols));
            Assert.Equal(stretch, settings.GetTournamentSegment(symbols));
            Assert.Equal(first, settings.GetTournamentSegmentReward(symbols)[0].spins);
        }

        Assert.Equal(4, settings.GetLastTournamentReward()!.spins);
        var prizes = settings.CurrentTournament.reward_id_by_place;
        // Places count from 1, so place 1 gets entry 0. Place 0, which is no place at all, and 57,
        // which is beyond the list, both get entry 10.
        Assert.Equal([prizes[10].ureward, prizes[0].ureward, prizes[10].ureward], new[] { 0, 1, 57 }.Select(settings.GetURewardByPlace));
    }

    [Fact]
    public void The_place_on_the_button_does_not_grow_old()
    {
        using var player = new SlotPlayer();
        var (game, account) = (player.Game, player.Account);
        account.onReqTournamentBoard([], 1);
        Assert.Equal("1", game.Step().Read("TournamentsButton/Place"));

        // The others are far ahead of who has won nothing yet. A popup that is open when the time is up puts it off for as long as it is there.
        player.Session.uiManager!.OpenPopup(GameUIEnum.SettingsPopup, autoOpen: false);
        // Just over ten minutes, after which the place is due to be asked for again; the open
        // settings popup holds this back, so the button still reads 1.
        game.Seconds(601);
        Assert.Equal("1", game.Read("TournamentsButton/Place"));
        player.Session.uiManager.DestroyAllPopups();
        game.Seconds(1);
        // At least 2 is demanded, so the old 1 cannot pass even if the account still held it.
        Assert.Equal($"{Math.Max(2, account.tournament_place)}", game.Read("TournamentsButton/Place"));
    }

    [Fact]
    public void A_second_answer_draws_the_board_anew_and_leaves_the_counters_free()
    {
        using var player = new SlotPlayer();
        var (game, account) = (player.Game, player.Account);
        player.Session.uiManager!.OpenTournamentPopup(GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard, -1);
        // A tenth of a second after the first row shows, the board may still be building its list,
        // and the two answers below come in on top of that.
        game.WaitFor("TournamentsLeaderboardPopup/List/Gold").Seconds(0.1);
        Account.TTournamentLeaderBoardItem Other(ulong id, uint symbols) => new() { user_dbid = id, name = $"P{id}", icon = "icon", symbols = symbols };
        for (var i = 0; i < 2; i++)
        {
            Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDTOURNAMENT, [Other(10, 5), Other(11, 9), Other(account.dbid, 700)]);
            game.Step(3);
        }

        game.Seconds(3);
        var rows = game.Find("TournamentsLeaderboardPopup/List")!.GetAllInChildren<TournamentLeaderboardElement>();
        // Exactly three rows prove that the second answer replaced the first. They run by symbols,
        // 9 before 5, and the player comes last: the 700 sent for him does not decide his rank.
        Assert.Equal([11UL, 10UL, account.dbid], rows.Select(row => row.dbID));
        Assert.True(CanPressMenu());

        // The same goes for answers that come while the board is closing.
        game.Tap("TournamentsLeaderboardPopup/CloseButton");
        // An answer arrives at every step until the board is gone, so one is sure to meet each
        // stage of its closing.
        while (game.IsShown("TournamentsLeaderboardPopup"))
        {
            Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDTOURNAMENT, [Other(10, 5)]);
            game.Step();
        }

        Assert.True(CanPressMenu());

        bool CanPressMenu() => player.Session.hudManager!.menu!.Object.GetInChildren<Button>()!.Enabled;
    }

    [Fact]
    public void What_a_vanished_button_still_held_reaches_the_player()
    {
        using var player = new SlotPlayer();
        var (game, window) = (player.Game, player.Window);
        var box = new TReward { type = SettingRewardType.Tournament_progress, subType = ERewardSubType.None };
        box.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = 5 });
        window.tournamentButton!.SetGiftReward(box);
        // The box blocks interaction as soon as it is handed over. Its button is destroyed next,
        // so both the reward and the release of the block have to come by another way.
        Assert.True(player.Session.isBlockInteract);
        window.DestroyTournamentButton();
        game.WaitFor("RewardBaseElementsPopup/Tap").Tap("RewardBaseElementsPopup");
        player.WaitForMachine();
    }

    /// <summary>
    /// The box is handed over either before the player leaves for the shop or while he is already
    /// there.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_box_leaves_who_is_in_the_shop_the_way_back_to_the_machine(bool isEarly)
    {
        using var player = new SlotPlayer();
        var (game, pages) = (player.Game, player.Session.windowsManager!);
        var box = new TReward { type = SettingRewardType.Tournament_progress, subType = ERewardSubType.None };
        box.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = 5 });
        if (isEarly)
        {
            player.Window.tournamentButton!.SetGiftReward(box);
        }

        pages.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        game.WaitUntil(() => pages.currentState == WindowsManager.States.Bank, "the shop shows").Seconds(1);
        if (!isEarly)
        {
            player.Window.tournamentButton!.SetGiftReward(box);
        }

        // Six seconds give the box time to do harm in the shop. The SLOT tab must still answer,
        // and the gift then opens at the machine.
        game.Seconds(6).Tap("SLOT").WaitFor("GiftRewardPopup/Complete");
    }

    [Fact]
    public void A_race_is_announced_at_the_machine_with_a_button_of_its_own()
    {
        using var player = new SlotPlayer(withNews: true);
        var (game, window) = (player.Game, player.Window);
        var old = window.tournamentButton;
        var pages = player.Session.windowsManager!;
        pages.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        game.WaitUntil(() => pages.currentState == WindowsManager.States.Village, "the village shows");
        // The race starts while the player is in the village, where it must stay silent; the
        // announcement is kept for his return.
        player.Account.setTournamentStarted();
        game.Seconds(5);
        Assert.False(game.IsShown("TournamentsEventPopup"));
        pages.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        game.WaitFor("TournamentsEventPopup");
        Assert.NotSame(old, window.tournamentButton);
        // A new button alone is not enough: the old one must be gone from under the same root.
        Assert.Single(window.rootForTournamentButton!.GetAllInChildren<TournamentsButton>());
    }

    [Fact]
    public void A_race_that_ends_over_an_opened_box_leaves_the_machine_free()
    {
        using var player = new SlotPlayer();
        var (game, window) = (player.Game, player.Window);
        // Two boxes wait in line, told apart by their amounts, so that one is open and one still
        // pending when the button goes.
        foreach (var amount in new[] { 5, 6 })
        {
            var box = new TReward { type = SettingRewardType.Tournament_progress, subType = ERewardSubType.None };
            box.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = amount });
            window.tournamentButton!.SetGiftReward(box);
        }

        // No symbols arrive, so the boxes open by themselves, one after the other.
        game.WaitFor("GiftRewardPopup/Complete").Seconds(1);
        // The first box already has its popup and is completed there as usual. The second has lost
        // its button and is paid through RewardBaseElementsPopup.
        window.DestroyTournamentButton();
        game.Tap("GiftRewardPopup/Complete").WaitFor("RewardBaseElementsPopup/Tap").Tap("RewardBaseElementsPopup");
        player.WaitForMachine();
    }

    /// <summary>
    /// The first three cases keep their place and have views of their own. Place 0, for which no
    /// place is known, is claimed as 11, the first one outside the top ten, while 57 stays 57; both
    /// show the same view.
    /// </summary>
    [Theory]
    [InlineData(1, "Gold", 1)]
    [InlineData(3, "Bronze", 3)]
    [InlineData(10, "Top", 10)]
    [InlineData(0, "Landed", 11)]
    [InlineData(57, "Landed", 57)]
    public void Every_place_has_its_view_and_every_answer_an_end(ulong place, string view, ulong claimed)
    {
        using var player = new SlotPlayer();
        var (game, account) = (player.Game, player.Account);
        account.onReqOldTournamentPlaceByID(place);
        player.Session.uiManager!.OpenTournamentPopup(GameUIEnum.TournamentRewardPopup, TournamentPopupType.Winner, -1);
        game.WaitFor("TournamentsWinnerPopup/" + view).Seconds(1);
        Assert.Equal(claimed, game.Find("TournamentsWinnerPopup")!.Get<TournamentRewardPopup>()!.place);

        // Not the own answer: nothing was asked for yet.
        var capsule = new TReward { type = SettingRewardType.tournament_place, subType = ERewardSubType.Epic };
        capsule.elements.Add(new TRewardElement { type = ERewardElementType.collections_card, id1 = 1, id2 = 2, amount = 1 });
        // Type and content are those of the prize, yet Collect has not been tapped, so the popup
        // must not take it for its answer. The same reward sent after the tap closes it.
        Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, [capsule], 1L);
        game.Seconds(1);
        Assert.True(game.IsShown("TournamentsWinnerPopup"));

        // Nothing to fly, only something to open.
        game.Tap("TournamentsWinnerPopup/Collect");
        Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, [capsule], 1L);
        game.WaitForEnd("TournamentsWinnerPopup").WaitFor("RewardPopup");
    }
}
