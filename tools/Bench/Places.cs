/*
 * Measures whether memory grows as the village view loads one location after another. Run starts a
 * game, opens the village and prints a baseline, then makes several rounds through all worlds,
 * returning to the first location after each so that the figures compare like with like. Go loads,
 * waits, draws and times one place; Print settles the game, collects garbage and writes memory and
 * travel times.
 */
using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Velmora.Game;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>Visits every location of every world in one session, and says what memory is left at home each time round.</summary>
internal static class Places
{
    private const int Rounds = 3;

    public static void Run(string[] args)
    {
        using var game = GameDriver.Start();
        game.WaitForLogin().Seconds(3);
        var strip = game.Core.mainScreenObject!.GetInChildren<WindowsManager>()!;
        strip.SwitchState(WindowsManager.States.Village, isNeedAnim: true, null);
        game.Seconds(4);
        using var memory = SKSurface.Create(new SKImageInfo(1080, 1920, SKColorType.Bgra8888, SKAlphaType.Opaque));
        Print("at home", []);
        for (var round = 1; round <= Rounds; round++)
        {
            List<double> times = [];
            foreach (var (world, locations) in GameManager.gameSettings!.worlds.Select((world, id) => (id, world.location.Count)))
            {
                for (var location = 0; location < locations; location++)
                {
                    times.Add(Go(world, location));
                }
            }

            // The way home is not added to the times, so they hold just the places of the round.
            Go(0, 0);
            Print($"home again after {times.Count} places", times);
        }

        double Go(int world, int location)
        {
            var start = Stopwatch.GetTimestamp();
            strip.villageView!.LoadLocation(world, location);
            // Loading is finished only when the controller reports the wanted pair; the steps and
            // the drawing after it count as travel too.
            game.WaitUntil(() => strip.villageView!.locationController is { } there && (there.worldID, there.locID) == (world, location), "there");
            game.Step(2);
            game.Stage.Renderer.Draw(memory.Canvas);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        void Print(string where, List<double> times)
        {
            game.Seconds(2);
            GC.Collect();
            GC.WaitForPendingFinalizers();
            // The second collection frees objects whose finalizers have only just run.
            GC.Collect();
            using var program = Process.GetCurrentProcess();
            // The list is empty for the baseline, where Max would throw. With 5 times the median
            // is the third, with 4 also the third.
            var travel = times.Count == 0 ? "" : $"; travel: worst {times.Max():0} ms, median {times.Order().ElementAt(times.Count / 2):0} ms";
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{where}: {program.WorkingSet64 / 1e6:0} MB resident, {GC.GetTotalMemory(false) / 1e6:0} MB managed{travel}"));
        }
    }
}
