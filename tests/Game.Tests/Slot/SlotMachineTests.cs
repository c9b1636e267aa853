/*
 * Plays the slot machine through a SlotPlayer and checks a spin from the press to the standing
 * reels, along with what may cut into it: other pages, popups, lessons, refused bets and an empty
 * balance. A result comes in one of two ways: a tap on SpinButton that the services answer, or a
 * result handed in with Answer, or a refusal with Refuse. Machine.isSpinClicked tells that a spin
 * has been asked for and spinnersAreSpinning that the reels run, and the tests wait on these two.
 * WaitForMachine comes before a new spin where an earlier one may still hold the machine.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>The machine as a player works it, against the real services.</summary>
public sealed class SlotMachineTests
{
    [Fact]
    public void A_spin_starts_on_the_press_and_its_answer_reaches_the_reels_in_the_next_frame()
    {
        using var player = new SlotPlayer();
        var (game, account) = (player.Game, player.Account);
        for (var i = 0; i < 5; i++)
        {
            player.WaitForMachine();
            var before = account.spins;
            // The button stays down until the end of the round, so the spin is shown to start on
            // the press and not on the release.
            game.Press("SpinButton");
            Assert.True(player.Machine.isSpinClicked);

            // Balance and result come together, so the first tells when the second has arrived.
            game.WaitUntil(() => account.spins != before, "answered");
            // If the reels already run in the frame that brought the balance, no step is added;
            // otherwise they get exactly one frame.
            game.Step(player.Machine.spinnersAreSpinning ? 0 : 1);
            Assert.True(player.Machine.spinnersAreSpinning);
            game.Release();
        }
    }

    [Fact]
    public void Reels_run_a_fixed_number_of_frames_and_end_on_their_symbols()
    {
        using var player = new SlotPlayer();
        var machine = player.Machine;
        // The number beside the cells is the run of the third reel in frames: 90 for a mixed line,
        // 125 when the first two are alike, 175 for three attacks. The first two reels take 50 and
        // 70 in each case.
        foreach (var (cells, last) in new[]
        {
            (new[] { ESlot.coin, ESlot.attack, ESlot.shield }, 90),

            // Two alike: the last reel takes its time, whatever it brings.
            ([ESlot.coin_pack, ESlot.coin_pack, ESlot.coin], 125),
            ([ESlot.attack, ESlot.attack, ESlot.attack], 175),
        })
        {
            player.WaitForMachine();
            // The prize is nothing and 0 whatever the cells show, so the run of the reels is
            // measured without a win to pay.
            player.Answer(ESlot.nothing, 0, cells);
            player.Game.WaitUntil(() => machine.spinnersAreSpinning, "the reels run");
            var reels = new[] { machine.leftController!, machine.midController!, machine.rightController! };
            var frames = new int[3];
            // Counts for each reel the frames in which it is not yet ready. The limit of 300 ends
            // the loop if a reel never stops, and the comparison below then fails.
            for (var frame = 0; reels.Any(reel => !reel.ReadyToSpin) && frame < 300; frame++)
            {
                for (var i = 0; i < reels.Length; i++)
                {
                    frames[i] += reels[i].ReadyToSpin ? 0 : 1;
                }

                player.Game.Step();
            }

            // Rounded down to steps of 5, so a run of 50 to 54 frames passes as 50.
            Assert.Equal([50, 70, last], frames.Select(count => count / 5 * 5));
            // A symbol's number is its index in _slots, and a height of 0 is the line on which it
            // counts.
            Assert.All(reels.Zip(cells), pair => Assert.Equal(0, pair.First._slots[(int)pair.Second].LocalPosition.Y));
        }
    }

    [Fact]
    public void Without_an_answer_the_machine_is_free_after_two_seconds_and_still_pays_a_late_one()
    {
        using var player = new SlotPlayer();
        var (game, machine, line) = (player.Game, player.Machine, player.Account.baseEntityCall);
        // Without this line to the server no request goes out and no answer comes. It is kept
        // aside and put back before the late answer is played.
        player.Account.baseEntityCall = null;
        foreach (var isAuto in new[] { false, true })
        {
            player.Session.isAutoSpin = isAuto;
            if (!isAuto)
            {
                game.Tap("SpinButton");
            }

            game.WaitUntil(() => machine.isSpinClicked, "a spin is asked for");
            // A tapped spin blocks other input while it waits; one that the machine started by
            // itself does not.
            Assert.Equal(!isAuto, player.Session.isBlockInteract);
            // 1.9 seconds and then 2.1 close in on the limit of two seconds from both sides.
            game.Seconds(1.9);
            Assert.True(machine.isSpinClicked);
            game.Seconds(0.2);
            Assert.True(player.IsFree);
            Assert.False(player.Session.isAutoSpin);
        }

        player.Account.baseEntityCall = line;
        player.Answer(ESlot.shield, 1, ESlot.shield, ESlot.shield, ESlot.shield);
        game.WaitUntil(() => machine.spinnersAreSpinning, "the late answer shows");
        player.WaitForMachine();
        Assert.Equal("SHIELD", game.Read("News"));
    }

    /// <summary>Before the answer, or while the reels turn.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_led_away_amid_a_spin_is_free_there_and_paid_all_the_same(bool isEarly)
    {
        using var player = SlotPlayer.Dealt(ESlot.coin);
        var (game, pages) = (player.Game, player.Session.windowsManager!);
        // The answer is held back, so the test itself decides whether the player leaves before it
        // or with the reels already running.
        game.HoldAnswers().Tap("SpinButton");
        if (!isEarly)
        {
            game.LetAnswer().WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run");
        }

        pages.OpenTabByType(WindowsManager.States.Collections, ignorePopupOpened: true);
        // Before the answer half a second must be enough to be free, well short of the two seconds
        // the machine would wait by itself. With the reels running, 3 seconds leave them time to
        // end.
        game.Seconds(isEarly ? 0.5 : 3);
        Assert.True(player.Session.turns.MayChoosePage);
        // In the early case the answer comes here, while Collections is open; CheckBalances then
        // shows whether the win was lost on the way.
        game.LetAnswer().Seconds(3).Tap("SLOT");
        player.CheckBalances();
    }

    [Theory]
    [InlineData("MenuButton", "MenuWindow")]
    [InlineData("TournamentsButton", "TournamentsJoinEventPopup")]
    public void A_strike_that_comes_late_begins_below_no_window(string button, string window)
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var game = player.Game;
        // After 2.2 seconds the machine has given up waiting, so the button opens its window at
        // once. The strike arrives after that.
        game.HoldAnswers().Tap("SpinButton").Seconds(2.2).Tap(button).WaitFor(window).LetAnswer().Seconds(5);
        // Five seconds after the answer the page is still Slot, so the strike has not begun
        // beneath the window.
        Assert.Equal(WindowsManager.States.Slot, player.Session.windowsManager!.currentState);
        game.Stage.PressBack();
        game.WaitForEnd(window);
        player.Spin();
        player.CheckBalances();
    }

    [Fact]
    public void An_answer_that_comes_while_the_reels_run_is_shown_after_the_first()
    {
        using var player = new SlotPlayer();
        var (game, shields) = (player.Game, player.Session.hudManager!.shields!);
        shields.SetShields(0, 0);
        shields.SetValues(0, 1);
        player.Answer(ESlot.shield, 1, ESlot.shield, ESlot.shield, ESlot.shield);
        game.Step(20);
        // The first reel runs for about 50 frames, so after 20 this answer meets a spin in full
        // run. It must neither replace the first result nor be dropped: News reads SHIELD, then 7.
        player.Answer(ESlot.coin, 7, ESlot.coin, ESlot.attack, ESlot.coin);
        game.WaitUntil(() => game.Read("News") == "SHIELD", "the first is paid").WaitUntil(() => game.Read("News") == "7", "then the second");
        player.WaitForMachine();
    }

    [Fact]
    public void Holding_the_button_spins_on_and_on_until_the_next_press()
    {
        using var player = SlotPlayer.Dealt(ESlot.coin);

        // He ran out of spins before the lesson about it, and will not have it any more.
        player.Rewrite(state => state["Tutorial"]!["Mask"] = (uint)state["Tutorial"]!["Mask"]! & ~(uint)fue_complete_masks.AUTOSPIN);
        var (game, account) = (player.Game, player.Account);
        game.Press("SpinButton");
        // 0.9 seconds and then 1.1 close in on the one second after which a held button turns into
        // auto spin.
        game.Seconds(0.9);
        Assert.False(player.Session.isAutoSpin);
        game.Seconds(0.2);
        Assert.True(player.Session.isAutoSpin);
        game.Release();
        Assert.Equal("STOP", game.Read("SpinLabel"));

        // Counted from here, three more results with no finger on the button show that the machine
        // goes on by itself.
        var sent = game.Core.localStorage!.spinSlotResults.Count;
        game.WaitUntil(() => game.Core.localStorage.spinSlotResults.Count >= sent + 3, "three more spins");
        game.Tap("SpinButton");
        Assert.False(player.Session.isAutoSpin);
        Assert.Equal("SPIN", game.Read("SpinLabel"));
        player.WaitForMachine();
        var left = account.spins;
        // The spin that was running is over by now, so an unchanged balance after three seconds
        // means that no other followed.
        game.Seconds(3);
        Assert.Equal(left, account.spins);
    }

    /// <summary>Also while an offer lies over the machine, and whatever else the spin has brought.</summary>
    [Fact]
    public void With_its_last_spin_the_machine_stops_and_the_tabs_open()
    {
        using var player = SlotPlayer.Dealt(ESlot.coin);
        var (game, menu) = (player.Game, player.Session.windowsManager!.bottomMenu!);
        SpinByItself();
        Assert.Equal("SHOP COLLECTIONS ISLAND FRIENDS", Shut());

        // A hint that points at a tab opens it, and shuts it again.
        menu.islandButtonMustBeActive = true;
        Assert.Equal("SHOP COLLECTIONS FRIENDS", Shut());
        menu.islandButtonMustBeActive = false;
        Assert.Equal("SHOP COLLECTIONS ISLAND FRIENDS", Shut());

        AssertStops();
        // The offer takes the place of OutOfCoinsPopup, so three seconds after closing it the
        // other must not have followed.
        game.WaitFor("SpecialOfferSpinsPopup", 1).Seconds(1).Tap("SpecialOfferSpinsPopup/CloseButton").Seconds(3);
        Assert.False(game.IsShown("OutOfCoinsPopup"));

        // That offer is made once; the next time the machine says itself what it lacks.
        SpinByItself();
        AssertStops();
        game.WaitFor("OutOfCoinsPopup", 2).Seconds(1).Tap("OutOfCoinsPopup/CloseButton").Seconds(1);

        // Who presses before that has had his answer.
        SpinByItself();
        AssertStops();
        // The tap brings the popup itself. Once it is closed, the machine must not open it a
        // second time on its own account.
        game.Tap("SpinButton").WaitFor("OutOfCoinsPopup", 2).Seconds(1).Tap("OutOfCoinsPopup/CloseButton").Seconds(3);
        Assert.False(game.IsShown("OutOfCoinsPopup"));

        // Two spins are just enough: the press uses the first, and holding on for 1.2 seconds
        // turns on the auto spin that uses the last.
        void SpinByItself() => player.WithSpins(2).Game.Press("SpinButton").Seconds(1.2).Release();

        void AssertStops()
        {
            // The balance falls to 0 with the answer, while the reels have yet to run, so the end
            // of the spin must be waited for as well.
            game.WaitUntil(() => player.Account.spins == 0 && !player.Machine.isSpinClicked, "the last spin over");
            Assert.Equal(("", "SPIN", false), (Shut(), game.Read("SpinLabel"), player.Session.isAutoSpin));
        }

        // A tab counts as shut when its picture is tinted with anything but plain white; an empty
        // text therefore means that they are open.
        string Shut() => string.Join(' ', menu._bottomMenuButtonsList.Where(tab => tab._buttonImage.Color != SkiaSharp.SKColors.White).Select(tab => tab.type));
    }

    [Fact]
    public void What_is_pressed_while_the_reels_run_opens_when_they_stand_unless_another_press_follows()
    {
        using var player = SlotPlayer.Dealt(ESlot.coin).WithSpins(50);
        var (game, pages) = (player.Game, player.Session.windowsManager!);
        foreach (var (button, screen) in new[] { ("MenuButton", "MenuWindow"), ("HUD/Stars", "CrownsInfoPopup") })
        {
            // 0.3 seconds after the tap the spin is still going on, so the button may not open its
            // screen yet; the press is kept and must take effect within four seconds.
            game.Tap("SpinButton").Seconds(0.3).Tap(button);
            Assert.False(game.IsShown(screen));
            game.WaitFor(screen, 4).Seconds(1).Stage.PressBack();
            game.WaitForEnd(screen).Seconds(0.5);
        }

        game.Tap("SpinButton").Seconds(0.3).Tap("ISLAND");
        Assert.Equal(WindowsManager.States.Slot, pages.currentState);
        game.WaitUntil(() => pages.currentState == WindowsManager.States.Village, "in the village", 4).Seconds(1);
        // Away from the machine no spin holds a press back, and of two taps in a row the later
        // decides.
        game.Tap("SHOP").Tap("FRIENDS").Seconds(1);
        Assert.Equal(WindowsManager.States.Friends, pages.currentState);

        // The second tap on SpinButton comes after ISLAND and takes its place, so four seconds
        // later the page is still the machine.
        game.Tap("SLOT").Seconds(1).Tap("SpinButton").Seconds(0.3).Tap("ISLAND").Tap("SpinButton").Seconds(4);
        Assert.Equal(WindowsManager.States.Slot, pages.currentState);
    }

    [Fact]
    public void A_lesson_that_begins_with_the_end_of_a_spin_is_not_covered_by_what_was_pressed_before()
    {
        // Leaves the lesson on collection cards still to come, so that it can begin during the
        // test.
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.COLLECTION_CARDS });
        var (game, account) = (player.Game, player.Account);
        account.reqAddFUEStatue();
        // The statue must have arrived before the spin, so that the lesson is due when the reels
        // stand.
        game.WaitUntil(() => account.collections[0].OwnedStatues > 0, "a statue").Seconds(1);
        player.Answer(ESlot.nothing, 0, ESlot.coin, ESlot.attack, ESlot.shield);
        // Pressed during a run, HUD/Stars would normally open CrownsInfoPopup as soon as the reels
        // stand. The lesson starts at that same moment and must win.
        game.WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run").Step(20).Tap("HUD/Stars");
        game.WaitUntil(() => FUEManager.Instance.IsPlaying(), "the lesson", 5).Seconds(1);
        Assert.False(game.IsShown("CrownsInfoPopup"));
    }

    [Fact]
    public void A_page_opened_while_the_reels_run_shows_whole_symbols_and_can_be_played()
    {
        using var player = new SlotPlayer();
        player.Answer(ESlot.nothing, 0, ESlot.coin, ESlot.attack, ESlot.shield);
        // Ten frames in, no reel has come to its end. OpenWindow must therefore break off the run:
        // the machine is free at once and each reel has a cell exactly on the line.
        player.Game.WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run").Step(10);
        player.Window.OpenWindow();
        Assert.True(player.IsFree);
        Assert.All(player.Machine.Reels, reel => Assert.Contains(reel._slots, cell => cell.LocalPosition.Y == 0));
    }

    /// <summary>A race brings reels of its own, often while the player looks at what he has won.</summary>
    [Fact]
    public void New_reels_show_what_stood_on_the_line()
    {
        using var player = new SlotPlayer();
        player.Answer(ESlot.nothing, 0, ESlot.coin, ESlot.attack, ESlot.shield);
        player.Game.WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run");
        player.WaitForMachine();
        // The first change brings in the reels of the event, the second the regular ones again,
        // and the line must survive both.
        foreach (var change in new Action[] { player.Machine.SetRailsToEvent, player.Machine.SetRailsToRegular })
        {
            change();
            player.Game.Step();
            // The answer named the cells from left to right, but Machine.Reels begins with the
            // middle reel, hence attack before coin. FindIndex gives the cell within 1 of the
            // line, or -1 if none is there, which fails the comparison.
            Assert.Equal([ESlot.attack, ESlot.coin, ESlot.shield], player.Machine.Reels.Select(reel => (ESlot)reel._slots.FindIndex(cell => Math.Abs(cell.LocalPosition.Y) < 1)));
        }
    }

    [Fact]
    public void A_bet_that_is_no_longer_offered_ends_the_auto_spin_and_is_given_up()
    {
        using var player = new SlotPlayer().WithSpins(50);
        var (game, account) = (player.Game, player.Account);
        account.comboButton = 7;
        // Auto spin is kept in two places, the session and the button. Both are set here because
        // no held press does it.
        player.Session.isAutoSpin = true;
        player.Window.spinButton!.SetAutospin(true);
        player.Refuse();
        game.WaitUntil(() => !player.Session.isAutoSpin, "the machine stops spinning");
        // With 50 spins at hand the refusal is told as the end of the bets; where spins are short,
        // OutOfCoinsPopup comes instead.
        Assert.Equal(("MEGA BETS ARE OVER", "X1"), (game.Read("News"), game.Read("BetText")));
        Assert.Equal(1, account.comboButton);
        player.WaitForMachine();
    }

    [Fact]
    public void The_first_time_a_higher_bet_is_in_reach_it_is_announced()
    {
        using var player = new SlotPlayer();
        player.Game.Seconds(2);
        // Read after two seconds, so that whatever the start itself has announced is already
        // counted in.
        var known = player.Game.Core.localStorage!.user!.lastComboTooltip;
        // The level is put in place first and set_level called after it, so what the call sets
        // going already finds 4.
        player.Account.addDefinedProperty("level", (ushort)4);
        player.Account.set_level((ushort)0);
        player.WithSpins(5000);
        var highest = GameManager.gameSettings!.GetXBetList(player.Account.level + 1)![^1].bets_multiplier;
        // Without a higher bet than the known one the wait below would be satisfied at once and
        // prove nothing.
        Assert.True(highest > known);
        player.Game.WaitUntil(() => player.Game.Core.localStorage!.user!.lastComboTooltip == highest, "the new bet is announced", 30);
    }

    [Fact]
    public void A_bet_is_chosen_in_turn_charged_and_given_up_when_it_is_too_high()
    {
        using var player = new SlotPlayer().WithSpins(50);
        var (game, account) = (player.Game, player.Account);
        // With 50 spins the button goes from 1 to 2 and back to 1. The third tap leaves the bet at
        // 2, which is too high for the single spin set after it.
        game.Seconds(1).Tap("Bet");
        Assert.Equal((2, "X2"), (account.comboButton, game.Read("BetText")));
        game.Tap("Bet");
        Assert.Equal(1, account.comboButton);
        game.Tap("Bet");
        player.WithSpins(1);
        player.Refuse();

        // Refused: the player is told, the reels stand still, and the bet steps back to what is left.
        game.WaitFor("OutOfCoinsPopup").Seconds(1).Tap("OutOfCoinsPopup/CloseButton");
        game.WaitUntil(() => account.comboButton == 1, "the bet is back at one");
        // A refused spin costs nothing: the one that was there is still there.
        Assert.Equal(1u, account.spins);
        player.WaitForMachine();
        player.WithSpins(0);
        game.Tap("SpinButton");
        Assert.False(player.Machine.isSpinClicked);
    }

    [Fact]
    public void The_counter_shows_won_spins_only_when_they_have_landed()
    {
        using var player = new SlotPlayer().WithSpins(20);
        var game = player.Game;
        player.Answer(ESlot.spin, 5, ESlot.spin, ESlot.spin, ESlot.spin);
        game.WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run").Step(2);
        // The balance of 20 is taken to hold the win already, so the counter keeps the 5 back and
        // reads 20 - 5 = 15 until they have landed.
        Assert.Equal("15/50", game.Read("Counter/Count"));
        player.WaitForMachine();
        game.Seconds(1);
        Assert.Equal("20/50", game.Read("Counter/Count"));

        // The next refill brings no more than there is room for.
        foreach (var (spins, more) in new[] { (48, "2 spins in "), (49, "1 spin in ") })
        {
            player.WithSpins(spins);
            game.Step(2);
            Assert.StartsWith(more, game.Read("Refill"), StringComparison.Ordinal);
        }

        player.WithSpins(57);
        game.Step(2);
        // The counter stops at 50, and what lies above it, 57 - 50 = 7, moves to the refill text.
        Assert.Equal(("50/50", "+7"), (game.Read("Counter/Count"), game.Read("Refill")));

        // Found by a helper: first without them, then with them, and never more than the counter holds.
        player.Window.uiSpinsController.DecreaseSpinsCount(10);
        // The 10 come off the whole balance and not off the 50 on display: 57 - 10 = 47. Giving
        // them back restores the surplus too.
        Assert.Equal("47/50", game.Read("Counter/Count"));
        player.Window.uiSpinsController.IncreaseSpinsCount();
        Assert.Equal(("50/50", "+7"), (game.Read("Counter/Count"), game.Read("Refill")));
    }

    [Fact]
    public void A_win_is_celebrated_by_its_worth_and_gives_way_to_the_next_spin()
    {
        using var player = new SlotPlayer();
        // The worth of a win is measured by coins_big of the player's level: a tenth of it passes
        // quietly, three times as much is a BIG WIN!
        var (game, best) = (player.Game, GameManager.gameSettings!.levels[player.Account.level].coins_big);
        Win(ESlot.coin_pack, best / 10);
        Assert.False(game.IsShown("CoinsBig"));
        Win(ESlot.coin, best * 3);
        Assert.Equal("BIG WIN!", game.Read("CoinsBig/Title"));
        game.Tap("SpinButton").Seconds(0.5);
        Assert.False(game.IsShown("CoinsBig"));

        void Win(ESlot symbol, int coins)
        {
            player.WaitForMachine();
            player.Answer(symbol, coins, symbol, symbol, symbol);
            // Ten frames after the reels stand, the celebration has had time to appear, so its
            // absence after the small win means something.
            game.WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run")
                .WaitUntil(() => !player.Machine.spinnersAreSpinning, "they stand").Step(10);
        }
    }

    /// <summary>The machine keeps still while it shows shields or spins; a press then lets the show pass, and counts.</summary>
    [Fact]
    public void A_press_while_a_win_is_shown_spins_as_soon_as_the_machine_is_free()
    {
        using var player = new SlotPlayer();
        var (game, machine) = (player.Game, player.Machine);
        foreach (var kind in new[] { ESlot.shield, ESlot.spin, ESlot.coin_pack })
        {
            Win(kind);
            game.Tap("SpinButton");
            Assert.False(machine.isSpinClicked);
            // The tap is kept and not acted on at once: isSpinClicked is still false right after
            // it and must turn true within half a second.
            game.WaitUntil(() => machine.isSpinClicked, $"the spin after {kind}", 0.5);
            player.WaitForMachine();
        }

        // A finger may be a moment early, but the second half of a double tap means nothing.
        foreach (var (frames, counts) in new[] { (80, true), (10, false) })
        {
            player.WaitForMachine();
            player.Answer(ESlot.nothing, 0, ESlot.coin, ESlot.attack, ESlot.shield);
            // The last reel of a mixed line runs for about 90 frames. A tap at 80 is near enough
            // to the end to count as the next spin, one at 10 is dropped.
            game.WaitUntil(() => machine.spinnersAreSpinning, "the reels run").Step(frames).Tap("SpinButton").WaitUntil(() => !machine.spinnersAreSpinning, "they stand").Step(2);
            Assert.Equal(counts, machine.isSpinClicked);
        }

        // Something else has come between: nobody waits for that spin any more.
        var spins = player.Account.spins;
        Win(ESlot.shield);
        game.Tap("SpinButton");
        // Opens a popup while the tap still waits for its spin. Two seconds after the closing the
        // balance must be the same, so the waiting tap was given up.
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SettingsPopup, false);
        game.WaitFor("SettingsPopup").Seconds(0.5).Tap("SettingsPopup/CloseButton").Seconds(2);
        Assert.Equal(spins, player.Account.spins);

        // Returns as soon as the reels stand, so that the next tap falls into the showing of the
        // win.
        void Win(ESlot kind)
        {
            player.WaitForMachine();
            player.Answer(kind, 1, kind, kind, kind);
            game.WaitUntil(() => machine.spinnersAreSpinning, "the reels run").WaitUntil(() => !machine.spinnersAreSpinning, "they stand");
        }
    }

    /// <summary>
    /// Hours are left out when there are none and never roll over into days: 3,725 is 1 * 3,600 + 2
    /// * 60 + 5, and 360,000 stays 100 hours.
    /// </summary>
    [Theory]
    [InlineData(125, "02:05")]
    [InlineData(3725, "01:02:05")]
    [InlineData(360_000, "100:00:00")]
    public void Refill_times_leave_out_missing_hours(int seconds, string text) =>
        Assert.Equal(text, UISpinsController.Convert_Seconds_To_HoursMinutesSeconds(seconds));
}
