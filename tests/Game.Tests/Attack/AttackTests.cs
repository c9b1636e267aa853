/*
 * Plays attacks in a driven game, from the tap on SpinButton through the target's village to the
 * machine. SlotPlayer.Dealt supplies a player whose reels deal the named strike, and View reads
 * the attack view whose CanAttack says that the crosshair may be tapped. Tests disturb this path
 * with cut lines, held answers, late journeys, early exits or an ended session. Most then wait for
 * the machine and compare balances, so a strike must neither lose coins nor leave the machine
 * blocked.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Attacks from the reels to the pay-out, on the real rules.</summary>
public sealed class AttackTests
{
    [Fact]
    public void Attacks_end_at_the_machine_with_every_coin_even_when_the_line_is_cut()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var before = player.Account.coins;
        player.Spin();
        player.CheckBalances();
        Assert.True(player.Account.coins > before);

        // In the other player's village, and with the strike on its way.
        foreach (var isStruck in new[] { false, true })
        {
            // The first pass cuts the line before the crosshair is tapped, the second just after,
            // when the strike has been sent but its answer has not been awaited.
            player.Game.Tap("SpinButton");
            player.Game.WaitUntil(() => View(player).CanAttack, "the target's village");
            if (isStruck)
            {
                player.Game.Tap("Crosshair");
            }

            player.CutConnection();
            player.CheckBalances();
        }

        // One more whole spin shows that the machine still works after both cuts.
        player.Spin();
        player.CheckBalances();
    }

    [Fact]
    public void On_a_visit_the_machine_still_wears_the_visited_island_when_the_player_is_back_from_a_strike()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        // The visit is written straight into the account, so no travel has to be played first.
        player.Account.addDefinedProperty("view_world_id", (short)0);
        player.Account.addDefinedProperty("view_location_id", (short)1);
        player.Account.set_view_world_id(null);
        player.Account.set_view_location_id(null);
        player.Spin();
        Assert.Equal(1, player.Window.Object.GetInChildren<SlotMachineSkin>()!.skinLocationID);
        // Symbol names count from one: world 0 and location 1 become W1_L2, while skinLocationID
        // above keeps the 1. An icon that is not there yet compares as false and the wait goes on.
        player.Game.WaitUntil(() => player.Machine.slotIcons[0]?.Name.EndsWith("Attack_W1_L2", StringComparison.Ordinal) == true, "its symbols", 5);
    }

    /// <summary>The answer to a travel may come when the player has long given it up.</summary>
    [Fact]
    public void A_late_journey_leads_nobody_out_of_a_strike()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var game = player.Game;
        game.Tap("SpinButton").WaitUntil(() => View(player).CanAttack, "the target's village");
        // The level rises while the strike is still open, so the map and its journey come up over
        // the target's village.
        player.Account.cheatsLevelUp();
        game.WaitFor("MapWindow").WaitForEnd("MapWindow").Tap("Crosshair");
        player.WaitForMachine();
        game.WaitFor("NewHelperPopup");
        player.Session.uiManager!.DestroyPopup(GameUIEnum.NewHelperPopup);
        player.CheckBalances();
        // Without a village the pair would be 0 and 0, which differs from the expected 0 and 1, so
        // a missing village fails here too.
        Assert.Equal((0, 1), player.Session.windowsManager!.villageView!.locationController is { } home ? (home.worldID, home.locID) : default);
    }

    [Fact]
    public void No_strike_begins_below_the_map()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        // One second after the tap the village has not been reached, so the level-up comes before
        // the strike begins.
        player.Game.Tap("SpinButton").Seconds(1);
        player.Account.cheatsLevelUp();
        player.Game.WaitFor("MapWindow").WaitForEnd("MapWindow").Seconds(1);
        // The map has been closed for a second by now; a strike that still began would have moved
        // the state away from Village.
        Assert.Equal(WindowsManager.States.Village, player.Session.windowsManager!.currentState);
    }

    /// <summary>While the reels deal a strike, or on the way back from one.</summary>
    [Theory]
    [InlineData(ESlot.attack, false)]
    [InlineData(ESlot.loot, false)]
    [InlineData(ESlot.attack, true)]
    public void Whom_a_late_journey_leads_home_finds_nothing_of_a_strike_there(ESlot kind, bool isOver)
    {
        using var player = SlotPlayer.Dealt(kind);
        var (game, windows) = (player.Game, player.Session.windowsManager!);
        // At this moment the reels are still turning, which the check on spinnersAreSpinning below
        // relies on.
        game.Tap("SpinButton").Seconds(2.6);
        if (isOver)
        {
            game.WaitUntil(() => View(player).CanAttack, "the target's village");
            // Leaving and waiting 0.2 seconds puts the journey in the middle of the way back.
            windows.LeaveStrike();
            game.Seconds(0.2);
        }

        player.Account.reqChangeViewWorld(-1, -1);
        game.WaitUntil(() => windows.currentState == WindowsManager.States.Village, "on the way home", 1);
        // When the strike is already over the reels have long stopped, so this is asked just for
        // the other cases.
        Assert.True(isOver || player.Machine.spinnersAreSpinning);
        game.Seconds(1);
        player.WaitForMachine();
        player.Spin();
        player.CheckBalances();
    }

    /// <summary>It hurries what there is to see, chooses, and takes what was won.</summary>
    [Theory]
    [InlineData(ESlot.attack)]
    [InlineData(ESlot.loot)]
    public void Space_alone_leads_through_a_strike_in_no_time_and_nothing_is_lost(ESlot kind)
    {
        // Upper bound for one strike on the real clock, which is used because hurrying changes the
        // game's time scale.
        const double Longest = 7;
        using var player = SlotPlayer.Dealt(kind);
        var (game, clock) = (player.Game, player.Game.Stage.Clock);
        for (var strikes = 0; strikes < 3; strikes++)
        {
            var before = player.Account.coins;
            game.Tap("SpinButton").WaitUntil(() => player.Session.windowsManager!.currentState != WindowsManager.States.Slot, "on the way");
            var begun = clock.RealNow;
            // Runs as the game steps and presses the main key on each twelfth frame until the
            // player is free. The tournament popup is closed with the back button instead, as it
            // is no part of the strike.
            game.Stepped = () =>
            {
                if (clock.Frame % 12 == 0 && !player.IsFree)
                {
                    game.Stage.Input.Press(ShortcutKey.Main);
                    game.Stage.Input.Release(ShortcutKey.Main);
                }

                if (game.IsShown("TournamentsLeaderboardPopup"))
                {
                    game.Stage.PressBack();
                }
            };
            player.Game.WaitUntil(() => player.IsFree, "back at the machine");
            // Taken off before the checks, so that no key press falls into them or into the next
            // spin.
            game.Stepped = null;
            Assert.InRange(clock.RealNow - begun, 1, Longest);
            // The hurry has to end with the strike; a scale left above 1 would speed up the next
            // spin.
            Assert.Equal(1, clock.TimeScale);
            player.CheckBalances();
            // A raid is excused from the strict gain; its coins are still covered by the balance
            // check.
            Assert.True(kind == ESlot.loot || player.Account.coins > before);
        }
    }

    /// <summary>On the way there, in the village, and with the weapon in the air: the session ends, and its shows with it.</summary>
    [Theory]
    [InlineData(ESlot.attack, 1.5, false)]
    [InlineData(ESlot.loot, 1.5, false)]
    [InlineData(ESlot.attack, 0.5, true)]
    public void Nothing_of_a_strike_outlives_its_session(ESlot kind, double seconds, bool isStruck)
    {
        // The delay after reaching the strike decides what is cut off: 1.5 seconds falls on the
        // way or in the village, and 0.5 seconds after the tap the weapon is in the air.
        using var player = SlotPlayer.Dealt(kind);
        var game = player.Game;
        game.Tap("SpinButton").WaitUntil(() => player.Session.windowsManager!.currentState is WindowsManager.States.Attack or WindowsManager.States.Raid, "on the way");
        if (isStruck)
        {
            player.Game.WaitUntil(() => View(player).CanAttack, "the target's village");
            game.Tap("Crosshair");
        }

        game.Seconds(seconds).StopServices();
        // The eight seconds after the session's end give leftover animations and callbacks time to
        // run and report an error.
        game.WaitUntil(() => GameManager.account is null, "the session over").Seconds(8);
        // The first letter is left out so that the case-sensitive search finds both Exception and
        // exception.
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    /// <summary>The strike ends while the line comes back, or something has opened over it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nothing_of_a_strike_stays_over_the_machine(bool isLeftTwice)
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        player.Game.Tap("SpinButton");
        player.Game.WaitUntil(() => View(player).CanAttack, "the target's village");
        var windows = player.Session.windowsManager!;
        if (isLeftTwice)
        {
            // The second LeaveStrike, below, arrives 0.2 seconds after this one, while the first
            // is still being carried out.
            windows.LeaveStrike();
            player.Game.Seconds(0.2);
        }
        else
        {
            // Opening and destroying a window over the strike changes the window order before the
            // single LeaveStrike that follows.
            windows.OpenWindow<MenuWindow>(autoOpen: false);
            windows.DestroyWindow<MenuWindow>();
        }

        windows.LeaveStrike();
        player.Game.Seconds(6);
        Assert.Equal(WindowsManager.States.Slot, windows.currentState);
        Assert.False(player.Game.IsShown("AttackWindow"));
    }

    [Fact]
    public void A_village_that_never_comes_leaves_the_machine_free()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var game = player.Game;
        game.Tap("SpinButton").WaitUntil(() => player.Account.lastSpinResult.enemy is not null, "a target");
        // The target is swapped once the spin's answer is there, since that answer sets it, and
        // before the village is loaded. Location 99 has no village to show, so the player gets the
        // error popup.
        player.Account.lastSpinResult = player.Account.lastSpinResult with { enemy = new Account.TEnemy { currentLocationId = 99 } };
        game.WaitFor("ErrorsPopup", 40).Seconds(1).Tap("ErrorsPopup/Button").WaitForEnd("ErrorsPopup");
        player.WaitForMachine();
        player.Spin();
    }

    [Fact]
    public void Belric_strikes_a_second_time_and_the_popup_counts_both()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        // Makes Belric the current helper until one hour, 3600 seconds, after the game's present
        // time, so he stays active throughout the test.
        player.Rewrite(state => (state["Helpers"]!["Current"], state["Helpers"]!["End"]) = ((int)HelperIDs.BELRIC, player.Game.Clock.GetUtcNow().ToUnixTimeSeconds() + 3600));
        var (game, before) = (player.Game, player.Account.coins);
        game.Tap("SpinButton").WaitUntil(() => View(player) is { CanAttack: true, AttackCount: 2 }, "two strikes to come");
        game.Tap("Crosshair").WaitUntil(() => View(player) is { CanAttack: true, AttackCount: 1 }, "the second strike");
        // Between the two strikes nothing may be announced yet; the popup at the end shows the
        // sum.
        Assert.False(game.IsShown("StolenText"));
        // Either popup may come, depending on whether the target's village blocks the strike.
        game.Tap("Crosshair").WaitUntil(() => game.IsShown("AttackRewardPopup") || game.IsShown("AttackRewardBlockPopup"), "the end");
        game.Seconds(2);
        // The account's gain since before the spin covers both strikes, so a popup that counted
        // just the last one would differ.
        Assert.Equal(MultipliedText.Format((long)(player.Account.coins - before)), game.Read("Stolen/Amount"));
        player.WaitForMachine();
        // Nothing won may be left waiting in the account once the machine is free.
        Assert.Empty(player.Account.GetAllIncomingValuesByType<Account.TSymbols>());
        player.CheckBalances();
    }

    /// <summary>He has pressed again before the first answer was there, and the second press is refused.</summary>
    [Fact]
    public void Who_strikes_with_his_last_spin_on_a_slow_line_is_told_only_afterwards_that_spins_are_missing()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack).WithSpins(1);
        var (game, before) = (player.Game, player.Account.coins);
        // With one spin left, the second press comes 2.2 seconds after the first, and the answers
        // are released 0.3 seconds later.
        game.HoldAnswers().Tap("SpinButton").Seconds(2.2).Tap("SpinButton").Seconds(0.3).LetAnswer();
        game.WaitUntil(() => player.Session.windowsManager!.currentState == WindowsManager.States.Attack, "on the way");

        // On a slower line the second answer comes only now.
        player.Refuse();
        game.WaitUntil(() => View(player).CanAttack, "the target's village");
        // The refusal is known by now, but a popup here would cover the village and keep the
        // strike from being made.
        Assert.False(player.Session.uiManager!.IsPopupOpened());
        game.Tap("Crosshair").WaitUntil(() => game.IsShown("AttackRewardPopup") || game.IsShown("AttackRewardBlockPopup"), "the end").Seconds(2);
        Assert.Equal(MultipliedText.Format((long)(player.Account.coins - before)), game.Read("Stolen/Amount"));
        // Leaving the reward is what brings up the offer of spins, so the refusal was postponed
        // and not dropped.
        game.Tap(game.IsShown("AttackRewardPopup") ? "AttackRewardPopup/Next" : "AttackRewardBlockPopup/Next").WaitFor("SpecialOfferSpinsPopup", 20);
    }

    [Fact]
    public void The_attack_can_be_turned_on_a_friend()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var game = player.Game;
        game.Tap("SpinButton").WaitUntil(() => View(player).CanAttack, "the target's village");
        game.Tap("Change").WaitFor("FriendsTab").Seconds(0.5).Tap("FriendsTab").WaitFor("Friend");
        // The first entry's handler is called directly instead of tapping its button.
        game.Stage.Root.GetInChildren<EnemyElement>()!.OnChange();
        game.WaitForEnd("ChangeTargetPopup");
        // CanAttack has to come true again, because changing the target loads another village.
        player.Game.WaitUntil(() => View(player).CanAttack, "the friend's village");
        var target = player.Account.lastSpinResult.enemy!.user_info;
        Assert.Contains(player.Account.inGameFriends, friend => friend.user_dbID == target.dbid);
        Assert.Equal(target.name, game.Read("Target/Name"));
        player.WaitForMachine();
        player.CheckBalances();
    }

    /// <summary>On a slow line somebody asks for another target, takes it back and strikes; then both are answered.</summary>
    [Fact]
    public void A_strike_that_the_change_of_its_target_overtakes_can_be_made_again()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var (game, before) = (player.Game, player.Account.coins);
        game.Tap("SpinButton").WaitUntil(() => View(player).CanAttack, "the target's village");
        // The request for a random target is sent while answers are held, and the back button then
        // closes the popup without undoing it.
        game.HoldAnswers().Tap("Change").WaitFor("Panel/Random").Seconds(0.5).Tap("Panel/Random").Seconds(0.5).Stage.PressBack();
        // The strike is sent after the change, so when the answers are let through the change is
        // dealt with first and the strike meets a new target.
        game.WaitForEnd("ChangeTargetPopup").Tap("Crosshair").Seconds(0.5).LetAnswer();
        game.WaitUntil(() => View(player).CanAttack, "the other village").Seconds(4);
        // The overtaken strike must not be shown as one that the target blocked.
        Assert.False(game.IsShown("AttackRewardBlockPopup"));
        // That the target can still be changed shows the strike has not been used up.
        game.Tap("Change").WaitFor("ChangeTargetPopup").Seconds(0.5).Stage.PressBack();
        player.CheckBalances();
        Assert.True(player.Account.coins > before);
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    /// <summary>A friend who has built nothing yet is shown, but the strike stays with the old target.</summary>
    [Fact]
    public void A_strike_on_its_way_as_a_safe_friend_is_shown_is_paid_and_over()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var (game, account) = (player.Game, player.Account);
        using var friend = game.Meanwhile(() => PlayerClient.Login(game.Services!.Addresses, PlayerClient.Device("friend")));
        var id = (ulong)friend.Properties["dbid"];
        // A friendship needs both sides: the account accepts the friend's id here, and the friend
        // accepts the account's id next.
        account.friendInviteAccept(id);
        game.Step().Meanwhile(() => friend.Ask("friendInviteAccept", account.dbid));
        var before = account.coins;
        game.Tap("SpinButton").WaitUntil(() => View(player).CanAttack, "the target's village").HoldAnswers();
        // The change is requested on the account itself, and the crosshair is tapped before its
        // answer is let through, so both requests are open together.
        account.reqChangeAttackEnemyFromDBID(id);
        game.Tap("Crosshair").Seconds(0.5).LetAnswer();
        // No second tap is made: the strike already sent has to finish and lead back by itself.
        game.WaitUntil(() => player.IsFree, "back at the machine", 20);
        player.CheckBalances();
        Assert.True(account.coins > before);
    }

    /// <summary>
    /// The exclamation marks check nothing. Waits call this right after the spin is tapped, so the
    /// window manager must hold an attack view before the village is reached.
    /// </summary>
    private static AttackView View(SlotPlayer player) => player.Session.windowsManager!.attakView!;
}
