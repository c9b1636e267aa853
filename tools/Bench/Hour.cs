/*
 * Plays the game for a number of simulated minutes, draws each step into a surface in memory, and
 * prints every five minutes what memory the process holds. Run sets up the driver and its Stepped
 * callback, and then PlayRich does the playing. Minutes are counted in steps, not by a real clock.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>What memory the program takes while somebody plays for an hour, or for as many minutes as are given, in a window of the usual size.</summary>
internal static class Hour
{
    private const int StepsAMinute = 3600;
    private const int MinutesBetween = 5;

    private static readonly SKRectI View = SKRectI.Create(547, 972);

    public static void Run(string[] args)
    {
        SystemAllocator.ShareHeaps();
        var minutes = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 60;
        var game = GameDriver.Start(new DriverOptions
        {
            ScreenSize = new Vector2(View.Width, View.Height),
            HasConsent = false,
            WithStartPopups = true,
            Services = static options => options with { DebugMask = 0x401 },
        });
        using var memory = SKSurface.Create(new SKImageInfo(View.Width, View.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        game.Stage.Renderer.Pages.LoadsAhead = true;
        var steps = 0;
        game.Stepped = () =>
        {
            game.Stage.Renderer.DrawChanges(memory, View, SKColors.Black);
            // Passes the length of a step in seconds: 60 / 3600, a sixtieth.
            Leftovers.Collect(60.0 / StepsAMinute);
            // True at step 18000, 36000 and so on, printed as 5 and 10 minutes; a game with fewer
            // steps prints nothing.
            if (++steps % (MinutesBetween * StepsAMinute) == 0)
            {
                Print(game, steps / StepsAMinute);
            }
        };
        Newcomer.PlayRich(game, TimeSpan.FromMinutes(minutes));
    }

    private static void Print(GameDriver game, int minutes)
    {
        var pages = game.Stage.Assets.Packs.SelectMany(static pack => pack.Pages).Select(static page => page.Bytes).ToArray();
        using var program = Process.GetCurrentProcess();
        // A megabyte is 1e6 bytes here. Page bytes are summed by kind, indexes 0 to 3 in the order
        // of the printed words. No collection is forced, so that measuring does not change what is
        // measured; the committed size dates from the last collection.
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{minutes} min, place {GameManager.account!.level + 1}: {program.WorkingSet64 / 1e6:0} MB resident (at most {program.PeakWorkingSet64 / 1e6:0}): pages {string.Join(" + ", Enumerable.Range(0, 4).Select(copy => $"{pages.Sum(page => page[copy]) / 1e6:0}"))} whole, half, quarter and cut out; finished pixels {game.Stage.Renderer.CopiedBytes / 1e6:0}; managed {GC.GetTotalMemory(forceFullCollection: false) / 1e6:0} of {GC.GetGCMemoryInfo().TotalCommittedBytes / 1e6:0}"));
    }
}
