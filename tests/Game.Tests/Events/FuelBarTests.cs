/*
 * Plays a simulated player through the fuel bar, from the choice of the bar to its rewards, and
 * checks the number formats of the event texts. Tests that spin start with Fuelled, which rewrites
 * the settings so that the reels deal one known kind of symbol. Three symbols of the target kind
 * bring five points, so two spins fill a section of ten. Reward builds a raw reward that reaches
 * the account without any symbols. The waits between steps matter, because points are counted only
 * after the symbols have flown.
 */
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Game.Tests;

public class FuelBarTests
{
    private const int Section = 10;

    /// <summary>Which bar shows decides what each spin tells the server.</summary>
    [Fact]
    public void Level_event_and_server_choose_the_bar()
    {
        using var player = new SlotPlayer();
        var settings = GameManager.gameSettings!;
        var bar = player.Window.fuelBar!;
        settings.events.RemoveAll(entry => entry.type == GameEventType.FuelBar);
        var now = (long)player.Account.getServerTime();
        var running = new GameEvent { id = 77, type = GameEventType.FuelBar, event_key = "fuel_2", start_time = now, end_time = now + 1000 };
        // A row holds the two opening levels, the bar that the server names as current, whether
        // the event runs, and the expected result. With an event level of 2 the regular bar stays,
        // although 77 is current and running. With both levels at 1, current 77 gives the event's
        // bar while the event runs and NAN when it does not.
        foreach (var (regularLevel, eventLevel, current, isRunning, state, id, target) in new (int, int, short, bool, FuelBarStates, int, int?)[]
        {
            (2, 5, 0, false, FuelBarStates.NAN, -1, null),
            (1, 5, 0, false, FuelBarStates.Regular, 0, 1),
            (1, 2, 77, true, FuelBarStates.Regular, 0, 1),
            (1, 1, 0, true, FuelBarStates.LastRegSection, 0, 1),
            (1, 1, 77, false, FuelBarStates.NAN, -1, null),
            (1, 1, 77, true, FuelBarStates.Event, 77, 3),
        })
        {
            (settings.level_main_fuel_bar, settings.level_event_main_fuel_bar) = (regularLevel, eventLevel);
            // The rows share one event object, so it is taken out first; otherwise a row after a
            // running one would find it still there.
            settings.events.Remove(running);
            if (isRunning)
            {
                settings.events.Add(running);
            }

            player.Account.setMFB(current, 0, 0, 0);
            // Without a bar the machine reports -1. A regular bar reports 0, though its own id is
            // 1, and the event's bar reports the event's id 77, not the bar's id 3.
            Assert.Equal((state, id, target), (bar.currState, player.Machine.GetFuelBarID(), bar.currBar?.id));
        }
    }

    [Fact]
    public void A_full_section_pays_once_shows_the_next_and_frees_the_machine()
    {
        using var player = Fuelled(ESlot.coin_pack, ESlot.coin_pack);
        player.WithSpins(30);
        var game = player.Game;
        game.Tap("SpinButton").WaitFor("FuelTarget");
        Assert.Equal($"0/{Section}", game.Read("FuelBar/Progress"));
        Assert.False(player.Machine.ReadyToSpin());
        player.WaitForMachine();
        Assert.Equal($"5/{Section}", game.Read("FuelBar/Progress"));

        game.Tap("SpinButton").WaitFor("SlotFuelBarRewardPopup/Tap");
        // Two spins leave 28 of 30, and the ten of the full section are in the account at once.
        // The counter still shows 28, because the popup has not been tapped yet.
        Assert.Equal((28u + 10u, "28/50"), (player.Account.spins, game.Read("Counter/Count")));
        game.Tap("SlotFuelBarRewardPopup");
        player.WaitForMachine();
        Assert.Equal($"0/{Section}", game.Read("FuelBar/Progress"));
        player.CheckBalances();
    }

    /// <summary>A new login tells all about the bar anew, at any time.</summary>
    [Fact]
    public void News_of_the_bar_while_it_rises_do_not_stop_the_machine()
    {
        using var player = Fuelled(ESlot.coin_pack, ESlot.coin_pack);
        player.WithSpins(30).Game.Tap("SpinButton").WaitFor("FuelTarget");
        // The messages come three steps apart and so meet the bar in many phases of its rise; if
        // one started the rise anew, the machine would stay locked.
        for (var i = 0; i < 200; i++)
        {
            Messages.Send(MsgName.FUELBAR_UPDATE);
            player.Game.Step(3);
        }

        player.WaitForMachine();
        Assert.Equal($"5/{Section}", player.Game.Read("FuelBar/Progress"));
    }

    /// <summary>Their symbols fly when the player is back from the strike.</summary>
    [Theory]
    [InlineData(ESlot.attack)]
    [InlineData(ESlot.loot)]
    public void Strikes_fill_the_bar_too(ESlot strike)
    {
        using var player = Fuelled(strike, strike);
        player.WithSpins(40);
        player.Spin();
        Assert.Equal($"5/{Section}", player.Game.Read("FuelBar/Progress"));
        player.Spin();
        Assert.Equal($"0/{Section}", player.Game.Read("FuelBar/Progress"));
        // 40 less the two spins used, plus the ten that the full section pays.
        Assert.Equal(48u, player.Account.spins);
    }

    /// <summary>No symbols fly for them: the spin has landed others, or there was none.</summary>
    [Fact]
    public void Rewards_that_no_symbols_bring_are_handed_over_one_after_the_other()
    {
        // The reels deal coin while attack is the target, so spins bring no points here and the
        // rewards come from drawReward alone.
        using var player = Fuelled(ESlot.coin, ESlot.attack);
        player.WithSpins(30);
        var game = player.Game;
        foreach (var isSpinning in new[] { true, false })
        {
            if (isSpinning)
            {
                game.Tap("SpinButton");
            }

            GameManager.account!.drawReward(Reward(section: 0, spins: 3), 1);
            GameManager.account!.drawReward(Reward(section: 1, spins: 4), 1);
            foreach (var amount in new[] { "+3", "+4" })
            {
                // The amount tells the two popups apart; waiting for the popup alone could find
                // the first one again while it closes.
                game.WaitUntil(() => game.IsShown("SlotFuelBarRewardPopup/Tap") && game.Read("SpinsAmount") == amount, amount);
                game.Tap("SlotFuelBarRewardPopup");
            }

            game.WaitForEnd("SlotFuelBarRewardPopup");
            player.Spin();
        }
    }

    [Fact]
    public void An_event_brings_its_bar_and_takes_it_along_when_it_ends()
    {
        const int Length = 30;
        var end = 0L;
        using var player = Fuelled(ESlot.coin, ESlot.coin_pack, (settings, now) =>
        {
            // The first call fixes the end, so that building the settings again later does not
            // push it further off with the clock.
            end = end == 0 ? now + Length : end;
            settings.level_event_main_fuel_bar = 1;
            settings.events.Add(new GameEvent { id = 9, type = GameEventType.FuelBar, event_key = "fuel_1", start_time = end - Length, end_time = end });
        });
        var game = player.Game;
        game.WaitUntil(() => player.Account.mfb_cur == 9, "on the event's bar");
        player.WithSpins(30).Spin();
        Assert.True(game.IsShown("FuelBarEventButton"));
        game.Tap("FuelBarEventButton").WaitFor("FuelbarEventPopup").Seconds(1);
        Assert.Equal("5", game.Read("FuelbarEventPopup/A3"));

        // At the end popup and button go, and the regular bar is back.
        game.WaitForEnd("FuelbarEventPopup", Length).WaitForEnd("FuelBarEventButton");
        game.WaitUntil(() => player.Account.mfb_cur == 0 && game.IsShown("FuelBar/Bar"), "the regular bar");
        // With the event level at 1 and no event bar current, the regular bar is in LastRegSection
        // and not in Regular, as in the fourth row of the first test's table.
        Assert.Equal(FuelBarStates.LastRegSection, player.Window.fuelBar!.currState);
        player.Spin();
    }

    [Fact]
    public void A_full_event_bar_takes_its_button_along()
    {
        using var player = Fuelled(ESlot.shield, ESlot.shield, (settings, now) =>
        {
            settings.level_event_main_fuel_bar = 1;
            var sections = settings.main_fuel_bars.Find(bar => bar.event_key == "fuel_1")!.sections;
            // With one section left, ten points finish the entire bar after two spins, while the
            // event itself still has a day to run.
            sections.RemoveRange(1, sections.Count - 1);
            settings.events.Add(new GameEvent { id = 9, type = GameEventType.FuelBar, event_key = "fuel_1", start_time = now - 100, end_time = now + 86_400 });
        });
        var game = player.Game;
        game.WaitUntil(() => player.Account.mfb_cur == 9, "on the event's bar");
        player.WithSpins(30).Spin();
        Assert.True(game.IsShown("FuelBarEventButton"));
        player.Spin();
        Assert.Equal(0, player.Account.mfb_cur);
        Assert.False(game.IsShown("FuelBarEventButton"));
        Assert.True(game.IsShown("FuelBar/Bar"));
    }

    /// <summary>
    /// No digit is rounded away: 999,999 does not become 1M. Trailing zeros are dropped, as in
    /// 2.25M.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1234, "1.234K")]
    [InlineData(999_999, "999.999K")]
    [InlineData(2_250_000, "2.25M")]
    public void Amounts_keep_their_digits(ulong amount, string text) => Assert.Equal(text, EventTexts.Amount(amount));

    /// <summary>
    /// 90,061 seconds are one day, one hour, one minute and one second: TimeLeft lets the hours run
    /// on to 25, TimeLeftInDays splits off the day. Below an hour both leave the hours out.
    /// </summary>
    [Theory]
    [InlineData(59, "00:59", "00:59")]
    [InlineData(3725, "01:02:05", "01:02:05")]
    [InlineData(90_061, "25:01:01", "01:01:01:01")]
    public void Countdowns_know_two_forms(int seconds, string text, string inDays) =>
        Assert.Equal((text, inDays), (EventTexts.TimeLeft(seconds), EventTexts.TimeLeftInDays(seconds)));

    /// <summary>A player of the first level with a bar, whose reels deal three of a kind.</summary>
    private static SlotPlayer Fuelled(ESlot dealt, ESlot target, Action<SettingsDocument, long>? change = null) => new(options => options with
    {
        Settings = day =>
        {
            var settings = GameDesign.Create(day);
            // With no events and the event level at 1000, only the regular bar is in play, unless
            // change adds an event and lowers that level.
            settings.events.Clear();
            (settings.level_main_fuel_bar, settings.level_event_main_fuel_bar) = (1, 1000);
            foreach (var bar in settings.main_fuel_bars)
            {
                bar.target = target;
                bar.sections.ForEach(section => section.amount = Section);
            }

            // This step and the next read testData[0], so they must come before the removal of
            // mixed rows: an outcome left without rows would make that index throw.
            settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != dealt && outcome.testData[0].kind != ESlot.coin_pack);
            settings.slots_balances_array.ForEach(outcome => outcome.chance = outcome.testData[0].kind == dealt ? 1 : 0);
            settings.slots_balances_array.ForEach(outcome => outcome.testData.RemoveAll(row => row.data.Distinct().Count() > 1));
            // Runs last, so that a test can override what is set above.
            change?.Invoke(settings, options.Clock.GetUtcNow().ToUnixTimeSeconds());
            return settings.ToJson();
        },
    });

    private static Dictionary<string, object?> Reward(short section, long spins) => new()
    {
        ["type"] = (short)SettingRewardType.fuel_bar,
        ["sub_type"] = (sbyte)ERewardSubType.None,
        ["elements"] = new List<object?>
        {
            new Dictionary<string, object?> { ["type"] = (sbyte)ERewardElementType.spins, ["id1"] = (short)0, ["id2"] = section, ["amount"] = spins },
        },
    };
}
