/*
 * Plays a new player's first visits to the tabs and checks which hint comes up, both in
 * Hints.currentHint and in the objects shown on the stage. xUnit makes a new instance for each
 * test case, so each has a SlotPlayer of its own, which Dispose ends. Have sets the balance and Go
 * changes the tab; together they bring about the situation a hint answers to. The order of visits
 * matters, because several hints depend on what has been shown, tapped or built before.
 */
using System.Numerics;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>What guides a new player through the first location.</summary>
public sealed class HintTests : IDisposable
{
    private readonly SlotPlayer _player = new(withNews: true);

    private GameHintsManager Hints => Windows.gameHintsManager;

    private WindowsManager Windows => _player.Session.windowsManager!;

    private Account Account => _player.Account;

    private Velmora.Tests.GameDriver Game => _player.Game;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_village_shows_what_can_be_built_and_asks_no_second_time()
    {
        Have(coins: 1_000_000, spins: 50);

        // Of two that cost the same, the later one.
        var cheapest = Account.buildings[0].price[0];
        // Buildings 0 and 3 now cost the same, so the pointer has to choose 3, the later index.
        // Once 3 has been built the tie is over and it goes to 0.
        Account.buildings[3].price[0] = cheapest;
        Go("ISLAND");
        Assert.Equal(HintTypes.BUILDING_UPGRADE, Hints.currentHint);
        AssertPointsAt(3);
        // The screen changes its height while the pointer is up. It has to be on the mark again
        // two steps later, so a place worked out once would not do.
        Game.Stage.ScreenSize = new Vector2(1080, 2400);
        Game.Step(2);
        AssertPointsAt(3);

        // Any tap will do.
        TapNothing();
        Assert.Equal(HintTypes.NONE, Hints.currentHint);
        Assert.False(Game.IsShown("LocationPointer"));

        Go("SLOT");
        Go("ISLAND");
        Assert.False(Game.IsShown("LocationPointer"));

        // Coming back alone did not bring the pointer again; a visit after something was built
        // does.
        Account.reqBuildingUp(3);
        Game.WaitUntil(() => Account.buildings[3].level == 1, "built");
        Go("SLOT");
        Go("ISLAND");
        AssertPointsAt(0);
    }

    [Fact]
    public void Who_can_build_nothing_is_sent_to_the_machine_three_times()
    {
        Have(coins: 0, spins: 50);
        // The expected value follows from the count: the palm shows on visits 1, 2 and 3 and not
        // on visit 4. Each round ends at the machine, so that the next one is a new visit.
        for (var visit = 1; visit <= 4; visit++)
        {
            Go("ISLAND");
            Assert.Equal(visit <= 3, Game.IsShown("SwipeReminder/Palm"));
            Go("SLOT");
            Assert.False(Game.IsShown("SwipeReminder"));
            Assert.Equal(HintTypes.NONE, Hints.currentHint);
        }
    }

    [Fact]
    public void Without_coins_and_spins_the_machine_offers_some_once()
    {
        Have(coins: 0, spins: 0);
        Go("ISLAND");
        Assert.True(Game.IsShown("SwipeReminder/Palm"));
        // Press and release get a step each, so that the game sees the key go down and then up.
        Game.Stage.Input.Press(Engine.ShortcutKey.Main);
        Game.Step();
        Game.Stage.Input.Release(Engine.ShortcutKey.Main);
        Game.Step();
        Assert.False(Game.IsShown("SwipeReminder"));
        Assert.Equal(HintTypes.LOW_ON_COINS_B, Hints.currentHint);

        // The start leaves the player a while without offers.
        Game.Seconds(GameUIManager.PauseBeforeNews);
        Go("SLOT");
        Game.WaitFor("SpecialOfferSpinsPopup").Seconds(1).Tap("SpecialOfferSpinsPopup/CloseButton").WaitForEnd("SpecialOfferSpinsPopup");

        // A video brings spins, too; nobody has to watch it.
        Assert.Equal(Game.IsShown("SpinsForVideo"), Game.IsShown("SpinsForVideoPointer"));
        // Nobody taps here: the pointer has to go away by itself.
        Game.Seconds(7);
        Assert.False(Game.IsShown("SpinsForVideoPointer"));
        Assert.Equal(HintTypes.NONE, Hints.currentHint);

        // A second round with the same empty balance: the palm may come again, the offer may not.
        Go("ISLAND");
        Assert.True(Game.IsShown("SwipeReminder/Palm"));
        Go("SLOT");
        Assert.False(Game.IsShown("SpecialOfferSpinsPopup"));
        Assert.Equal(HintTypes.NONE, Hints.currentHint);
    }

    [Fact]
    public void Who_needs_the_store_most_gets_there_by_the_counter_and_is_offered_nothing_that_he_has_since()
    {
        Have(coins: 0, spins: 0);
        Go("ISLAND");
        Game.Tap("HUD/Coins").Seconds(1);
        Assert.Equal(WindowsManager.States.Bank, Windows.currentState);
        // The balance is filled before the pause is over and before the return to the machine, so
        // an offer that was due must be judged by the new balance.
        Have(coins: 1_000_000, spins: 100);
        Game.Seconds(GameUIManager.PauseBeforeNews);
        Go("SLOT");
        Game.Seconds(3);
        Assert.False(Game.IsShown("SpecialOfferSpinsPopup"));
    }

    /// <summary>The machine stops once, and asks no second time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_runs_out_of_spins_is_offered_some_also_right_after_another_popup(bool isAuto)
    {
        // The quiet time at the start is waited out first, or it could be what holds the offer
        // back.
        Game.Seconds(GameUIManager.PauseBeforeNews);
        Have(coins: 0, spins: 1);
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SettingsPopup, false);
        Game.WaitFor("SettingsPopup").Seconds(1).Tap("SettingsPopup/CloseButton").WaitForEnd("SettingsPopup").Seconds(2);
        _player.Answer(ESlot.nothing, 0, ESlot.coin, ESlot.attack, ESlot.shield);
        _player.Session.isAutoSpin = isAuto;
        Account.cheatsSetSpins(0);
        Game.WaitFor("SpecialOfferSpinsPopup", 10).Seconds(1);

        // Who would rather not pay is shown what costs nothing.
        ((Engine.ScriptedScreens)Game.Stage.Device.Screens).Answers.Enqueue(Engine.DeviceAnswer.Cancel);
        // The queued Cancel answers the purchase, so the popup stays and has to be closed by hand.
        Game.Tap("SpecialOfferSpinsPopup/Buy").Seconds(3).Tap("SpecialOfferSpinsPopup/CloseButton").Seconds(3);
        Assert.Equal((true, false), (Game.IsShown("SpinsForVideoPointer"), Game.IsShown("OutOfCoinsPopup")));
    }

    [Fact]
    public void Who_presses_on_after_his_last_spin_is_answered_by_one_popup()
    {
        Have(coins: 0, spins: 0);
        _player.Answer(ESlot.nothing, 0, ESlot.coin, ESlot.attack, ESlot.shield);
        // The tap comes 80 steps into the spin, while the reels run, so the press and the last
        // spin's end both give cause for a popup.
        Game.WaitUntil(() => _player.Machine.spinnersAreSpinning, "the reels run").Step(80).Tap("SpinButton").WaitFor("SpecialOfferSpinsPopup", 5).Seconds(1);
        Assert.False(Game.IsShown("OutOfCoinsPopup"));
    }

    [Fact]
    public void With_few_spins_left_an_idle_player_hears_that_he_can_build_but_not_over_a_popup()
    {
        Have(coins: 1_000_000, spins: 3);
        Go("COLLECTIONS");
        Go("SLOT");
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SettingsPopup, false);
        // Seven idle seconds under an open popup must bring nothing, while six after it is closed
        // are enough. After the tap even twelve bring no second reminder.
        Game.Seconds(7);
        Assert.False(Game.IsShown("SwipeReminderLeft"));
        Game.Tap("SettingsPopup/CloseButton").Seconds(6);
        Assert.True(Game.IsShown("SwipeReminderLeft/Palm"));
        TapNothing().Seconds(12);
        Assert.False(Game.IsShown("SwipeReminderLeft"));
    }

    [Fact]
    public void Who_spins_on_although_he_could_finish_the_village_is_pointed_there()
    {
        Have(coins: 100_000_000, spins: 50);
        for (var spin = 0; spin < 5; spin++)
        {
            // Checked before each count, so the flag is seen to be down after 0 to 4 spins. The
            // fifth is the one that may raise it, which the pointer below shows.
            Assert.False(Hints.canUpgradeAllBuildingsIsActive);
            Hints.IncreaseSlotSpinsCount();
            Hints.CheckCanUpgradeAllBuildingsHint();
        }

        TapNothing().Seconds(8);
        Assert.True(Game.IsShown("IslandPointer"));
        Go("ISLAND");
        Assert.False(Game.IsShown("IslandPointer"));
        Assert.False(Windows.bottomMenu!.islandButtonMustBeActive);
    }

    [Fact]
    public void Later_locations_have_no_hints()
    {
        Account.cheatsLevelUp();
        Game.WaitUntil(() => Account.currentLocationId == 1, "moved on").RestartGame().WaitForLogin();
        _player.WaitForMachine();
        // Both situations that bring hints at the first location are tried: nothing to spend, then
        // many coins with few spins.
        Have(coins: 0, spins: 0);
        Go("ISLAND");
        Have(coins: 100_000_000, spins: 3);
        Go("SLOT");
        Game.Seconds(6);
        Go("ISLAND");
        Assert.Equal(HintTypes.NONE, Hints.currentHint);
    }

    /// <summary>
    /// The step lets the game take in the new balance before anything is tapped or asserted.
    /// </summary>
    private void Have(ulong coins, uint spins)
    {
        Account.cheatsSetCoins(coins);
        Account.cheatsSetSpins((int)spins);
        Game.Step();
    }

    /// <summary>
    /// The tab must be named as in BottomMenuButtonTypes. The current window state is cast to that
    /// enum and printed, so the numbers of the two enums have to agree; otherwise another name or a
    /// bare number comes out and the assertion fails.
    /// </summary>
    private void Go(string tab)
    {
        Game.Seconds(0.5).Tap($"BottomMenu/{tab}").Seconds(1);
        Assert.Equal(tab, $"{(BottomMenuController.BottomMenuButtonTypes)Windows.currentState}");
    }

    /// <summary>
    /// In pixels: the middle of a screen 1080 wide, at a place where no button may lie.
    /// </summary>
    private Velmora.Tests.GameDriver TapNothing() => Game.TapAt(new Vector2(540, 330));

    /// <summary>
    /// Mark and pointer are each turned into pixels with their own object before they are compared,
    /// and may lie less than 60 pixels apart. The mark must exist, so the building has to be one
    /// that shows it.
    /// </summary>
    private void AssertPointsAt(int building)
    {
        var mark = Windows.villageView!.Location!.myBuildings[building].Mark!.Find("Body")!;
        var pointer = Game.Find("LocationPointer")!;
        var renderer = Game.Stage.Renderer;
        Assert.True(Vector2.Distance(renderer.ToPixel(mark.WorldPosition, mark), renderer.ToPixel(pointer.WorldPosition, pointer)) < 60, "the finger is on the mark");
    }
}
