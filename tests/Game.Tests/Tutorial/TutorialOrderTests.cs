/*
 * Checks which lesson begins, is taken up again or is dropped, and that the game is open to the
 * player afterwards. Some tests edit the saved tutorial state through RewriteAndStart, which
 * begins a new session with it; others leave chosen lessons open through TutorialsToCome and bring
 * one about with Meet. In the saved mask a set bit stands for a finished lesson, so clearing a bit
 * makes that lesson due. FUEManager.Instance is shared and is asked only after a game has been
 * started.
 */
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Which tutorial comes when.</summary>
public sealed class TutorialOrderTests
{
    /// <param name="isFree">The player is beyond the first road.</param>
    /// <param name="next">Taken up in the new session.</param>
    [Theory]
    [InlineData(FUETypes.Helper, false, FUETypes.Helper)]
    [InlineData(FUETypes.Shields, false, FUETypes.IslandReturn)]
    [InlineData(FUETypes.Fuelbar, false, null)]
    [InlineData(FUETypes.Fuelbar, true, FUETypes.Fuelbar)]
    [InlineData(FUETypes.FriendsWithoutFB, true, FUETypes.FriendsWithoutFB)]
    [InlineData(FUETypes.OnlyInviteFB, true, null)]
    [InlineData(FUETypes.ChangeTarget, true, null)]
    public void One_left_unfinished_is_taken_up_again_or_let_go(FUETypes left, bool isFree, FUETypes? next)
    {
        using var player = new SlotPlayer();
        // Collects the bits to clear. The lesson's own is always among them; the gift's is added
        // for a player still on the first road, and ISLAND_RETURN where that is the lesson
        // expected next. Shields thus clears three bits, and Fuelbar with isFree just one.
        var open = (uint)left.Mask() | (isFree ? 0u : (uint)Account.GiftOutOfSpins) | (next == FUETypes.IslandReturn ? (uint)fue_complete_masks.ISLAND_RETURN : 0);
        player.RewriteAndStart(state =>
        {
            state["Tutorial"]!["Id"] = (int)left;
            // Clears the chosen bits and keeps the rest: 1111 without 0101 leaves 1010.
            state["Tutorial"]!["Mask"] = (uint)state["Tutorial"]!["Mask"]! & ~open;
        });
        player.Game.WaitForLogin().Seconds(4);
        // Describe puts the tutorial's name before the first comma, and says "no tutorial" when
        // none is playing.
        Assert.Equal(next?.ToString() ?? "no tutorial", FUEManager.Instance.Describe().Split(',')[0]);
    }

    [Fact]
    public void Who_runs_out_of_spins_on_the_first_road_gets_his_gift_and_goes_on()
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue, Services = options => options with { DebugMask = 0x2403 } });
        game.WaitForLogin().FollowTutorial(() => FUEManager.Instance.Describe().StartsWith("Raid", StringComparison.Ordinal));
        // The spins are taken away in the middle of the raid lesson, so the rest can be finished
        // only if the gift comes.
        GameManager.account!.cheatsSetSpins(0);
        game.Step().FollowTutorial().Step();
        Assert.True(GameManager.account!.isFueCompleted(Account.GiftOutOfSpins));
        Assert.True(GameManager.account.isFueCompleted((int)fue_complete_masks.AUTOSPIN));

        // The gift and the rest of the first island are steps to be reported, too.
        Assert.False(GameManager.account.isFueCompleted(Account.TutorialFinish));
    }

    /// <summary>The whole game opens, however many spins are left: at the end of the last lesson, when it is skipped, and for who comes back without it.</summary>
    [Theory]
    [InlineData("played")]
    [InlineData("skipped")]
    [InlineData("left")]
    public void The_last_lesson_ends_with_the_gift(string end)
    {
        using var player = new SlotPlayer();
        // The gift is still owed in all three cases. With "left" the autospin lesson keeps its bit
        // and counts as finished, so no lesson stands before the gift.
        player.RewriteAndStart(state => state["Tutorial"]!["Mask"] = (uint)state["Tutorial"]!["Mask"]! & ~((uint)Account.GiftOutOfSpins | (end == "left" ? 0 : (uint)fue_complete_masks.AUTOSPIN)));
        var game = player.Game.WaitForLogin();
        // There is no case for "left": the player does nothing, and the gift has to come after
        // login by itself.
        switch (end)
        {
            case "played":
                game.FollowTutorial(() => player.Session.isAutoSpin).WaitFor("TutorialCharacter").Seconds(1);

                // Who stops the machine is shown how to go on.
                game.Tap("SpinButton").Seconds(4);
                Assert.False(player.Session.isAutoSpin);
                game.FollowTutorial();
                break;
            case "skipped":
                game.FollowTutorial(() => game.IsShown("Skip")).Tap("Skip");
                break;
        }

        // The spins are on the account while the popup is still open. They are noted here and
        // compared at the end, which shows that Claim does not pay a second time.
        game.WaitFor("GiftPopup", 6).WaitUntil(() => player.Account.spins > 50, "paid").Seconds(1);
        var spins = player.Account.spins;
        // The finger at the spin button must not outlast the lesson.
        Assert.False(player.Window.spinButton!._pointer!.ActiveSelf);
        // The visit to the village shows that the menu is open again once the gift is claimed.
        game.Tap("GiftPopup/Claim").WaitForEnd("GiftPopup").Seconds(6).Tap("BottomMenu/ISLAND").Seconds(1);
        Assert.Equal(WindowsManager.States.Village, player.Session.windowsManager!.currentState);
        Assert.Equal(spins, player.Account.spins);
    }

    /// <summary>The magician's other cards cost money.</summary>
    [Fact]
    public void The_lesson_about_magic_cards_needs_a_free_one()
    {
        using var player = new SlotPlayer();
        player.RewriteAndStart(state =>
        {
            // The state of a player who left this lesson at checkpoint 1. BonusDay is set as high
            // as an int goes, so that no free card is due and the lesson has nothing to resume
            // with.
            state["Tutorial"]!["Id"] = (int)FUETypes.DailyBonus;
            state["Tutorial"]!["Checkpoint"] = 1;
            state["Tutorial"]!["Mask"] = (uint)state["Tutorial"]!["Mask"]! & ~(uint)fue_complete_masks.DAILY_BONUS;
            state["Daily"]!["BonusDay"] = int.MaxValue;
        });
        player.WaitForMachine();
        player.Game.Seconds(3);
        Assert.False(FUEManager.Instance.IsPlaying());
        Assert.False(player.Game.IsShown("DailyBonusWindow"));
    }

    /// <summary>A lesson about a popup begins when it opens; whoever is quicker finds no trace of either.</summary>
    [Fact]
    public void What_the_player_has_closed_before_the_lesson_began_stays_closed()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.COMPLETE_LOCATION });
        // Back is pressed 0.3 seconds after the popup is met, before its lesson has begun. The
        // three seconds that follow would give a late lesson time to appear.
        player.Game.Meet(FUETypes.CompleteLocation).Seconds(0.3).Stage.PressBack();
        player.Game.Seconds(3);
        Assert.Equal((false, false), (FUEManager.Instance.IsPlaying(), player.Session.uiManager!.IsPopupOpened()));
        // A tap on the menu shows that nothing invisible still holds the screen.
        player.Game.Tap("ISLAND").Seconds(1);
        Assert.Equal(WindowsManager.States.Village, player.Session.windowsManager!.currentState);
    }

    [Fact]
    public void One_that_is_due_meanwhile_waits_for_its_turn_and_for_windows()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)(fue_complete_masks.FUELBAR | fue_complete_masks.DAILY_BONUS) });
        player.Game.Meet(FUETypes.DailyBonus);
        // Asked for twice while another lesson is playing; it has to wait and then come once,
        // which the last assertion checks after it has ended.
        FUEManager.Instance.StartFUE(FUETypes.Fuelbar);
        FUEManager.Instance.StartFUE(FUETypes.Fuelbar);
        // The first lesson is over, but its window is still open, and for eight seconds that alone
        // has to hold the second one back.
        player.Game.FollowTutorial().Seconds(8);
        Assert.True(player.Game.IsShown("DailyBonusWindow"));
        Assert.False(FUEManager.Instance.IsPlaying());
        // Closing the window is what lets the waiting lesson begin.
        player.Session.windowsManager!.GetWindow<DailyBonusWindow>().ClickOnBackButton();
        player.Game.WaitFor("FuelbarFUEPopup").FollowTutorial().Seconds(2);
        Assert.False(FUEManager.Instance.IsPlaying());
    }

    [Fact]
    public void The_first_statue_is_explained_when_the_machine_no_longer_spins_by_itself()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.COLLECTION_CARDS });
        var (game, settings) = (player.Game, FUEManager.Instance.FUESettings);
        var statues = player.Account.collections[0].cards;
        // The card keeps its ids and gets an amount of 1, which makes it the first statue the
        // player owns.
        statues[0] = new() { pack_id = statues[0].pack_id, id = statues[0].id, amount = 1 };
        player.Session.isAutoSpin = true;
        // With needWait the lesson is put off while the machine spins by itself. The check is made
        // twice, as it may come again during the wait.
        settings.CheckCollectionsTutorialByCards(fromCollectionsWindow: false, needWait: true);
        settings.CheckCollectionsTutorialByCards(fromCollectionsWindow: false, needWait: true);
        game.Seconds(0.4);
        Assert.False(FUEManager.Instance.IsPlaying());
        // Nothing else changes here, so the lesson that begins within three seconds was waiting
        // for this.
        player.Session.isAutoSpin = false;
        game.WaitUntil(FUEManager.Instance.IsPlaying, "the lesson begins", 3);
    }

    [Fact]
    public void Who_only_taps_in_the_lesson_about_holding_is_told_to_hold_longer()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.AUTOSPIN });
        // Stops at the moment the pointer for a long press appears, when the lesson expects the
        // button to be held.
        var game = player.Game.Meet(FUETypes.Autospin).FollowTutorial(() => FUEManager.Instance.ElementsManager.LongPointer.ActiveSelf);
        game.Tap("SpinButton").Seconds(0.5).Tap("SpinButton").Seconds(0.5);
        Assert.True(game.IsShown("HoldLongerTip"));
        // The button is held until the machine spins by itself and only then released; an earlier
        // release would be one more tap.
        game.Press("SpinButton").WaitUntil(() => player.Session.isAutoSpin, "held long enough", 2).Release().Seconds(4);
        Assert.False(game.IsShown("HoldLongerTip"));
    }

    [Fact]
    public void Who_needs_no_lesson_about_the_machine_that_spins_by_itself_skips_it()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.AUTOSPIN });
        player.Game.Meet(FUETypes.Autospin).FollowTutorial(() => player.Game.IsShown("Skip")).Tap("Skip").Seconds(1);
        Assert.False(FUEManager.Instance.IsPlaying());
        Assert.True(player.IsFree);
        // The restart shows that the skip was saved: the lesson does not come back in the next
        // session.
        player.Game.RestartGame().WaitForLogin().Seconds(3);
        Assert.False(FUEManager.Instance.IsPlaying());
    }
}
