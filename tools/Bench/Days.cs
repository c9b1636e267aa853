/*
 * Runs the players side by side, each through Play with a temporary folder, a clock and services
 * of his own, and prints one report on all of them. Run waits until everybody is done, averages
 * their Income by the groups in Features, and adds islands, places, quests, letters and friends.
 * After that it runs Pair.Feed and prints its answer. Faults come last: those the players noted,
 * lines from their services' logs, and features that somebody never got anything from.
 */
using System.Diagnostics;
using System.Globalization;
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>
/// Plays some daily players for 60 days, each with services of his own over the wire, and prints what every feature brought
/// them and what went wrong.
/// </summary>
internal static class Days
{
    private const int Players = 4;

    /// <summary>
    /// The order is that of the printed table. Each entry is also a demand: one player without a
    /// claim of any of its types is enough for a fault at the end of Run.
    /// </summary>
    private static readonly (string Name, SettingRewardType[] Types)[] Features =
    [
        ("fuel bar", [SettingRewardType.fuel_bar, SettingRewardType.fuel_bar_end]),
        ("tournament", [SettingRewardType.Tournament_progress, SettingRewardType.tournament_place]),
        ("daily quests", [SettingRewardType.quest_item_reward, SettingRewardType.daily_quest_reward]),
        ("daily bonus", [SettingRewardType.daily_bonus]),
        ("calendar", [SettingRewardType.weeks_reward_calendar, SettingRewardType.reward_calendar]),
        ("island bonus", [SettingRewardType.reward_type_event_island]),
        ("adverts", [SettingRewardType.video_ads]),
        ("missing resources", [SettingRewardType.missing_resources]),
        ("gift for coming back", [SettingRewardType.reward_type_push_gifts]),
        ("islands and worlds", [SettingRewardType.location_complete, SettingRewardType.world_complete, SettingRewardType.puzzle_complete]),
        ("collections", [SettingRewardType.statues_pack_complete]),
        ("friends", [SettingRewardType.from_gift, SettingRewardType.from_gift_statues, SettingRewardType.reward_type_refferal_reward]),
    ];

    public static void Run(string[] args)
    {
        // Only a single argument is read as the number of days; none, or more than one, means 60.
        var days = args is [var count] ? int.Parse(count, CultureInfo.InvariantCulture) : 60;
        var watch = Stopwatch.StartNew();
        var players = Task.WhenAll(Enumerable.Range(0, Players).Select(seed => Task.Run(() => Play(seed, days)))).GetAwaiter().GetResult();

        Console.WriteLine("feature                 of the income   coins a day   spins a day   claims");
        var total = players.Average(player => player.Income.Total);
        foreach (var (name, types) in Features)
        {
            // Divides an average by an average, so players with a larger income weigh more; the
            // line for spins that come back averages each player's own ratio instead.
            Print(name, players.Average(player => player.Income.Worth(types)) / total, types);
        }

        Console.WriteLine($"{"spins that come back",-22} {1 - players.Average(player => player.Income.Worth(null) / player.Income.Total),14:P1}");
        Console.WriteLine();
        Console.WriteLine("coins are in per cent of the island the player is at; a spin counts with all that it wins");
        Console.WriteLine($"islands built: {string.Join(", ", players.Select(player => player.Level + 1))}; all of them after days: {string.Join(", ", players.Select(player => player.EndDay))}; spins: {string.Join(", ", players.Select(player => player.Income.SpinsSpent))}");
        Console.WriteLine($"places in tournaments: {string.Join(" | ", players.Select(player => string.Join(' ', player.Places)))}");
        Console.WriteLine($"days with all quests claimed: {string.Join(", ", players.Select(player => $"{player.FullDays} of {player.QuestDays}"))}");
        // Each player's count is divided by days and players, then summed: 120 letters of a kind
        // for each of 4 players in 60 days are four times 0.5, so 2.0 a day.
        var letters = players.SelectMany(player => player.Letters).GroupBy(entry => entry.Key, entry => (double)entry.Value / days / Players).OrderBy(group => group.Key);
        Console.WriteLine($"letters a day: {string.Join(", ", letters.Select(group => $"{group.Key} {group.Sum():F1}"))}; friends: {string.Join(", ", players.Select(player => player.Friends))}");
        var open = players.SelectMany(player => player.OpenQuests).CountBy(type => type).OrderByDescending(pair => pair.Value);
        // Cuts off the common prefix, so daily_quest_type_attack prints as attack; every type
        // listed here has to be at least as long as that prefix.
        Console.WriteLine($"quests left open: {string.Join(", ", open.Select(pair => $"{pair.Key.ToString()["daily_quest_type_".Length..]} {pair.Value}"))}");
        Console.WriteLine(Pair.Feed(days).GetAwaiter().GetResult());
        var faults = players.SelectMany(player => player.Faults).ToList();
        // Adds one line for a feature, however many players missed it.
        faults.AddRange(Features.Where(feature => players.Any(player => player.Income.Claims(feature.Types) == 0)).Select(feature => $"somebody never saw: {feature.Name}"));
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{faults.Count} faults, {days} days of {Players} players in {watch.Elapsed.TotalSeconds:F0} s");

        void Print(string name, double share, SettingRewardType[] types) => Console.WriteLine(
            $"{name,-22} {share,14:P1} {players.Average(player => player.Income.Coins(types)) / days,13:P1} "
            + $"{players.Average(player => player.Income.Spins(types)) / days,13:F1} {players.Average(player => player.Income.Claims(types)),8:F0}");
    }

    private static async Task<DailyPlayer> Play(int seed, int days)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-days-").FullName;
        try
        {
            var clock = new SteppedClock();
            SettingsDocument settings = null!;
            List<string> log = [];
            await using var services = await ServiceHost.Start(new ServiceHostOptions
            {
                DataFolder = folder,
                Clock = clock,
                Seed = seed,
                Settings = day => (settings = GameDesign.Create(day)).ToJson(),
                Log = line =>
                {
                    // Lines may come from several threads at once, and a List does not support
                    // concurrent writes.
                    lock (log)
                    {
                        log.Add(line);
                    }
                },
            });
            // The function returns the document that the services asked for last, so the player
            // reckons with the same settings as they do. It must exist by now, because the
            // constructor reads the number of levels.
            var player = new DailyPlayer(services.Addresses, clock, () => settings);
            await player.Play(days);
            player.Faults.AddRange(log.Where(line => line.Contains("failed", StringComparison.Ordinal)).Take(3));
            return player;
        }
        finally
        {
            // Comes after the services are disposed, since their scope is the try block, and also
            // runs when the play throws.
            Directory.Delete(folder, recursive: true);
        }
    }
}
