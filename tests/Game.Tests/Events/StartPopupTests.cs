/*
 * Checks the popups that open unasked, at the start and during play: which comes first, how far
 * apart they keep and that they leave the reels to the player. A SlotPlayer is started with a
 * prepared state or after a long absence, and game time then runs until the expected popup shows.
 * Popups that stand in the way are removed with DestroyPopup, since the next one waits for them to
 * be gone. Pauses are measured on the stage clock against the constants of GameUIManager.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>What opens by itself comes one at a time, and lets the player play.</summary>
public sealed class StartPopupTests
{
    [Fact]
    public void A_player_who_comes_back_spins_within_five_seconds()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        var game = player.Game;

        // Coins for the next building are due, and new quests.
        player.RewriteAndStart(state => (state["Level"], state["Gifts"]!["MissingResourcesTime"]) = (5, 0));
        // The five seconds count from here, once the button shows and the character's animation is
        // over, so loading is not part of them.
        game.WaitUntil(() => game.IsShown("SpinButton") && game.Core.CharacterAnimationTask is null, "the page shows");
        var since = game.Stage.Clock.Now;
        player.WaitForMachine();
        game.Tap("SpinButton").WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels turn");
        Assert.InRange(game.Stage.Clock.Now - since, 0, 5);

        game.WaitFor("RewardsCalendarPopup", 60);
        player.Session.uiManager!.DestroyPopup(GameUIEnum.RewardsCalendarPopup);
        // The pause runs from the end of the calendar, not from its opening, so the clock is read
        // right after it is destroyed.
        var calm = game.Stage.Clock.Now;
        game.WaitFor("MissingResourcesRewardPopup", 60);
        Assert.InRange(game.Stage.Clock.Now - calm, GameUIManager.PauseBetweenStartPopups, 60);

        // A tap that was meant for the machine does not take it away unseen.
        game.Tap("MissingResourcesRewardPopup/Claim").Seconds(1);
        Assert.True(game.IsShown("MissingResourcesRewardPopup"));
        // The same tap one second later counts and closes the popup.
        game.Tap("MissingResourcesRewardPopup/Claim").WaitForEnd("MissingResourcesRewardPopup");
    }

    [Fact]
    public void The_comic_leads_over_to_the_calendar()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        // Clears the one flag of the comic and leaves the rest of the tutorial done: if the flag
        // were 4, a mask of 7 would become 3.
        player.RewriteAndStart(state => state["Tutorial"]!["Mask"] = (uint)state["Tutorial"]!["Mask"]! & ~(uint)Account.CalendarComicShowed);
        player.Game.WaitFor("CalendarComicPopup/Next").Tap("CalendarComicPopup/Next");
        // Next may still be standing there from the first tap, so Frame6 is awaited before the
        // button is looked for again.
        player.Game.WaitFor("CalendarComicPopup/Frame6").WaitFor("CalendarComicPopup/Next").Seconds(0.3).Tap("CalendarComicPopup/Next");
        player.Game.WaitFor("RewardsCalendarPopup", 5);
    }

    [Fact]
    public void The_gift_for_coming_back_is_first_and_claimed_once()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        var game = player.Game;
        game.Away(TimeSpan.FromDays(9)).RestartGame();
        game.WaitFor("WelcomeBackPopup").Seconds(0.5);
        Assert.Equal(("82K", "40"), (game.Read("WelcomeBackPopup/CoinsAmount"), game.Read("WelcomeBackPopup/SpinsAmount")));
        // Read before the claim, so that the sums below show 82,000 coins and 40 spins added a
        // single time.
        var (coins, spins) = (player.Account.coins, player.Account.spins);
        var popup = game.Find("WelcomeBackPopup")!.Get<WelcomeBackPopup>()!;
        // Called directly and twice in a row, with no game step between, so that no closing popup
        // or disabled button can swallow the second claim. The popup itself has to ignore it.
        popup.Claim();
        popup.Claim();
        game.WaitFor("RewardPopup").Tap("Capsule").Tap("Complete").WaitForEnd("RewardPopup").Seconds(5);
        Assert.Equal((coins + 82_000, spins + 40), (player.Account.coins, player.Account.spins));
        Assert.False(game.IsShown("WelcomeBackPopup"));
        player.CheckBalances();
    }

    /// <summary>What a player opens and closes by himself does not push his gift away.</summary>
    [Fact]
    public void A_busy_player_gets_his_gift_all_the_same()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        var game = player.Game;
        game.Away(TimeSpan.FromDays(9)).RestartGame();
        player.WaitForMachine();
        // Up to four rounds, each with the settings open for a second and ten quiet seconds after
        // it. The gift has to find its place in one of these gaps, and the loop ends as soon as it
        // does.
        for (var i = 0; i < 4 && !game.IsShown("WelcomeBackPopup"); i++)
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SettingsPopup, false);
            game.WaitFor("SettingsPopup").Seconds(1);
            player.Session.uiManager!.DestroyPopup(GameUIEnum.SettingsPopup);
            game.Seconds(10);
        }

        Assert.True(game.IsShown("WelcomeBackPopup"));
    }

    [Fact]
    public void Who_wants_to_be_a_friend_is_heard_in_the_news()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        var game = player.Game;
        player.RewriteAndStart(state => state["Inbox"]!["Entries"] = new JsonArray(
            JsonSerializer.SerializeToNode(new { Id = 1, Type = EEventType.friend_list_invite, From = 20, Time = 0, Amount = 0, IsUsed = false })));
        game.WaitFor("RewardsCalendarPopup", 60);
        player.Session.uiManager!.DestroyPopup(GameUIEnum.RewardsCalendarPopup);
        // The invitation waits for the calendar to be gone and for the pause between news, hence
        // the long limit. Accepting has to add player 20, who sent it, to the friends.
        game.WaitFor("InboxPopup", GameUIManager.PauseBetweenNews + 60).Seconds(1).Tap("InboxPopup/Accept").WaitUntil(() => player.Account.inGameFriends.Exists(friend => friend.user_dbID == 20), "a new friend");
    }

    [Fact]
    public void A_game_left_open_brings_the_calendar_of_each_new_day()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        var game = player.Game;
        player.RewriteAndStart(state => state["Level"] = 5);
        // The second round is the real check: its calendar comes after a day away without a
        // restart.
        for (var day = 0; day < 2; day++)
        {
            game.WaitFor("RewardsCalendarPopup", 120).Seconds(1);
            game.Stage.Root.GetInChildren<RewardCalendarPopup>()!.Claim();
            game.WaitUntil(() => player.Account.rewards_calendar_last_day == player.Account.getServerDay(), "today's reward claimed").Seconds(5);
            // Whatever else has opened after the claim is cleared away, so that nothing from today
            // stands before tomorrow's calendar.
            foreach (var popup in Enum.GetValues<GameUIEnum>())
            {
                player.Session.uiManager!.DestroyPopup(popup);
            }

            game.Away(TimeSpan.FromDays(1));
        }
    }

    /// <summary>The game opens at a finished island, whose wonder is still too dear.</summary>
    [Fact]
    public void Who_looks_at_a_wonder_and_does_not_buy_it_gets_the_gifts_of_the_day()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        var game = player.Game;
        player.RewriteAndStart(state =>
        {
            (state["Village"]!["Buildings"], state["Village"]!["IsDone"], state["Coins"]) = (0x55555, true, 1000);
            state["Profile"]!["Launches"] = 5;
        });
        // Goes to the shop and leaves it without buying; this detour must not use up the turn of
        // the calendar.
        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1).Tap("VillageShopPopup/CloseButton");
        game.WaitFor("RewardsCalendarPopup", 60);
    }

    [Fact]
    public void Who_spins_on_at_once_hears_news_all_the_same()
    {
        using var player = SlotPlayer.Dealt(ESlot.coin);
        var game = player.Game;
        player.WithSpins(500).Session.uiManager!.OpenPopupByType(PopupType.DailyQuest);
        // Taps the moment the reels are ready and so leaves the news no idle time. The popup has
        // to step in between two spins, and within 30 seconds of game time.
        for (var until = game.Stage.Clock.Now + 30; game.Stage.Clock.Now < until && !game.IsShown("DailyQuestPopup"); game.Step())
        {
            if (player.Machine.ReadyToSpin())
            {
                game.Tap("SpinButton");
            }
        }

        Assert.True(game.IsShown("DailyQuestPopup"));
        // The news may come between spins but not over turning reels.
        Assert.False(player.Machine.spinnersAreSpinning);
    }

    [Fact]
    public void News_leave_a_machine_alone_that_spins_by_itself_keep_apart_and_come_once()
    {
        using var player = new SlotPlayer(withNews: true);
        var (game, session) = (player.Game, player.Session);
        var popups = session.uiManager!;
        // No line here opens ConnectViaFacebookPopup by name; it is expected further down, after
        // this flag is set and the pages switch to the machine.
        session.isTembricIDreminder = true;
        session.windowsManager!.SwitchState(WindowsManager.States.Slot, isNeedAnim: false, null);

        // Between two spins, for as long as the test likes.
        var pause = session.turns.Hold(Act.Spin, session);
        // The held turn keeps the next spin from starting while the machine counts as spinning by
        // itself. The news must stay away for the whole minute although the reels are at rest.
        session.isAutoSpin = true;
        popups.OpenPopupByType(PopupType.TournamentEvent);
        game.Seconds(60);
        Assert.False(popups.IsPopupOpened());

        // A notice has the first word.
        Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = new BundlesLoadFailState() });
        // The notice was sent before automatic spinning ends and the turn is released, so it is
        // already there when the news would get their chance.
        session.isAutoSpin = false;
        pause.Dispose();
        game.Seconds(5);
        Assert.False(popups.IsPopupOpened());
        game.Tap("ErrorsPopup/Button").WaitForEnd("ErrorsPopup");
        game.WaitFor("ConnectViaFacebookPopup", 10).Seconds(1);
        popups.DestroyPopup(GameUIEnum.ConnectViaFacebookPopup);
        var closed = game.Stage.Clock.Now;
        game.WaitFor("TournamentsEventPopup", GameUIManager.PauseBetweenNews + 30).Seconds(1);
        // The second waited after the popup showed is part of this reading and has to fit into the
        // ten seconds of leeway.
        Assert.InRange(game.Stage.Clock.Now - closed, GameUIManager.PauseBetweenNews, GameUIManager.PauseBetweenNews + 10);

        // The next day asks again for whatever runs.
        popups.DestroyPopup(GameUIEnum.TournamentEventPopup);
        // The tournament was announced a moment ago, so asking again on the same day must open
        // nothing, even after the full pause has passed.
        popups.OpenPopupByType(PopupType.TournamentEvent);
        game.Seconds(GameUIManager.PauseBetweenNews + 30);
        Assert.False(popups.IsPopupOpened());
    }
}
