using System.Text.Json;
using Velmora.Engine;

namespace Velmora.Game.Tests;

/// <summary>What a played game tells the outside, as the files on the device have it.</summary>
public sealed class AnalyticsPlayTests
{
    [Fact]
    public void Coins_and_spins_that_were_reported_add_up_to_the_balances()
    {
        using var player = new SlotPlayer();
        var (game, account) = (player.Game, player.Account);
        var before = (Coins: (long)account.coins, Spins: (long)account.spins);
        for (var i = 0; i < 15; i++)
        {
            player.Spin();
        }

        game.Tap("SHOP").Seconds(2);
        Core.Instance.IAPController.Buy("velmora.medium_spins_packet");
        game.WaitUntil(() => account.analytics_deposit_counter == 1, "bought").Seconds(5);
        game.WaitForAnswers().Seconds(1);
        var after = (Coins: (long)account.coins, Spins: (long)account.spins);

        // Nothing is lost when the program ends.
        game.RestartGame();
        var calls = Read(game.PlayerFolder, "BackOffice");
        var moves = Events(calls, "EventsProductMovement");
        Assert.Equal((after.Coins - before.Coins, after.Spins - before.Spins), (Sum("coins"), Sum("spins")));
        Assert.All(moves, move => Assert.NotEmpty(move["TriggerID"]));
        Assert.Equal(15, moves.Count(move => (move["ProductType"], move["Action"]) == ("spins", "Spend")));

        var purchase = Assert.Single(calls, call => call[1].GetString() == "purchase");
        Assert.Equal(5.99, purchase[2].GetDouble());
        Assert.Single(Events(calls, "BuyIAP"));
        Assert.Single(Events(calls, "BankOpen"));
        Assert.Contains(Events(calls, "ShowScreen"), shown => (shown["ElementID"], shown["Action"]) == ("Bank", "0"));
        Assert.Equal(
            ["af_purchase", "bank_press", "dep_in_3_days", "deposit_1", "ltv5_9", "session_time"],
            Read(game.PlayerFolder, "AppsFlyer").Where(call => call[1].GetString() == "sendEvent").Select(call => call[2].GetString()!)
                .Distinct().Order(StringComparer.Ordinal));

        long Sum(string product) => moves.Where(move => move["ProductType"] == product)
            .Sum(move => long.Parse(move["ProductAmount"], null) * (move["Action"] == "Spend" ? -1 : 1));
    }

    private static List<JsonElement> Read(string folder, string service) =>
        [.. File.ReadLines(Path.Combine(folder, "reports", service + ".jsonl")).Select(line => JsonDocument.Parse(line).RootElement)];

    /// <summary>The parameters of all events of a name, whatever their kind.</summary>
    private static List<Dictionary<string, string>> Events(List<JsonElement> calls, string name) =>
    [
        .. calls.Where(call => call[1].GetString() == "sendEvent" && call[2].GetString() == name).Select(call => Enumerable.Range(3, 3)
            .SelectMany(map => call[map].GetString()!.Split("bo_sep\n", StringSplitOptions.RemoveEmptyEntries))
            .Select(entry => entry.Split('=', 2))
            .ToDictionary(entry => entry[0], entry => entry[1])),
    ];
}
