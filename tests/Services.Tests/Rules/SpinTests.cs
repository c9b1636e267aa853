/*
 * Tests the reels: what a spin costs and wins, the order of its notices, and how far tutorials may
 * steer the outcome. The tests bend chance through the settings, by removing outcomes from
 * slots_balances_array or setting their chance to 0, and then count results over many spins. An
 * attack or a raid is announced by setAttackEnemy, any other outcome by onReqSpinButton, so
 * reading a result starts with finding out which of the two came. Where cheats are forbidden,
 * Rewrite changes the saved state, and a new login is needed to play from it.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class SpinTests
{
    [Fact]
    public void Balances_are_what_the_notices_say_and_every_outcome_comes_within_a_hundred_spins()
    {
        var game = new TestGame();
        var client = game.Login();
        // Remembers the last spin that brought each kind. Starting from 0 makes the limit of 100
        // hold for the first appearance too.
        var lastSeen = Enum.GetValues<ESlot>().Where(kind => kind <= ESlot.spin || kind == ESlot.nothing).ToDictionary(kind => kind, _ => 0);
        for (var spin = 1; spin <= 3000; spin++)
        {
            // Refilled before the balances are read, so the sums below cover the spin alone.
            client.Ask("cheatsSetSpins", 500);
            var (coins, spins) = (client["coins"], client["spins"]);
            var bet = spin % 3 == 0 ? 2 : 1;
            client.Spin(bet);
            Assert.Equal(client["coins"], coins + Sum(client, "setCoins", coins));
            Assert.Equal(client["spins"], spins + Sum(client, "setSpins", spins));

            var isStrike = client.Pushed.Contains("setAttackEnemy");
            var result = client.Record(isStrike ? "setAttackEnemy" : "onReqSpinButton");
            // The value is a boxed sbyte and has to be unboxed as one before it can become an
            // ESlot.
            var kind = (ESlot)(sbyte)result["reward_type"];
            // With the shields full, a shield comes as shield_energy; both count as the same
            // outcome.
            lastSeen[kind == ESlot.shield_energy ? ESlot.shield : kind] = spin;
            Assert.All(lastSeen, seen => Assert.InRange(spin - seen.Value, 0, 100));
            if (kind is ESlot.coin or ESlot.coin_pack)
            {
                Assert.Equal((int)result["reward_count"], client["coins"] - coins);
            }
            else if (kind == ESlot.attack)
            {
                // Carries the strike out before the next spin. Coins won by it stay out of the
                // sums, because the next round reads the balances afresh.
                client.Ask("reqAttackEnemyFromDBID", ((Dictionary<string, object>)result["user_info"])["dbid"], 0, 29);
            }
            else if (kind == ESlot.loot)
            {
                client.Ask("reqRaidTimeLordFromDBID", 1, 0, 0);
            }
        }
    }

    /// <summary>
    /// A row gives the exact notices of one outcome. For spin, setSpins comes twice, for the cost
    /// and for the win, but the spins property follows once, already final.
    /// </summary>
    [Theory]
    [InlineData(ESlot.coin, "setSpins spins analytics_spin_counter setCoins coins onReqSpinButton")]
    [InlineData(ESlot.coin_pack, "setSpins spins analytics_spin_counter setCoins coins onReqSpinButton")]
    [InlineData(ESlot.shield, "setSpins spins analytics_spin_counter shields analyticsEventsProductMovement onReqSpinButton")]
    [InlineData(ESlot.spin, "setSpins setSpins spins analytics_spin_counter onReqSpinButton")]
    [InlineData(ESlot.nothing, "setSpins spins analytics_spin_counter onReqSpinButton")]
    [InlineData(ESlot.attack, "setSpins spins analytics_spin_counter setAttackEnemy")]
    [InlineData(ESlot.loot, "setSpins spins analytics_spin_counter setAttackEnemy")]
    public void The_result_comes_last_and_the_spins_are_final_before_it(ESlot kind, string order)
    {
        var client = Always(kind).Login();
        Assert.Equal(order.Split(' '), client.Spin().Pushed);
    }

    [Fact]
    public void A_fourth_shield_turns_into_spins()
    {
        var client = Always(ESlot.shield).Login();
        client.Spin().Spin().Spin();
        Assert.Equal(3, client["shields"]);
        var spins = client["spins"];
        // A bet of 2 costs two spins and the surplus shield gives two back, so the balance ends
        // where it was.
        client.Spin(2);
        Assert.Equal((sbyte)ESlot.shield_energy, client.Record("onReqSpinButton")["reward_type"]);
        Assert.Equal(spins, client["spins"]);
        Assert.Equal(3, client["shields"]);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    [InlineData(4)]
    [InlineData(10)]
    [InlineData(int.MaxValue)]
    public void A_bet_that_is_not_offered_costs_and_wins_nothing(int bet)
    {
        var client = new TestGame().Login();
        Assert.Equal(["onReqSpinButton"], client.Spin(bet).Pushed);
        Assert.False((bool)client.Record("onReqSpinButton")["success"]);
    }

    [Fact]
    public void Without_enough_spins_the_reels_stay()
    {
        var client = new TestGame().Login();
        client.Ask("cheatsSetSpins", 1).Spin(2);
        Assert.False((bool)client.Record("onReqSpinButton")["success"]);
        Assert.Equal(1, client["spins"]);
    }

    [Fact]
    public void Only_an_unfinished_tutorial_orders_outcomes_and_not_for_ever()
    {
        // Raids come by themselves only when they are long overdue.
        var game = new TestGame(
            settings => settings.slots_balances_array.FindAll(outcome => outcome.testData[0].kind == ESlot.loot).ForEach(outcome => outcome.chance = 0),
            allowsCheats: false);
        var client = game.Login();
        client.Ask("fueSetStages", 5, 1, 0).Ask("reqSpinButtonFUE", 3, 2_000_000_000, 1);
        Assert.True(client["coins"] < 1_000_000);
        game.Rewrite(data => data["Spins"] = 5000);
        client = game.Login().Ask("fueSetStages", 5, 1, 0);
        // With the tutorial finished orders are ignored, and the few raids left among 300 spins
        // are the overdue ones.
        Assert.InRange(Ordered(client), 0, 4);

        // Puts the player back into an unfinished tutorial, without coins.
        game.Rewrite(data => (data["Tutorial"]!["Mask"], data["Tutorial"]!["Id"], data["Coins"]) = (0x10001, 5, 0));
        client = game.Login();
        client.Ask("reqSpinButtonFUE", 3, 2_000_000_000, 1);
        // The client asked for two billion coins, but an ordered win is cut to a price from the
        // first level's buildings.
        Assert.Equal(game.Settings.levels[0].building_prices[2][1], client["coins"]);
        // More raids than the overdue ones prove that orders are obeyed; 15 at most out of 300
        // prove that this ends.
        Assert.InRange(Ordered(client), 11, 15);

        // Of three hundred spins that all ask for a raid.
        static int Ordered(TestClient client) => Enumerable.Range(0, 300).Count(_ =>
            client.Ask("reqSpinButtonFUE", 2, (int)ESlot.loot, 1).Calls.Exists(call => call.Method == "setAttackEnemy"
                && (ESlot)(sbyte)((IReadOnlyDictionary<string, object>)call.Args[0])["reward_type"] == ESlot.loot));
    }

    /// <summary>Its second table deals nothing but spins.</summary>
    [Theory]
    [InlineData(0, 0, 12, 60)]
    [InlineData(5, 0, 0, 60)]
    [InlineData(0, 1, 0, 60)]
    public void Only_the_first_tutorial_chooses_a_table_and_not_for_ever(int tutorial, uint finished, int fewest, int most)
    {
        // With nothing but spins in group 1, the share of spin outcomes tells which table is in
        // use.
        var game = new TestGame(
            settings => settings.slots_balances_array.RemoveAll(outcome => outcome.group == 1 && outcome.testData[0].kind != ESlot.spin),
            allowsCheats: false);
        game.Login();
        game.Rewrite(data => (data["Spins"], data["Tutorial"]!["Mask"]) = (5000, finished));
        var client = game.Login().Ask("fueSetStages", tutorial, 1, 0).Ask("cheatsSetBalance", 1);
        // Were the chosen table kept for good, nearly all 400 results would be spins. At least 12
        // shows that the choice worked in the first row, at most 60 that it lapsed.
        Assert.InRange(Enumerable.Range(0, 400).Count(_ => (ESlot)(sbyte)Result(client.Spin())["reward_type"] == ESlot.spin), fewest, most);

        static IReadOnlyDictionary<string, object> Result(TestClient client) =>
            client.Calls.Exists(call => call.Method == "onReqSpinButton") ? client.Record("onReqSpinButton") : client.Record("setAttackEnemy");
    }

    [Fact]
    public void Chance_is_each_players_own_and_shows_nothing_unless_a_spin_is_paid()
    {
        ulong[] players = [GameSetup.FirstPlayerId, GameSetup.FirstPlayerId + 1];
        // The query is lazy: games are created and the inner checks run only when the count below
        // goes through it. Going through it twice would create new games.
        var chances = Enumerable.Range(0, 2).SelectMany(_ =>
        {
            var game = new TestGame(seed: null);
            return players.Select(id =>
            {
                var client = game.Login(id);
                var before = Chance(game, id);
                // Changing the target costs no spin, so it must leave the player's chance as it
                // was; otherwise a client could look ahead for nothing.
                client.Ask("reqChangeAttackEnemyFromDBID", 10).Ask("reqChangeAttackEnemyFromDBID", 0).Ask("reqChangeAttackEnemyFromDBID", 40);
                Assert.Equal(before, Chance(game, id));
                return before;
            }).ToArray();
        });
        Assert.Equal(4, chances.Distinct().Count());

        static ulong Chance(TestGame game, ulong id) => (ulong)game.State(id)["Chance"]!;
    }

    [Fact]
    public void The_same_spin_comes_again_from_the_same_state()
    {
        var results = Enumerable.Range(0, 2).Select(_ =>
        {
            var game = new TestGame();
            var client = game.Login();
            client.Spin().Spin();
            // The restart falls in the middle of the series, so equal results need the chance to
            // be saved with the player.
            game.Restart();
            client.Login();
            return string.Join(",", Enumerable.Range(0, 20).Select(_ => string.Join(" ", client.Spin().Pushed) + client["coins"]));
        }).ToArray();
        Assert.Equal(results[0], results[1]);
    }

    /// <summary>
    /// Leaves only outcomes of one kind, so that any spin brings it.
    /// </summary>
    private static TestGame Always(ESlot kind) => new(settings =>
        settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != kind));

    /// <summary>The notices' sum; each must start from where the last one ended.</summary>
    private static long Sum(TestClient client, string notice, long balance)
    {
        // A notice holds the balance before it and the change. From 100, the notices (100, 50) and
        // (150, -20) sum to 30; without notices the sum is 0.
        long sum = 0;
        foreach (var (_, args) in client.Calls.Where(call => call.Method == notice))
        {
            Assert.Equal(balance + sum, Convert.ToInt64(args[0]));
            sum += (long)args[1];
        }

        return sum;
    }
}
