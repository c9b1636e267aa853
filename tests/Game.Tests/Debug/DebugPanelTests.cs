/*
 * Plays an engineer who works the debug panel by taps and keys, and checks each effect on the
 * account or the screen. OpenPanel starts a game whose services allow cheats, and Tap and Relogin
 * then act and wait until a condition holds. Account is read from GameManager at each use, because
 * several cheats end in a new session. One test runs without the permission and expects refusals,
 * and two build their own game or stage instead of using _game.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>An engineer at the debug panel, and a player who must not meet it.</summary>
public sealed class DebugPanelTests : IDisposable
{
    /// <summary>
    /// Null until a test starts its game, which is why Dispose allows for null. A test has to
    /// assign it before it uses Game or any helper.
    /// </summary>
    private GameDriver? _game;

    private static Account Account => GameManager.account!;

    private GameDriver Game => _game!;

    public void Dispose() => _game?.Dispose();

    [Fact]
    public void A_player_meets_no_panel_and_the_services_refuse_what_it_would_ask()
    {
        // The panel is asked for here, but the services get no DebugMask as they do in OpenPanel,
        // and so none is created.
        _game = GameDriver.Start(new() { WithDebugPanel = true }).WaitForLogin().Seconds(1);
        Debug();
        Assert.Null(Game.Core.debugPanel);
        Assert.False(Game.IsShown("DebugPanel"));

        var coins = Account.coins;
        Account.cheatsSetCoins(1_000_000);
        Account.cheatTravel(1, 1);
        Game.Step();
        Assert.Equal((coins, 0), (Account.coins, Account.currentWorldId));
        // One refusal for each of the two cheats sent above.
        Assert.Equal(2, Game.ServicesLog.Count(line => line.Contains("is not allowed here", StringComparison.Ordinal)));
    }

    [Fact]
    public void Each_cheat_does_what_its_button_says()
    {
        OpenPanel();
        Tap("SetCoins", () => Account.coins == 10_000_000);
        Tap("SetSpins", () => Account.spins == 500);
        // With a condition that is always true, Tap shows only that the button is there and can be
        // pressed.
        Tap("Reels/Next", () => true);
        Tap("Purse/AddShield", () => Account.shields == 1);
        Tap("Purse/SupportGift", () => Account.supportGifts.Count == 1);
        // A card is drawn first, so that the DailyBonus button has something to reset.
        Account.reqUseDailyBonus(0);
        Game.WaitUntil(() => Account.last_day_daily_bonus > 0, "a card drawn");
        Tap("Purse/DailyBonus", () => Account.last_day_daily_bonus == 0);
        Tap("Purse/FuelBar", () => true);
        Tap("Purse/AdvertsAgain", () => true);
        Tap("Traffic/Next", () => true);
        Tap("Traffic/Next", () => Game.Core.localStorage!.user!.isRichTraffic);

        Game.Tap("Tab2");
        Tap("tournament_2", () => Account.current_tournament_type == 2);
        Tap("AllQuests", () => Account.daily_quests.TrueForAll(quest => quest.Has(StatusMask.Completed)));
        Tap("NewQuests", () => !Account.daily_quests.Exists(quest => quest.Has(StatusMask.Completed)));
        // NewDay puts the calendar one day behind the server's day, so that a reward is due.
        // OldDay sets it to the server's day again.
        Tap("NewDay", () => Account.rewards_calendar_last_day == Account.getServerDay() - 1);
        Tap("OldDay", () => Account.rewards_calendar_last_day == Account.getServerDay());

        Game.Tap("Tab4");
        Tap("SetTimeLord", () => Account.timeLord?.user_info.dbid == 10);
        Tap("Cluster", () => true);
        Game.Tap("AttackField").Type("12").Tap("AttackSwitch");
        Assert.Equal((true, 12), (Game.Core.isAttackToDBID, Game.Core.attackToDBID));

        // The next day has a plan of its own, and the race goes on.
        var settings = GameManager.gameSettings;
        Game.Away(TimeSpan.FromDays(1));
        // A different settings object proves that the new day's plan was loaded, and type 2 that
        // the tournament chosen above is still running.
        Relogin(() => GameManager.gameSettings != settings && Account.current_tournament_type == 2);

        Game.Tap("OpenQuick");
        // Spins were set to 500 above, so another number, or no coins, shows that the progress is
        // gone.
        Tap("ResetProgress", () => Account.coins == 0 || Account.spins != 500);
        Game.Step();
        // Without its first letter the word matches both "Exception" and "exception".
        Assert.DoesNotContain(Game.ServicesLog, line => line.Contains("xception", StringComparison.Ordinal) || line.Contains("not allowed", StringComparison.Ordinal));
    }

    [Fact]
    public void What_was_chosen_for_the_reels_holds_until_it_is_changed()
    {
        OpenPanel();
        Game.Tap("Purse/Reels/Next").Tap("Hide");
        // Hide puts everything away, and it takes two presses to get back: the first brings the
        // information alone, the second the cheats.
        Debug();
        Debug();
        Assert.Equal("Reels 1", Game.Read("Purse/Reels"));
        Game.RestartGame().WaitForLogin().Seconds(1);
        Debug();
        Assert.Equal("Reels 1", Game.WaitFor("Cheats").Read("Purse/Reels"));
    }

    [Fact]
    public void The_panel_leaves_the_pages_alone_and_goes_when_it_is_sent()
    {
        OpenPanel();
        var pages = GameSessionTests.Session(Game).windowsManager!;
        // The drag runs sideways over the slider. Had it reached the pages beneath, they would
        // have left the slot machine or been shifted from 0.
        Game.Drag("TimeScale", new(-0.3f, 0)).Tap("NormalSpeed").Seconds(2);
        Assert.Equal((WindowsManager.States.Slot, 0), (pages.currentState, pages.slotsRoot.LocalPosition.X));

        Game.Tap("Strip/Close");
        Assert.False(Game.IsShown("DebugPanel"));
        Debug();
        Assert.True(Game.IsShown("DebugPanel/Info"));
    }

    [Fact]
    public void Purchases_are_in_its_log()
    {
        OpenPanel();
        // The offer's key is what the console prints after "buy" and "paid", so any offer for real
        // money will do.
        var pack = GameManager.gameSettings!.store_offers.Find(offer => offer.type == EIAPProductDataType.in_real_currency)!.key;
        Game.Core.IAPController.Buy(pack);
        Game.Tap("Tab5").WaitUntil(() => Game.Read("Console").Contains($"paid : {pack}", StringComparison.Ordinal), "paid");
        Assert.Contains($"buy : {pack}", Game.Read("Console"), StringComparison.Ordinal);
    }

    [Fact]
    public void Any_place_is_a_tap_away_and_any_player_can_be_played()
    {
        OpenPanel();
        var first = Account.dbid;
        Game.Tap("Tab1").Tap("World2/4");
        // The buttons count locations from 1 and the account from 0, so World2/4 leads to world 2,
        // location 3.
        Relogin(() => (Account.currentWorldId, Account.currentLocationId) == (2, 3));
        Assert.Equal((26, 5), (Account.level, Account.buildings.Count(building => building.level == 0)));

        // Its shop builds the village in one go, and a blow breaks what stands there.
        Debug();
        Account.cheatsSetCoins(2_000_000_000);
        var session = GameSessionTests.Session(Game);
        // The shop is opened only once the village has its location, which appears some time after
        // the login.
        Game.WaitUntil(() => session.windowsManager!.villageView!.Location is not null, "the village");
        session.uiManager!.OpenPopup(GameUIEnum.VillageShopPopup, autoOpen: false);
        Game.WaitFor("VillageShopPopup").Seconds(1);
        Game.Tap("VillageShopPopup/Cheat").WaitUntil(() => Account.buildings.TrueForAll(building => building.level == 5), "all built");
        Account.cheatBoomBuilding(1);
        Game.WaitUntil(() => Account.buildings[1].broken_flag, "broken");

        // The panel was put away for the village. Two presses bring the cheats back, because the
        // first shows only the information.
        Debug();
        Debug();
        Game.Tap("Tab4").Tap("NewAccount");
        Relogin(() => Account.dbid != first);
        Assert.Equal((0, 0), (Account.currentWorldId, Account.level));

        Game.Tap("ConnectField").Type($"{first}").Tap("Connect");
        Relogin(() => Account.dbid == first);
        // World 2 is the place travelled to above, so connecting brings back the first player's
        // progress and not just the number.
        Assert.Equal(2, Account.currentWorldId);
    }

    [Fact]
    public void Every_popup_opens()
    {
        OpenPanel();
        var session = GameSessionTests.Session(Game);
        // Only errors logged from here on count, so those of the start do not fail the test.
        var before = Game.Errors.Count;
        foreach (var popup in SamplePopups.All(Game.Stage).Where(popup => popup != GameUIEnum.NotificationElement))
        {
            SamplePopups.Open(session, popup);
            Game.Seconds(0.5);
            // Inactive objects are left out of the search, so a popup that was created but never
            // shown fails here with its name.
            Assert.True(session.uiManager!.GetRoot().GetInChildren<Popup>(includeInactive: false) is { IsOpen: true }, $"{popup} does not open.");
            session.uiManager.DestroyPopup(popup);
            Game.Seconds(0.5);
            // The popup is destroyed without being closed by the player, so the blocker is lifted
            // by hand before the next one opens.
            session.hudManager!.ActivateInputBlocker(false);
        }

        // The state of the fuel bar, which one of them asks for, is written to the log as an error.
        Assert.Equal([], Game.Errors.Skip(before).Where(error => !error.StartsWith("cur: ", StringComparison.Ordinal)));
    }

    [Fact]
    public void No_tutorial_and_no_other_popup_is_in_the_way()
    {
        OpenPanel(withTutorials: true);
        // Waits until a tutorial is running, as otherwise skipping would prove nothing.
        Game.WaitUntil(FUEManager.Instance.IsPlaying, "taught");
        Game.Tap("Tab4").Tap("SkipTutorials");
        Relogin(() => Account.isFueCompleted(Account.GiftOutOfSpins));
        Assert.False(FUEManager.Instance.IsPlaying());

        // The second popup is asked for while the first is open, and has to take its place instead
        // of waiting behind it.
        Game.Tap("Tab3").Tap("AddFriends").WaitFor("AddFriendsPopup").Tap("AttackReward").WaitFor("AttackRewardPopup", 5);
        Assert.False(Game.IsShown("AddFriendsPopup"));
    }

    [Fact]
    public void A_popup_in_place_of_a_strikes_result_leads_home_all_the_same()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var game = player.Game.Tap("SpinButton");
        game.WaitUntil(() => game.IsShown("Crosshair") && game.Stage.Root.GetInChildren<AttackView>()!.CanAttack, "the target's village");
        game.Tap("Crosshair").WaitFor("AttackRewardPopup").Seconds(1);
        // SlotPlayer starts its game without the panel, so it is created here, after the strike,
        // and opened by the key.
        DebugPanel.Create(game.Core);
        game.Stage.Input.Press(ShortcutKey.Debug);
        game.Stage.Input.Release(ShortcutKey.Debug);
        // AddFriends replaces the strike's result while the target's village is still on show.
        // Closing it must lead back to the machine, which the spin then proves.
        game.Step(3).Tap("Tab3").Tap("AddFriends").Tap("Hide").WaitFor("AddFriendsPopup").Seconds(3).Tap("AddFriendsPopup/CloseButton");
        player.WaitForMachine();
        player.Spin();
    }

    [Fact]
    public void The_keyboard_leads_through_the_panel()
    {
        OpenPanel();
        // Nothing is tapped in this test: arrows move the choice, Main confirms it, and the typed
        // word goes to the field reached by Down.
        Keys(Key.Right, Key.Right, Key.Right);
        Press(ShortcutKey.Main);
        Keys(Key.Down);
        Game.Type("language");
        Keys(Key.Down);
        Press(ShortcutKey.Main);
        Game.WaitFor("LanguagePopup", 5);
        // Back closes one layer at a time, first the popup and then the panel.
        Game.Stage.PressBack();
        Game.WaitForEnd("LanguagePopup", 5).Seconds(0.5);
        Game.Stage.PressBack();
        Game.Seconds(0.5);
        Assert.False(Game.IsShown("Cheats"));

        // Round from nothing to the information alone, and no cheats yet.
        Debug();
        Assert.Equal((true, false), (Game.IsShown("DebugPanel/Info"), Game.IsShown("Cheats")));
    }

    [Fact]
    public void The_last_spins_are_counted_by_kind()
    {
        OpenPanel();
        var results = Game.Core.localStorage!.spinSlotResults;
        results.Clear();
        // 40 results make the shares easy to follow: 10 coins are 25 percent, 3 shields and 1
        // shield_energy count together as 10, and 26 times nothing is 65. The last line is the
        // number of results.
        results.AddRange([.. Enumerable.Repeat(ESlot.coin, 10), .. Enumerable.Repeat(ESlot.shield, 3), ESlot.shield_energy, .. Enumerable.Repeat(ESlot.nothing, 26)]);
        Game.Step(2);
        Assert.Equal("coin : 25\ncoin_pack : 0\nshield : 10\nattack : 0\nloot : 0\nspin : 0\nnothing : 65\n-------------\n40", Game.Read("Info/Spins"));
    }

    [Fact]
    public void The_console_breaks_long_lines_and_forgets_the_oldest()
    {
        using var stage = new Stage();
        var text = new SceneObject(stage, "Console").Add<Text>();
        var console = new DConsole(text, lineCount: 3, lineLength: 10);
        // 25 characters at 10 a line become lines of 10, 10 and 5, each with a line break before
        // it.
        console.addString(new string('a', 10) + new string('b', 10) + "ccccc");
        Assert.Equal("\naaaaaaaaaa\nbbbbbbbbbb\nccccc", text.Value);
        console.writeln("d");
        // This is the fifth line, and it pushes out the first. Four remain when lineCount is 3.
        console.writeln("e");
        Assert.Equal("\nbbbbbbbbbb\nccccc\nd\ne", text.Value);
    }

    private void OpenPanel(bool withTutorials = false)
    {
        // Cheats need both the panel in the game and the mask in the services. TutorialsToCome is
        // 0 unless a test wants them, so that no tutorial gets in the way of the taps.
        _game = GameDriver.Start(new() { WithDebugPanel = true, TutorialsToCome = withTutorials ? uint.MaxValue : 0, Services = options => options with { DebugMask = 0x401 } }).WaitForLogin().Seconds(1);
        Debug();
        Game.WaitFor("Cheats");
    }

    private void Debug() => Press(ShortcutKey.Debug);

    private void Press(ShortcutKey key)
    {
        // Press and release fall into the same frame, and three steps then let the panel react.
        Game.Stage.Input.Press(key);
        Game.Stage.Input.Release(key);
        Game.Step(3);
    }

    private void Keys(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Game.Stage.Input.Press(key);
            Game.Step(2);
        }
    }

    /// <summary>
    /// The button's name goes into the description of the wait, so a failure tells which cheat did
    /// not work.
    /// </summary>
    private void Tap(string button, Func<bool> holds) => Game.Tap(button).WaitUntil(holds, $"what {button} promises", 20);

    /// <summary>
    /// The account can be missing between two sessions, so the condition is asked only once the
    /// game is logged in and has one.
    /// </summary>
    private void Relogin(Func<bool> holds) =>
        Game.WaitUntil(() => Game.Core.IsLogedInToGameServer() && GameManager.account is not null && holds(), "a new session").WaitForLogin().Seconds(2);
}
