/*
 * Plays seven days of the game and checks that the movements written to the report files add up to
 * the account's coins and spins. Each day spins, collects rewards and builds, then restarts the
 * game a day later and compares the new movements with the change in the balances. The baselines
 * coins, spins and told are carried from day to day, so a check covers what came since the last
 * one. After a final restart the whole report is searched for events expected once, daily or per
 * spin.
 */
using System.Text.Json;
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>What a played game tells the outside, as the files on the device have it.</summary>
public sealed class AnalyticsPlayTests
{
    [Fact]
    public void A_week_of_reports_adds_up_to_the_account()
    {
        const int Days = 7;
        const int Spins = 5;
        using var player = new SlotPlayer();
        var game = player.Game;
        player.Rewrite(data => (data["Level"], data["Coins"], data["Spins"]) = (12, 40_000_000, 8));
        // Movements told before the first day are counted here and skipped later.
        var (coins, spins, told) = ((long)player.Account.coins, (long)player.Account.spins, Movements().Count);
        for (var day = 0; day < Days; day++)
        {
            for (var i = 0; i < Spins; i++)
            {
                player.Spin();
            }

            TakeWhatTheDayBrings(player);
            Build(player, day);
            if (day == 3)
            {
                game.Tap("SHOP").Seconds(2);
                Core.Instance.IAPController.Buy("velmora.medium_spins_packet");
                game.WaitUntil(() => player.Account.analytics_deposit_counter == 1, "bought").Seconds(5);
            }

            // Nothing is lost when the program ends. What robbers took is in the inbox alone.
            game.Seconds(1);
            // Taken before the restart, so that the reports are compared with the state they led
            // to.
            var account = player.Account;
            var (coinsNow, spinsNow) = ((long)account.coins, (long)account.spins);
            var robbed = account.events.Where(entry => entry.event_type == EEventType.loot).Sum(entry => entry.amount);
            game.RestartGame(TimeSpan.FromDays(1));
            var moves = Movements()[told..];
            // Loot is missing from the movements, and robbed sums up the whole inbox, so it is
            // added back to the next baseline. From 100 coins with 10 robbed, 90 remain and the
            // baseline is 100 again; if 5 more go, 85 - 100 equals 0 - 15. The day is compared
            // with itself so that a failure shows it.
            Assert.Equal((day, coinsNow - coins, spinsNow - spins), (day, Sum(moves, "coins") - robbed, Sum(moves, "spins") + Sum(moves, "spin")));
            (coins, spins) = (coinsNow + robbed, spinsNow);
            told += moves.Count;
            player.WaitForMachine();
        }

        game.RestartGame();
        var calls = Read(game.PlayerFolder, "BackOffice");
        Assert.All(Movements(), move => Assert.NotEmpty(move["TriggerID"]));
        Assert.Equal(Days * Spins, Movements().Count(move => (move["ProductType"], move["Action"]) == ("spins", "Spend")));
        // Buildings 0 to 4 come in turn, then 0 and 1 again for the last two days.
        Assert.Equal(Enumerable.Range(0, Days).Select(day => $"{day % 5}"), Events(calls, "Location").Select(built => built["BuildingID"]));

        // Whoever starts with coins to build with begins in the village, too.
        Assert.Equal(Days + 1 + Days, Events(calls, "ShowScreen").Count(shown => (shown["ElementID"], shown["Action"]) == ("Village", "0")));
        Assert.Single(Events(calls, "SetABGroup"));
        Assert.All(Events(calls, "GameStartLoc"), step => Assert.InRange(long.Parse(step["TaskActionTime"], null), 0, 60_000));

        var purchase = Assert.Single(calls, call => call[1].GetString() == "purchase");
        Assert.Equal(5.99, purchase[2].GetDouble());
        Assert.Single(Events(calls, "BuyIAP"));
        Assert.Single(Events(calls, "BankOpen"));
        Assert.Single(Events(calls, "ShowScreen"), shown => (shown["ElementID"], shown["Action"]) == ("Bank", "0"));
        // Seven restarts of a day each pass the marks ret1, ret3 and ret7, and the price of 5.99
        // falls in ltv5_9. Repeats are removed, so how often each was sent is not checked.
        Assert.Equal(
            ["af_purchase", "bank_press", "deposit_1", "ltv5_9", "ret1", "ret3", "ret7", "session_time", "sessions_3"],
            Read(game.PlayerFolder, "AppsFlyer").Where(call => call[1].GetString() == "sendEvent").Select(call => call[2].GetString()!)
                .Distinct().Order(StringComparer.Ordinal));

        List<Dictionary<string, string>> Movements() => Events(Read(game.PlayerFolder, "BackOffice"), "EventsProductMovement");

        // Amounts are reported without a sign, so the action Spend is what makes one negative.
        static long Sum(List<Dictionary<string, string>> moves, string product) => moves.Where(move => move["ProductType"] == product)
            .Sum(move => long.Parse(move["ProductAmount"], null) * (move["Action"] == "Spend" ? -1 : 1));
    }

    private static void TakeWhatTheDayBrings(SlotPlayer player)
    {
        player.Account.reqUseDailyBonus(0);
        player.Account.reqIncRewardsCalendarProgress();
        player.Account.reqMissingResourcesReward(0);
        player.Game.Seconds(3);
        player.WaitForMachine();
    }

    private static void Build(SlotPlayer player, int day)
    {
        var windows = player.Session.windowsManager!;
        windows.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        player.Game.Seconds(1);
        var building = windows.villageView!.Location!.myBuildings[day % 5];
        var (level, wasBroken) = (building.buildingLevel, building.isBroken);
        // The tap may repair the building instead of raising its level, so either change ends the
        // wait. The animation must be over, too, before the tab is switched.
        player.Game.Tap($"Building{day % 5}/Touch")
            .WaitUntil(() => (building.buildingLevel > level || building.isBroken != wasBroken) && !player.Session.IsUpgradeAnimation, "built");
        windows.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        player.Game.Seconds(1);
        player.WaitForMachine();
    }

    /// <summary>
    /// Each line is a JSON array: index 1 is the method called and, for sendEvent, index 2 the
    /// event's name. Events reads the parameters from indexes 3 to 5 and splits each at its first
    /// equals sign; a parameter that came twice in one event would throw.
    /// </summary>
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
