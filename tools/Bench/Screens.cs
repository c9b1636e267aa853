/*
 * Plays scripted scenes in a real game and prints frame times and allocations for each. Run paints
 * both scripts on one surface, and each script starts its own game, whose services deal only one
 * kind of spin: attacks for the pages, loot for the raid. The scripts are chains: a scene begins
 * on the screen where the one before it ended, so steps cannot be reordered freely. Measure
 * triggers a scene and draws its frames at the pace of a window, while the waits between measures
 * run undrawn and uncounted.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Game;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>Frames of the running game at 1080x1920 while it moves the most, painted by the processor.</summary>
internal static class Screens
{
    /// <summary>Frames drawn before each measure.</summary>
    private const int Before = 30;

    /// <summary>
    /// One sixtieth of a second, about 16.7 ms; a measure of 240 frames thus lasts 4 s if no frame
    /// is late.
    /// </summary>
    private static readonly TimeSpan Frame = TimeSpan.FromSeconds(1 / 60.0);

    public static void Run(string[] args)
    {
        SystemAllocator.ShareHeaps();
        using var memory = SKSurface.Create(new SKImageInfo(1080, 1920, SKColorType.Bgra8888, SKAlphaType.Opaque));
        MeasurePages(memory);
        MeasureRaid(memory);
    }

    /// <summary>Every spin leads to another player.</summary>
    private static GameDriver Start(ESlot spins)
    {
        // The outcome is fixed in the services' settings, so a tap on SpinButton leads to the
        // wanted scene without relying on luck.
        var game = GameDriver.Start(new DriverOptions { Services = options => DealStrikesAndBuildCheaply(options, spins) });

        // As the program does in its window, and while it starts.
        game.Stage.Renderer.Pages.LoadsAhead = true;
        game.Stage.Assets.Pack("builtin")!.DecodePages(game.Stage);
        GameProgram.Rehearse(game.Stage, static () => true);
        return game.WaitForLogin().Seconds(3);
    }

    private static void MeasureRaid(SKSurface memory)
    {
        using var game = Start(ESlot.loot);
        // The second pass repeats the scene in the same game, so its figures can be set against
        // those of the first, when things may still have to load.
        foreach (var name in new[] { "raid", "raid.again" })
        {
            Measure(game, memory, name, 240, () => game.Tap("SpinButton"));
            game.WaitUntil(() => game.Find("Touch")?.GetInParents<RaidInteract>() is { Enabled: true }, "bags").Seconds(1).Tap("Touch").WaitFor("Collect").Seconds(1);
            Measure(game, memory, name + ".home", 240, () => game.Tap("Collect"));
            game.Seconds(3);
            // The popup does not have to appear. When it does, it must be closed before the next
            // pass taps SpinButton.
            if (game.IsShown("TournamentsLeaderboardPopup/CloseButton"))
            {
                game.Tap("TournamentsLeaderboardPopup/CloseButton").WaitForEnd("TournamentsLeaderboardPopup").Seconds(1);
            }
        }
    }

    private static void MeasurePages(SKSurface memory)
    {
        using var game = Start(ESlot.attack);
        var strip = game.Core.mainScreenObject!.GetInChildren<WindowsManager>()!;
        // No frames are drawn beforehand, so the cost of the very first drawing falls into this
        // measure.
        Measure(game, memory, "first.slot", 240, static () => { }, before: 0);
        Measure(game, memory, "rest.slot", 60, static () => { });
        // The four swipes alternate between two tabs, so each has a real way to go, and the last
        // one ends in the village that the upgrade needs.
        Measure(game, memory, "swipe", 12, () => strip.OpenTabByType(WindowsManager.States.Friends, ignorePopupOpened: false));
        Measure(game, memory, "swipe.again", 12, () => strip.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: false));
        Measure(game, memory, "swipe.third", 12, () => strip.OpenTabByType(WindowsManager.States.Friends, ignorePopupOpened: false));
        Measure(game, memory, "swipe.fourth", 12, () => strip.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: false));
        Measure(game, memory, "rest.village", 60, static () => { });
        // The tap buys a building step, whose price the settings below lower to 100.
        Measure(game, memory, "upgrade", 240, () => game.Tap("Building0/Touch"));
        for (var run = 0; run < 2; run++)
        {
            Measure(game, memory, run == 0 ? "popup" : "popup.again", 30, static () => Game.Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SettingsPopup, false));
            // Closing lies outside the measure, and the second run can open the popup only after
            // the first has ended.
            game.Tap("SettingsPopup/CloseButton").WaitForEnd("SettingsPopup").Seconds(1);
        }

        Measure(game, memory, "coins", 45, () => ThrowCoins(game, 40));
        game.Seconds(3);
        Measure(game, memory, "coins.again", 45, () => ThrowCoins(game, 40));
        game.Seconds(3);
        // Returns to the machine, since the next step needs SpinButton.
        Measure(game, memory, "portal", 75, () => strip.SwitchState(WindowsManager.States.Slot, isNeedAnim: true, null));
        // Only attack outcomes are left in the settings, so this one spin leads to another
        // player's village.
        game.Seconds(1).Tap("SpinButton").WaitUntil(() => strip.attakView!.CanAttack, "in another player's village").Seconds(1);
        Measure(game, memory, "attack", 240, () => game.Tap("Crosshair"));
        game.Tap("Next").WaitUntil(() => strip.currentState == WindowsManager.States.Slot, "back at the machine").Seconds(3);
        foreach (var name in new[] { "map", "map.again" })
        {
            Measure(game, memory, name, 60, () => strip.OpenWindow<MapWindow>(autoOpen: false));
            Measure(game, memory, name + ".leave", 90, () => strip.GetWindow<MapWindow>().CloseBtn());
            game.Seconds(2);
        }

        Measure(game, memory, "menu", 30, () => strip.OpenWindow<MenuWindow>(autoOpen: false));
    }

    private static ServiceHostOptions DealStrikesAndBuildCheaply(ServiceHostOptions options, ESlot spins) => options with
    {
        Settings = day =>
        {
            var settings = GameDesign.Create(day);
            // The first step of the first building in the first level.
            settings.levels[0].building_prices[0][0] = 100;
            // An outcome is judged by its first entry alone, so each must have at least one.
            settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != spins);
            return settings.ToJson();
        },
    };

    /// <summary>All at once, from all over the screen to the counter.</summary>
    private static void ThrowCoins(GameDriver game, int count)
    {
        var hud = game.Stage.Root.GetInChildren<HUDManager>()!;
        var coin = game.Stage.Assets.Template("rewards/Coin")!;
        for (var i = 0; i < count; i++)
        {
            var made = coin.Instantiate(hud.Object);
            // Eight columns run from -455 to 455, 130 apart, and rows go down from 0. The minus
            // binds before the division, which cuts towards zero: coin 7 gives 0, coin 9 gives -1
            // and so y = -130. Forty coins fill five rows, down to -520.
            made.AnchoredPosition = new Vector2(i % 8 * 130 - 455, -i / 8 * 130);
            hud.hudAnimations!.SetFlyingCoin(made, new Vector2(1, 0), fromEnergybar: true);
        }
    }

    private static void Measure(GameDriver game, SKSurface memory, string name, int frames, Action begin, int before = Before)
    {
        var view = new SKRectI(0, 0, 1080, 1920);
        var times = new double[frames];

        // What the game did since the last measure was not drawn; a player has looked at the screen before he taps. While
        // nobody plays, the game tidies up its memory.
        game.Stage.Input.Move(game.Stage.ScreenSize / 2);
        for (var i = 0; i < before; i++)
        {
            Draw();
        }

        // Runs before the allocation counter is read, so the trigger's own cost is left out and
        // only the frames it causes are measured.
        begin();
        // Counts this thread only; what background threads allocate does not appear in the figure.
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++)
        {
            times[i] = Draw();
        }

        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        // After sorting, the worst frame is last and the median is at half the length: index 30 of
        // 60. The order in which frames came is lost.
        Array.Sort(times);
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{name}: worst {times[^1]:0.0} ms, median {times[frames / 2]:0.0} ms, {bytes / frames} B a frame"));

        double Draw()
        {
            var start = Stopwatch.GetTimestamp();
            game.Stage.Step();
            game.Stage.Renderer.DrawChanges(memory, view, SKColors.Black);
            // Taken before the pause below, so collecting and sleeping do not count as frame time.
            var taken = Stopwatch.GetElapsedTime(start);

            // The window's pace: what is prepared in the background has the same time as there.
            if (Frame > taken)
            {
                // A frame of 6 ms leaves about 10.7 ms for this. A frame over 16.7 ms gets neither
                // this nor a sleep.
                Leftovers.Collect((Frame - taken).TotalSeconds);
                // Measured anew, because the collecting has used up part of the remainder.
                var rest = Frame - Stopwatch.GetElapsedTime(start);
                if (rest > TimeSpan.Zero)
                {
                    Thread.Sleep(rest);
                }
            }

            return taken.TotalMilliseconds;
        }
    }
}
