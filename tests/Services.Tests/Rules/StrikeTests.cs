/*
 * Plays attack and raid spins through the rules and checks who is hit, what is paid and what is
 * pushed. Only cuts the spin table down to one kind of outcome, so that a spin is sure to bring
 * the case under test. TestClient.Ask forgets earlier pushes, so Target and Result read the answer
 * to the latest request and have to be called before the next one. Rewrite saves, edits the stored
 * state and starts the rules anew. Clients from before it are no longer online and have to log in
 * again.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class StrikeTests
{
    /// <summary>
    /// The bet of 2 makes the payment differ from the plain row of the settings. A strike at the
    /// wrong target answers 0 and leaves the attack open, while the right one uses it up.
    /// </summary>
    [Fact]
    public void An_attack_is_one_strike_at_the_given_target()
    {
        var game = Only(ESlot.attack);
        var client = game.Login();
        var coins = client["coins"];
        var target = Target(client.Spin(2));
        Assert.Equal(coins, client["coins"]);
        Assert.Equal((byte)0, Result(client.Ask("reqAttackEnemyFromDBID", target + 1, 0, 29)));
        Assert.Equal(coins, client["coins"]);

        client.Ask("reqAttackEnemyFromDBID", target, 0, 29);
        // The list is exact and in order, so an extra push or a changed order fails here.
        Assert.Equal(["setCoins", "coins", "setTournamentSymbols", "t_symbols", "onReqAttackEnemyFromDBID"], client.Pushed);
        var row = game.Settings.levels[0];
        // Success 2 is a hit and pays the attack value. Another result here pays failed_attack,
        // and both are multiplied by the bet of 2.
        Assert.Equal(2 * (Result(client) == 2 ? row.attack : row.failed_attack), client["coins"] - coins);
        Assert.Equal((byte)0, Result(client.Ask("reqAttackEnemyFromDBID", target, 0, 29)));
        Assert.DoesNotContain("coins", client.Pushed);
    }

    [Fact]
    public void A_target_can_be_changed_and_its_village_remembers_the_hits()
    {
        var client = Only(ESlot.attack).Login();
        // Twenty rounds at bet 1 cost twenty spins, so the stock is raised first.
        client.Ask("cheatsSetSpins", 400);
        for (var i = 0; i < 20; i++)
        {
            client.Spin().Ask("reqChangeAttackEnemyFromDBID", 10);
            Assert.Equal(10ul, Target(client));
            var before = (uint)client.Record("setAttackEnemy")["current_buildings"];
            var isHit = Result(client.Ask("reqAttackEnemyFromDBID", 10, 1, 29)) == 2;
            // Asking for the same target again pushes a fresh setAttackEnemy, which shows the
            // village as it is after the strike.
            client.Ask("reqChangeAttackEnemyFromDBID", 10);
            var after = (uint)client.Record("setAttackEnemy")["current_buildings"];
            // The building struck is number 1, as in the request. A strike that did not succeed
            // must leave the whole word as it was.
            Assert.Equal(isHit ? BuildingsWord.Strike(before, 1) : before, after);
        }
    }

    /// <summary>However often the player asks, and without a look into what his next spins bring.</summary>
    [Fact]
    public void Who_leaves_the_choice_to_the_game_gets_somebody_else_each_time()
    {
        var client = Only(ESlot.attack).Login();
        List<ulong> targets = [Target(client.Spin())];
        for (var i = 0; i < 10; i++)
        {
            // Zero as the target leaves the choice to the game. With the one from the spin this
            // makes eleven targets, and no two may be equal.
            targets.Add(Target(client.Ask("reqChangeAttackEnemyFromDBID", 0)));
        }

        Assert.Equal(targets.Count, targets.Distinct().Count());
        Assert.Contains("setCoins", client.Ask("reqAttackEnemyFromDBID", targets[^1], 0, 29).Pushed);
    }

    /// <summary>Somebody who has just moved on has no house yet.</summary>
    [Fact]
    public void A_friend_without_a_house_is_shown_and_not_struck()
    {
        const ulong Friend = GameSetup.FirstPlayerId + 1;
        var game = Only(ESlot.attack);
        var client = game.Login().Befriend(game.Login(Friend));
        var target = Target(client.Spin());
        Assert.Equal(Friend, Target(client.Ask("reqChangeAttackEnemyFromDBID", Friend)));
        // The friend can be chosen as a target, but the strike pays nothing and does not use up
        // the attack. That is why the next target can still be struck for coins.
        Assert.DoesNotContain("setCoins", client.Ask("reqAttackEnemyFromDBID", Friend, 0, 29).Pushed);
        Assert.NotEqual(target, Target(client.Ask("reqChangeAttackEnemyFromDBID", 0)));
        // Target(client) is evaluated before Ask clears the calls, so it still reads the answer of
        // the line above.
        Assert.Contains("setCoins", client.Ask("reqAttackEnemyFromDBID", Target(client), 0, 29).Pushed);
    }

    [Fact]
    public void Who_moved_on_while_a_friend_took_aim_hears_of_no_damage()
    {
        var game = Only(ESlot.attack);
        var (client, friend) = (game.Login(), game.Login(GameSetup.FirstPlayerId + 1));
        client.Befriend(friend);
        // The friend needs a building in the first village, or he could not be struck at all.
        friend.Ask("cheatsSetCoins", 1_000_000).Ask("reqBuildingUp", 0, 0);
        client.Spin().Ask("reqChangeAttackEnemyFromDBID", friend["dbid"]);
        // Levelling up after the aim was taken gives the friend another village, where only
        // building 1 is begun. Forget then leaves just what the strike itself pushes to him.
        friend.Ask("cheatsLevelUp").Ask("reqBuildingUp", 1, 0).Forget();
        // The striker is still told of a hit, because he aimed at the village as it was shown to
        // him.
        Assert.Equal((byte)2, Result(client.Ask("reqAttackEnemyFromDBID", friend["dbid"], 0, 29)));
        Assert.DoesNotContain("isMeAchtung", friend.Pushed);
    }

    [Fact]
    public void The_debug_panel_sends_a_player_to_anybody()
    {
        const ulong Stranger = GameSetup.FirstPlayerId + 1;
        var game = Only(ESlot.attack);
        // This login only creates a stored state, which Rewrite needs.
        game.Login(Stranger);
        game.Rewrite(data => data["Village"]!["Buildings"] = 0x11111, Stranger);
        var stranger = game.Login(Stranger);
        stranger.Forget();
        // The second argument of the spin names the player to attack, and the third, used further
        // down, the one to raid.
        game.Login().Ask("reqSpinButton", 1, Stranger, 0, 0, -1, 0).Ask("reqAttackEnemyFromDBID", Stranger, 0, 29);
        Assert.Contains(stranger.Calls, call => call.Method == "isMeAchtung");
    }

    [Fact]
    public void A_raid_pays_the_tapped_bag_and_then_comes_the_next_target()
    {
        var game = Only(ESlot.loot);
        var client = game.Login();
        // This request pushes setTimeLord, from which the purse is read before the spin.
        client.Ask("reqOnClientEnabled");
        var purse = (ulong)((Dictionary<string, object>)client.Record("setTimeLord")["user_info"])["coins"];
        var coins = client["coins"];
        client.Spin(2);
        Assert.DoesNotContain("setTimeLord", client.Pushed);
        // Bag 3 is tapped with an absurd last argument. The payment must follow the bag the rules
        // filled and not that number.
        client.Ask("reqRaidTimeLordFromDBID", 1, 3, 999_999_999);
        Assert.Equal(["onReqRaidTimeLordFromDBID", "setTimeLord"], client.Pushed.TakeLast(2));

        var bags = ((List<object>)client.Record("onReqRaidTimeLordFromDBID")["tryes"]).Cast<ulong>().ToArray();
        Assert.Equal(5, bags.Length);
        Assert.Equal(bags[3], (ulong)(client["coins"] - coins));
        // The fullest bag holds half the purse, at most max_raid, times the bet. A purse of 101
        // below that limit gives 50, and 100 at bet 2.
        Assert.Equal(Math.Min((ulong)game.Settings.levels[0].max_raid, purse / 2) * 2, bags.Max());
        // No spin came between, so the second raid answers with 0.
        Assert.Equal(0ul, client.Ask("reqRaidTimeLordFromDBID", 1, 0, 5).Called("onReqRaidTimeLordFromDBID")[1]);
    }

    [Fact]
    public void The_purse_shown_is_the_purse_raided()
    {
        var game = Only(ESlot.loot);
        var client = game.Login();
        client.Ask("reqOnClientEnabled");
        // The record is kept whole and compared by content after two days, so a purse that grew or
        // was drawn anew would show.
        var shown = client.Record("setTimeLord")["user_info"];
        game.Pass(TimeSpan.FromDays(2));
        client.Ask("reqOnClientEnabled");
        Assert.Equal(shown, client.Record("setTimeLord")["user_info"]);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(9_000_000, true)]
    public void A_friend_is_raided_when_there_is_something_to_take(int coins, bool isTarget)
    {
        var game = Only(ESlot.loot);
        var friend = GameSetup.FirstPlayerId + 1;
        game.Login(friend);
        game.Rewrite(data => data["Coins"] = coins, friend);
        var client = game.Login().Ask("reqOnClientEnabled").Befriend(game.Login(friend));
        client.Ask("reqSpinButton", 1, 0, friend, 0, -1, 0).Ask("reqRaidTimeLordFromDBID", 1, 0, 0);
        // The record comes from the answer to the raid, which ends by announcing the next target.
        // A friend with 0 coins is passed over there.
        var next = (Dictionary<string, object>)client.Record("setTimeLord")["user_info"];
        Assert.Equal(isTarget, (ulong)next["dbid"] == friend);
    }

    /// <summary>The game proposes him now and then, as the table of chances says, and somebody who is on holiday can't spend what he has.</summary>
    [Fact]
    public void A_friend_who_just_plays_leaves_the_other_most_of_his_savings()
    {
        const ulong Friend = GameSetup.FirstPlayerId + 1;
        var game = new TestGame(allowsCheats: false);
        game.Login(Friend);
        game.Rewrite(data => data["Coins"] = 1_000_000, Friend);
        game.Login();
        // Seven days of 400 spins make 2800, far below this stock, so no spin is refused for want
        // of spins.
        game.Rewrite(data => data["Spins"] = 1_000_000);
        var (friend, client, chance) = (game.Login(Friend), game.Login(), new Random(1));
        client.Befriend(friend);
        var percent = game.Settings.sm_friend_raid_chance.Find(row => row.friends_count == 1)!.chance;
        var left = Enumerable.Range(0, 7).Select(_ =>
        {
            game.Pass(TimeSpan.FromDays(1));
            for (var spin = 0; spin < 400; spin++)
            {
                // The friend is named by chance at the rate of the settings, with a fixed seed.
                // The raid is asked after each spin, whatever it brought, and the tapped bag goes
                // round from 0 to 4.
                client.Ask("reqSpinButton", 1, 0, chance.Next(100) < percent ? Friend : 0, 0, -1, 0).Ask("reqRaidTimeLordFromDBID", 0, spin % 5, 0);
            }

            return friend["coins"];
        }).ToArray();
        // Of 1,000,000 coins more than 700,000 must be left after the first day and more than
        // 250,000 after the seventh. A failure prints the whole row of days.
        Assert.True(left[0] > 700_000 && left[^1] > 250_000, string.Join(' ', left));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_the_debug_panel_names_a_stranger_to_strike(bool allowsCheats)
    {
        const ulong Stranger = 15;
        var client = Only(ESlot.attack, allowsCheats).Login();
        // Without cheats the spin still works and brings a target, only not the one named.
        Assert.Equal(allowsCheats, Target(client.Ask("reqSpinButton", 1, Stranger, 0, 0, -1, 0)) == Stranger);
    }

    [Fact]
    public void Quorvin_makes_the_emptiest_bags_vanish()
    {
        var client = Helped(Only(ESlot.loot), HelperIDs.QUORVIN);
        for (var i = 0; i < 40; i++)
        {
            client.Spin().Ask("reqRaidTimeLordFromDBID", 1, 0, 0);
            var bags = ((List<object>)client.Record("onReqRaidTimeLordFromDBID")["tryes"]).Cast<ulong>().ToList();
            // The poorest of the first three bags must hold more than the richest of the last two,
            // so equal amounts fail as well.
            Assert.True(bags[..3].Min() > bags[3..].Max(), string.Join(' ', bags));
        }
    }

    [Fact]
    public void Belric_wins_a_second_strike_worth_as_much_as_the_first()
    {
        var client = Helped(Only(ESlot.attack), HelperIDs.BELRIC);
        var target = Target(client.Spin());
        // Strikes 0 and 1 each push coins and the third does not. The order matters, since each
        // strike uses up one of the two.
        Assert.All(new[] { 0, 1, 2 }, strike =>
            Assert.Equal(strike < 2, client.Ask("reqAttackEnemyFromDBID", target, strike, 29).Pushed.Contains("setCoins")));
    }

    [Fact]
    public void Tomvale_finds_the_bet_at_every_tenth_spin()
    {
        var client = Helped(Only(ESlot.coin), HelperIDs.TOMVALE);
        for (var spin = 1; spin <= 20; spin++)
        {
            // The stock is read before the spin. At spins 10 and 20 the bet of 2 leaves it
            // unchanged, at the others it falls by 2.
            var spins = client["spins"];
            client.Spin(2);
            Assert.Equal(spin % 10 == 0, client.Pushed.Contains("onTomvaleAction"));
            Assert.Equal(spins - (spin % 10 == 0 ? 0 : 2), client["spins"]);
        }
    }

    [Theory]
    [InlineData(ESlot.attack)]
    [InlineData(ESlot.loot)]
    public void A_win_left_open_is_paid_at_the_next_spin_or_login(ESlot kind)
    {
        var game = Only(kind);
        var client = game.Login();
        var coins = client["coins"];
        // The second spin pays the first win and leaves its own open. That one has to survive the
        // restart and is paid at the login.
        client.Spin().Spin();
        Assert.True(client["coins"] > coins);
        coins = client["coins"];
        game.Restart();
        client.Login();
        Assert.True(client["coins"] > coins);
        coins = client["coins"];
        // One more login with nothing open must not pay again.
        client.Login();
        Assert.Equal(coins, client["coins"]);
    }

    /// <summary>
    /// The change is applied whenever settings are created. Outcomes are judged by the kind of
    /// their first testData entry.
    /// </summary>
    private static TestGame Only(ESlot kind, bool allowsCheats = true) => new(
        settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != kind),
        allowsCheats);

    /// <summary>A player with spins enough and one helper at work.</summary>
    private static TestClient Helped(TestGame game, HelperIDs helper)
    {
        // The first login makes the state that is rewritten, the second loads it with the helper
        // already at work. The end lies so far ahead that time does not run out.
        game.Login();
        game.Rewrite(data => (data["Helpers"]!["Current"], data["Helpers"]!["End"], data["Spins"]) = ((int)helper, long.MaxValue, 1000));
        return game.Login();
    }

    private static ulong Target(TestClient client) =>
        (ulong)((Dictionary<string, object>)client.Record("setAttackEnemy")["user_info"])["dbid"];

    private static byte Result(TestClient client) => (byte)client.Record("onReqAttackEnemyFromDBID")["success"];
}
