/*
 * Lets one bot after another play a game and turns what they met into the exit code. Run splits
 * the arguments into numbers and a folder, Play drives a single game to its end with a BotPlayer,
 * and that player reports through Tell while it runs. Play returns standstills plus wrong screens,
 * Run adds them up, and a sum above 0 ends the process with code 1.
 */
using System.Diagnostics;
using System.Globalization;
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>Lets the game play itself and tells where it stands still: hours for each player, then the players' numbers, and a folder for pictures.</summary>
internal static class Bot
{
    public static void Run(string[] args)
    {
        var numbers = args.Where(arg => double.TryParse(arg, CultureInfo.InvariantCulture, out _)).Select(arg => double.Parse(arg, CultureInfo.InvariantCulture)).ToArray();
        var folder = args.FirstOrDefault(arg => !double.TryParse(arg, CultureInfo.InvariantCulture, out _));
        if (folder is not null)
        {
            Directory.CreateDirectory(folder);
        }

        Log.ToConsole = false;
        // The first number is the hours and the rest are seeds: "2 7 8" plays seeds 7 and 8 for
        // two hours each, while a lone number keeps seeds 1, 2 and 3.
        var hours = numbers.FirstOrDefault(4);
        var faults = 0;
        foreach (var seed in numbers.Length > 1 ? numbers[1..].Select(number => (int)number) : [1, 2, 3])
        {
            faults += Play(seed, TimeSpan.FromHours(hours), folder);
        }

        Environment.ExitCode = faults > 0 ? 1 : 0;
    }

    /// <summary>Every other player begins with the tutorials and lives on what the game gives.</summary>
    private static int Play(int seed, TimeSpan time, string? folder)
    {
        var start = Stopwatch.GetTimestamp();
        var isRich = seed % 2 == 0;
        using var game = GameDriver.Start(new DriverOptions
        {
            WithStartPopups = true,
            TutorialsToCome = isRich ? 0 : uint.MaxValue,
            Services = options => options with { Seed = seed, DebugMask = 0x401 },
        });
        var player = new BotPlayer(game, seed, isRich, Tell).Play(time);
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"player {seed}: {player.Played.TotalHours:0.0} h in {Stopwatch.GetElapsedTime(start).TotalMinutes:0.0} min, place {Velmora.Game.GameManager.account?.level + 1}, {player.Standstills} standstills, {player.Faults} times a wrong screen"));
        return player.Standstills + player.Faults;

        void Tell(string what)
        {
            Console.WriteLine($"player {seed}, {what}");
            if (folder is not null)
            {
                // Only the words before the first comma go into the file name; details after it
                // are just printed.
                game.SavePicture(Path.Combine(folder, $"{seed} {what.Split(',')[0]}.png"));
            }
        }
    }
}
