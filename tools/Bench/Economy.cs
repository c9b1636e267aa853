/*
 * Plays simulated players through the locations on several threads and prints tables of spins,
 * days, outcomes, income and pack values. Run gives each worker a clock and a GameRules of its
 * own, on which the worker plays its EconomyPlayers one after another. The finished players are
 * then grouped by what they buy, and the Print methods only read them. The workers share the
 * settings, and each result has its own slot in the array, so nothing is locked.
 */
using System.Diagnostics;
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>Plays many players through all locations on the services' own rules and prints how it went.</summary>
internal static class Economy
{
    /// <summary>What building a location costs without its extra building.</summary>
    public static double Cost(SettingsDocument settings, int level) =>
        settings.levels[level].building_prices.Sum(steps => steps.Sum(price => (double)price));

    public static void Run(string[] args)
    {
        // Takes the first argument that is a whole number above zero; words, zero and negative
        // numbers count as 0 and are passed over.
        var players = args.Select(arg => int.TryParse(arg, out var number) ? number : 0).FirstOrDefault(number => number > 0, 1000);
        var settings = GameDesign.Create(SteppedClock.Start);
        var locations = settings.levels.Count;
        var watch = Stopwatch.StartNew();
        // Leaves two processors free where it can, and never starts more workers than players. A
        // worker's number is also its seed, so another count of processors can give other results.
        var workers = Math.Min(players, Math.Max(1, Environment.ProcessorCount - 2));
        var results = new EconomyPlayer[players];
        Parallel.For(0, workers, worker =>
        {
            var clock = new SteppedClock();
            var game = new GameRules(new GameSetup(new NoStore(), new GameClock(clock), Seed: worker, settings.ToJson(), AllowsCheats: false, Console.Error.WriteLine));
            // With 3 workers, worker 1 plays 1, 4, 7 and so on. The clock is not set back between
            // them, so a player begins at the time where the one before him stopped.
            for (var i = worker; i < players; i += workers)
            {
                results[i] = new EconomyPlayer(game, settings, clock, GameSetup.FirstPlayerId + (ulong)i);
                results[i].Play(locations);
                game.TakeChanges();
            }
        });

        // The order of the keys matters: the first group is taken as those who buy nothing, the
        // rest as buyers. Of two neighbouring ids one is even and gives value 0, so two players
        // suffice for that group.
        var groups = results.GroupBy(player => player.Shopping).OrderBy(group => group.Key).Select(group => group.ToArray()).ToArray();
        var (others, buyers) = (groups[0], groups.Skip(1).SelectMany(group => group).ToArray());
        PrintRoad(groups, locations);
        PrintOutcomes(results);
        PrintBalance("coins", others, buyers, player => player.Balance);
        PrintBalance("spins", others, buyers, player => player.SpinBalance.ToDictionary(entry => entry.Key, entry => (double)entry.Value));
        PrintVisits(results);
        PrintPacks(settings);
        Console.WriteLine($"stuck: {results.Count(player => player.IsStuck)} players");
        Console.WriteLine($"{players} players, {results.Sum(player => player.TotalSpins):N0} spins, {watch.Elapsed.TotalSeconds:F1} s");
    }

    /// <param name="groups">Those who buy nothing first.</param>
    private static void PrintRoad(EconomyPlayer[][] groups, int locations)
    {
        Console.WriteLine("location   spins: median     5 %    95 %   days so far, by what is bought:" + string.Concat(groups.Select(group => $"{group[0].Shopping,8}")));
        for (var location = 0; location < locations; location++)
        {
            // Stuck players can be read by index too, since Play fills up their lists. Days are
            // summed for each player before the median is taken.
            var spins = Sorted(groups[0], player => player.Spins[location]);
            Console.WriteLine($"{location + 1,8} {At(spins, 0.5),16} {At(spins, 0.05),7} {At(spins, 0.95),7}{"",34}"
                + string.Concat(groups.Select(group => $"{At(Sorted(group, player => player.Days.Take(location + 1).Sum()), 0.5),8:F1}")));
        }

        Console.WriteLine();
    }

    private static void PrintOutcomes(EconomyPlayer[] players)
    {
        Console.WriteLine("outcome        share   longest wait");
        var total = players.Sum(player => player.Outcomes.Values.Sum(outcome => outcome.Count));
        foreach (var kind in players.SelectMany(player => player.Outcomes.Keys).Distinct().Order())
        {
            var seen = players.Select(player => player.Outcomes.GetValueOrDefault(kind)).ToArray();
            Console.WriteLine($"{kind,-13} {100.0 * seen.Sum(outcome => outcome.Count) / total,5:F1} % {seen.Max(outcome => outcome.LongestWait),12}");
        }

        Console.WriteLine();
    }

    private static void PrintBalance(
        string goods,
        EconomyPlayer[] players,
        EconomyPlayer[] buyers,
        Func<EconomyPlayer, Dictionary<EFrom, double>> balance)
    {
        var groups = new[] { players, buyers }.Select(group => group.SelectMany(balance).ToLookup(entry => entry.Key, entry => entry.Value)).ToArray();
        Console.WriteLine($"{goods} by cause       of the income   of buyers' income");
        foreach (var cause in groups[0].Select(entry => entry.Key).Order())
        {
            Console.WriteLine($"{cause,-20} {Share(groups[0]),11:F1} % {Share(groups[1]),17:F1} %");

            // Divides the net amount of a cause by the positive amounts alone, so spending comes
            // out negative: with 80 and 20 won and 50 spent, the shares are 80 %, 20 % and -50 %.
            double Share(ILookup<EFrom, double> group) =>
                100 * group[cause].Sum() / group.SelectMany(amounts => amounts).Where(amount => amount > 0).Sum();
        }

        Console.WriteLine();
    }

    private static void PrintVisits(EconomyPlayer[] players)
    {
        // TotalSpins counts presses of the button, so a press with a high bet weighs no more than
        // one with a bet of 1.
        var thousands = players.Sum(player => player.TotalSpins) / 1000.0;
        int Count(EEventType type) => players.Sum(player => player.Visits.GetValueOrDefault(type));
        var (landed, blocked) = (Count(EEventType.attack), Count(EEventType.attack_failed));
        Console.WriteLine($"in 1000 spins a player is attacked {(landed + blocked) / thousands:F1} times and raided {Count(EEventType.loot) / thousands:F1} times;"
            + $" {100.0 * landed / (landed + blocked):F0} % of the attacks land");
        Console.WriteLine();
    }

    private static void PrintPacks(SettingsDocument settings)
    {
        int[] levels = [0, settings.levels.Count / 2, settings.levels.Count - 1];
        Console.WriteLine("store pack              price   at location " + string.Join("   ", levels.Select(level => $"{level + 1,12}")));
        foreach (var offer in settings.store_offers.Where(offer => offer.entity_type is SettingRewardEntityType.coins or SettingRewardEntityType.spins))
        {
            // Coins are shown as a share of what building that location costs, which makes
            // locations comparable. The reward row must exist and hold an amount for each of the
            // three levels.
            var amounts = levels.Select(level => offer.entity_type == SettingRewardEntityType.coins
                ? $"{settings.reward_coins.Find(row => row.id == offer.entity_id)!.data[level] / Cost(settings, level),12:P0}"
                : $"{settings.reward_spins.Find(row => row.id == offer.entity_id)!.data[level],6} spins");
            Console.WriteLine($"{offer.asset_name,-22} {offer.price / 100m,6}               {string.Join("   ", amounts)}");
        }

        Console.WriteLine();
    }

    private static T[] Sorted<T>(EconomyPlayer[] players, Func<EconomyPlayer, T> value) => [.. players.Select(value).Order()];

    /// <summary>
    /// Takes the element at or just under the wanted rank, without interpolation: of 1000 values
    /// the median is index 499, and 5 % and 95 % are 49 and 949. The array must be sorted and not
    /// empty.
    /// </summary>
    private static T At<T>(T[] sorted, double share) => sorted[(int)((sorted.Length - 1) * share)];

    private sealed class NoStore : IPlayerStore
    {
        public string? Load(ulong dbid) => null;

        public IReadOnlyList<ulong> First(int count) => [];
    }
}
