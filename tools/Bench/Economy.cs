using System.Diagnostics;
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>Plays many players through their first locations on the services' own rules and prints how it went.</summary>
internal static class Economy
{
    private const int Locations = 20;

    public static void Run(string[] args)
    {
        // "strikes" has the players carry out attacks and raids instead of having them paid at once.
        var playsStrikes = args.Contains("strikes");
        var players = args.Select(arg => int.TryParse(arg, out var number) ? number : 0).FirstOrDefault(number => number > 0, 10_000);
        var settings = GameDesign.Create(SteppedClock.Start).ToJson();
        var watch = Stopwatch.StartNew();
        var workers = Math.Min(players, Math.Max(1, Environment.ProcessorCount - 2));
        var results = new EconomyPlayer[players];
        Parallel.For(0, workers, worker =>
        {
            var clock = new SteppedClock();
            var game = new GameRules(new GameSetup(new NoStore(), clock, Seed: worker, settings, AllowsCheats: false, Console.Error.WriteLine))
            {
                PaysStrikesAtOnce = !playsStrikes,
            };
            for (var i = worker; i < players; i += workers)
            {
                results[i] = new EconomyPlayer(game, clock, GameSetup.FirstPlayerId + (ulong)i);
                results[i].Play(Locations);
                game.TakeChanges();
            }
        });

        Print(results);
        Console.WriteLine($"{players} players, {results.Sum(player => player.TotalSpins):N0} spins, {watch.Elapsed.TotalSeconds:F1} s");
    }

    private static void Print(EconomyPlayer[] players)
    {
        Console.WriteLine("location   spins: median     5 %    95 %     max   days: median   95 %");
        for (var location = 0; location < Locations; location++)
        {
            var spins = players.Select(player => player.Spins[location]).Order().ToArray();
            var days = players.Select(player => player.Days[location]).Order().ToArray();
            Console.WriteLine(
                $"{location + 1,8} {At(spins, 0.5),16} {At(spins, 0.05),7} {At(spins, 0.95),7} {spins[^1],7} {At(days, 0.5),14:F1} {At(days, 0.95),6:F1}");
        }

        Console.WriteLine();
        Console.WriteLine("outcome        share   longest wait");
        var total = players.Sum(player => player.Outcomes.Values.Sum(outcome => outcome.Count));
        foreach (var kind in players.SelectMany(player => player.Outcomes.Keys).Distinct().Order())
        {
            var seen = players.Select(player => player.Outcomes.GetValueOrDefault(kind)).ToArray();
            Console.WriteLine($"{kind,-13} {100.0 * seen.Sum(outcome => outcome.Count) / total,5:F1} % {seen.Max(outcome => outcome.LongestWait),12}");
        }

        Console.WriteLine();
        Console.WriteLine($"stuck: {players.Count(player => player.IsStuck)} players");
    }

    private static T At<T>(T[] sorted, double share) => sorted[(int)((sorted.Length - 1) * share)];

    private sealed class NoStore : IPlayerStore
    {
        public string? Load(ulong dbid) => null;

        public IReadOnlyList<ulong> All() => [];
    }
}
