using System.Diagnostics;
using System.Globalization;
using Velmora.Game;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>Plays a new player by taps alone through the whole first world and into the second. Only the coins are given.</summary>
internal static class Journey
{
    public static void Run(string[] args)
    {
        using var game = GameDriver.Start(new DriverOptions { Services = options => options with { DebugMask = 0x401 } });
        game.WaitForLogin().Seconds(3);
        var session = game.Core.Tasks.OfType<GameManager>().Single();
        game.WaitUntil(() => !session.IsBlockInput, "the game free").Tap("ISLAND").Seconds(2);
        while (GameManager.account!.currentWorldId == 0)
        {
            var start = Stopwatch.GetTimestamp();
            var place = GameManager.account.currentLocationId;
            GameManager.account.cheatsSetCoins(2_000_000_000);
            Build(game, session);
            TravelOn(game, session);
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"place {place + 1} left after {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s; {game.Errors.Count} errors so far"));
        }

        Console.WriteLine($"In world {GameManager.account.currentWorldId + 1}, free to play.");
    }

    private static void Build(GameDriver game, GameManager session)
    {
        var account = GameManager.account!;
        for (var building = 0; building < account.buildings.Count; building++)
        {
            while (account.buildings[building] is var known && (known.level < account.GetCurrentBuildingsLevelCount() || known.broken_flag))
            {
                var before = (known.level, known.broken_flag);
                ClosePopups(game);
                game.Tap($"Building{building}/Touch").WaitUntil(
                    () => (account.buildings[building].level, account.buildings[building].broken_flag) != before && !session.IsUpgradeAnimation,
                    $"building {building} raised");
            }
        }
    }

    private static void TravelOn(GameDriver game, GameManager session)
    {
        var account = GameManager.account!;
        var left = account.ShownLocation;
        Celebrate(game);
        game.WaitFor("CompleteLocationPopup/Travel").Seconds(1).Tap("CompleteLocationPopup/Travel");
        if (account.IsLastLocation)
        {
            game.WaitFor("CompleteWorldPopup/Take").Seconds(1).Tap("CompleteWorldPopup/Take");
            game.WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete").Seconds(2);
            game.Tap("Selector/World/Face");
        }

        game.WaitUntil(() => account.ShownLocation != left, "travelled on", 60);
        game.WaitUntil(() => ClosePopups(game) && !session.IsBlockInput, "the next village free", 60).Seconds(2);
    }

    private static void Celebrate(GameDriver game) =>
        game.WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete");

    /// <summary>A new place may bring a helper, and the wish for a rating.</summary>
    private static bool ClosePopups(GameDriver game)
    {
        foreach (var way in new[] { "RateTheGamePopup/NoThanks", "NewHelperPopup/CloseButton" })
        {
            if (game.IsShown(way))
            {
                game.Seconds(1).Tap(way).Seconds(1);
            }
        }

        return true;
    }
}
