/*
 * Plays clients that send whatever suits them: foreign prices, repeated orders, crowds of
 * accounts, oversized texts. Most tests follow one path: log in so that a stored player exists,
 * Rewrite his data, log in again to play with it, then repeat a request many times and compare
 * coins, spins or pushes with a bound. Chance is tamed by cutting the slot table down to the
 * outcomes a test needs, or by giving the others no chance. Where two players meet, the one who is
 * struck is watched through the isMeAchtung calls he receives.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>What a client that was changed by its player tries, and does not get.</summary>
public class HostileClientTests
{
    [Fact]
    public void Goods_are_sold_at_the_price_of_the_players_level_only()
    {
        var game = new TestGame();
        game.Login();
        // The coins are plenty for any of the offers tried, so a refusal can only come from the
        // level.
        game.Rewrite(data => (data["Level"], data["Coins"]) = (30, 10_000_000_000));
        var client = game.Login();
        var offers = game.Settings.store_offers.FindAll(offer => offer.asset_name == "commonchest");
        var sold = offers.FindAll(offer => client.Ask("buyStoreOffer", offer.id, "", 1, 0, 1f).Pushed.Contains("coins"));
        // Levels count from 0 in the player and from 1 in the offers: level 30 buys the offer that
        // begins at 31, and no other of the same name.
        Assert.Equal(31, Assert.Single(sold).level_min);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(9)]
    [InlineData(24)]
    public void A_capsule_costs_more_than_its_spins_win(int level)
    {
        var game = new TestGame();
        game.Login();
        // With no coins at the start, all that he has later was won. The far time keeps free spins
        // from being added, and half of the highest value leaves room for sums.
        game.Rewrite(data => (data["Level"], data["Spins"], data["Coins"], data["SpinsAddTime"]) = (level, 1_000_000, 0, long.MaxValue / 2));
        var client = game.Login();
        for (var i = 0; i < 3000; i++)
        {
            client.AskOnly("reqSpinButton", 1, 0, 0, 0, -1, 0);
        }

        // The divisor is the net loss of spins, so spins that were won back raise the worth of
        // each one that is gone.
        var worth = client["coins"] / (double)(1_000_000 - client["spins"]);
        var factor = CoinRounding.GetCoinsRewardMultipliyer(game.Settings.levels, level);
        // The offers count levels from 1, so level 0 looks for a range that holds 1.
        foreach (var offer in game.Settings.store_offers.Where(offer => offer.asset_name.EndsWith("chest") && offer.level_min <= level + 1 && level + 1 <= offer.level_max))
        {
            var chest = game.Settings.chests.Find(row => row.id == offer.entity_id)!;
            // A capsule's value is its coins, scaled to the level and rounded, and its spins at
            // their measured worth. If that passed the price, buying and spinning in turn would
            // make coins without end.
            Assert.InRange(CoinRounding.GetRoundedValue(chest.coins, factor) + (chest.spins * worth), 0, offer.price);
        }
    }

    [Fact]
    public void No_stranger_pushes_gifts_out_of_the_inbox()
    {
        var game = new TestGame();
        var victim = game.Login();
        game.Rewrite(data =>
        {
            // Sixty unopened gifts crowd the inbox before the strangers write.
            for (var i = 0; i < 60; i++)
            {
                data["Inbox"]!["Entries"]!.AsArray().Add(System.Text.Json.JsonSerializer.SerializeToNode(
                    new { Id = 1000 + i, Type = (int)EEventType.gift, From = 10, Time = 0, Amount = 1, IsUsed = false }));
            }
        });
        victim.Login();
        for (var i = 1ul; i < 4; i++)
        {
            game.Login(GameSetup.FirstPlayerId + i).Ask("reqSendInviteDBID", new[] { victim["dbid"] });
        }

        // A new invitation may not make room for itself by deleting a gift.
        Assert.DoesNotContain("delEvent", victim.Pushed);

        var other = game.Login(GameSetup.FirstPlayerId + 9);
        other.Forget();
        var stranger = game.Login(GameSetup.FirstPlayerId + 8);
        // Asking twice brings one letter, so a stranger cannot fill an inbox by repeating himself.
        stranger.Ask("reqSendInviteDBID", new[] { other["dbid"] }).Ask("reqSendInviteDBID", new[] { other["dbid"] });
        Assert.Equal(["addEvent"], other.Pushed);
    }

    [Fact]
    public void A_crowd_of_new_accounts_neither_buries_a_player_nor_keeps_his_friends_away()
    {
        var game = new TestGame();
        var victim = game.Login();
        victim.Forget();
        for (var i = 1ul; i <= 30; i++)
        {
            // Ten accounts that have not played are heard; from the eleventh on the answer is 2,
            // no room.
            Assert.Equal(i <= 10 ? 0 : 2, Ask(game.Login(GameSetup.FirstPlayerId + i)));
        }

        // Those who have played take their places, until all are taken by such players.
        for (var i = 31ul; i <= 41; i++)
        {
            // Ten more places are open to those who have gained a level: 31 to 40 get in, 41 does
            // not.
            Assert.Equal(i <= 40 ? 0 : 2, Ask(game.Login(GameSetup.FirstPlayerId + i).Ask("cheatsLevelUp")));
        }

        // The array has to be made now, since the victim's own requests below start his list of
        // calls anew.
        var letters = victim.Calls.Where(call => call.Method == "addEvent").Select(call => (IReadOnlyDictionary<string, object>)call.Args[0]).ToArray();
        Assert.Equal(20, letters.Length);

        // However many are turned down, no more of the others are heard that day.
        Array.ForEach(letters, letter => victim.Ask("reqUseEvent", letter["event_id"], false));
        // All letters are answered by now and this one is still refused, so the limit counts the
        // day's invitations and not those lying open.
        Assert.Equal(2, Ask(game.Login(GameSetup.FirstPlayerId + 42)));
        game.Pass(TimeSpan.FromDays(1));
        Assert.Equal(0, Ask(game.Login(GameSetup.FirstPlayerId + 42)));

        int Ask(TestClient one) => (byte)one.Ask("friendInviteAccept", victim["dbid"]).Called("onReqFriendInviteAccept")[0];
    }

    [Fact]
    public void An_events_bar_goes_on_where_it_was_after_a_look_at_the_regular_one()
    {
        // Only outcomes that begin with a coin pack remain, so each spin moves the bar on.
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.coin_pack));
        game.Login();
        game.Rewrite(data => (data["Level"], data["Spins"]) = (10, 1000));
        var client = game.Login();
        // Takes a bar that has yet to start, so that the clock can be moved forward to its first
        // second.
        var bar = game.Settings.events.Find(entry => entry.event_key == "fuel_1" && entry.start_time > game.Clock.GetUtcNow().ToUnixTimeSeconds())!;
        game.Pass(DateTimeOffset.FromUnixTimeSeconds(bar.start_time) - game.Clock.GetUtcNow());
        client.Ask("reqMFBCheck", bar.id);
        while (client["mfb_section"] == 0)
        {
            client.Spin();
        }

        // Asking for bar 0 shows the regular one; coming back must find the event's section kept
        // and not begun again.
        client.Ask("reqMFBCheck", 0).Ask("reqMFBCheck", bar.id);
        Assert.Equal(1, client["mfb_section"]);
    }

    /// <summary>However he asks for the bag: the raid that his tutorial orders brings what that promises, once.</summary>
    [Theory]
    [InlineData("reqRaidTimeLordFromDBIDFUE", 1_000_000, TutorialRaidPrize.Most)]
    [InlineData("reqRaidTimeLordFromDBID", 0, TutorialRaidPrize.Least)]
    public void A_beginner_who_never_finishes_has_no_endless_spins_nor_raids(string raid, int asked, ulong prize)
    {
        // Ordinary spins can only win nothing, so any coins seen below come from the ordered raid.
        var game = new TestGame(settings => settings.slots_balances_array.ForEach(row => row.chance = row.testData[0].kind == ESlot.nothing ? 1 : 0));
        game.Login();
        game.Rewrite(data => (data["Tutorial"]!["Mask"], data["SpinsAddTime"]) = (0, long.MaxValue / 2));
        var client = game.Login();
        var prizes = new List<long>();
        for (var i = 0; i < 300; i++)
        {
            // Each round claims the tutorial's free spin and orders a raid, 300 times over.
            client.Ask("reqAddFUESpin", 18).Ask("reqSpinButtonFUE", 2, (int)ESlot.loot, 1);
            var coins = client["coins"];
            // The indexer reads the coins after the raid, so the difference is this raid's prize
            // alone.
            prizes.Add(client.Ask(raid, 10, 0, asked)["coins"] - coins);
        }

        // The gifts of spins leave nothing behind, however often they were asked for.
        Assert.Equal(0, client["spins"]);
        // One raid of 300 pays. The client's own figure is held within bounds: 1,000,000 comes
        // down to Most, and 0 is raised to Least.
        Assert.Equal([(long)prize], prizes.Where(won => won > 0));
    }

    /// <summary>The program dies on the way to the strike: the tutorial begins again, and the strike is worth as much as it would have been.</summary>
    [Theory]
    [InlineData(ESlot.attack)]
    [InlineData(ESlot.loot)]
    public void A_strike_that_a_tutorial_orders_again_is_paid_then(ESlot outcome)
    {
        var game = new TestGame();
        game.Login();
        game.Rewrite(data => data["Tutorial"]!["Mask"] = 0);
        var client = game.Login();
        var coins = client["coins"];
        for (var kills = 0; kills < 4; kills++)
        {
            // The strike is ordered but not carried out before the program dies.
            client.Ask("reqSpinButtonFUE", 2, (int)outcome, 1);
            game.Kill();
            client = game.Login();
            // Logging in again must not pay the strike that was left open, nor charge for it.
            Assert.Equal(coins, client["coins"]);
        }

        client.Ask("reqSpinButtonFUE", 2, (int)outcome, 1);
        // The game picks the target, so the test has to read it from the stored strike before it
        // can answer.
        var target = (ulong)game.State()["Strikes"]!["Open"]!["Target"]!;
        client = outcome == ESlot.attack ? client.Ask("reqAttackEnemyFromDBID", target, 1, 0) : client.Ask("reqRaidTimeLordFromDBIDFUE", target, 0, TutorialRaidPrize.Most);
        Assert.True(client["coins"] > coins);
    }

    /// <summary>A tutorial that is taken up again shows its strike again, and who keeps his orders for later has none. One attack more follows the fuel bar's.</summary>
    [Theory]
    [InlineData(0, ESlot.attack, 2)]
    [InlineData(0, ESlot.spin, 0)]
    [InlineData(30, ESlot.spin, 0)]
    public void An_outcome_that_a_tutorial_orders_is_paid_once(int level, ESlot outcome, int paid)
    {
        // Only nothing can come up by chance, so each win counted below was ordered or follows
        // from the fuel bar.
        var game = new TestGame(settings => settings.slots_balances_array.ForEach(row => row.chance = row.testData[0].kind == ESlot.nothing ? 1 : 0));
        game.Login();
        game.Rewrite(data => (data["Tutorial"]!["Mask"], data["Level"], data["Spins"], data["SpinsAddTime"]) = (0x10000, level, 1000, long.MaxValue / 2));
        var client = game.Login().Ask("fueSetStages", 13, 1, 0);
        var wins = 0;
        for (var i = 0; i < 30; i++)
        {
            var (coins, spins) = (client["coins"], client["spins"]);
            client.Ask("reqSpinButtonFUE", 2, (int)outcome, 1);
            // Often no strike is open; then target 0 is sent, and that request too must win
            // nothing.
            client.Ask("reqAttackEnemyFromDBID", game.State()["Strikes"]!["Open"]?["Target"]?.GetValue<ulong>() ?? 0, 1, 0);
            // A spin costs at least one, so spins that have not fallen are a win as much as coins
            // that have risen.
            wins += client["coins"] > coins || client["spins"] >= spins ? 1 : 0;
        }

        // The ordered attack may pay twice in thirty rounds, once for itself and once through the
        // bar; an order for spins never pays.
        Assert.Equal(paid, wins);
    }

    /// <summary>Coins could be sent to and fro between two accounts, and become more each time.</summary>
    [Fact]
    public void A_rich_second_account_is_no_better_to_raid_than_a_bot()
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.loot));
        game.Login(GameSetup.FirstPlayerId + 1);
        // A billion coins make the second account far richer than any raid at the raider's level
        // could pay.
        game.Rewrite(data => data["Coins"] = 1_000_000_000, GameSetup.FirstPlayerId + 1);
        var client = game.Login().Befriend(game.Login(GameSetup.FirstPlayerId + 1));
        var most = 0L;
        for (var i = 0; i < 40; i++)
        {
            // The fourth argument asks for the rich friend as the target of the raid.
            var coins = client.Ask("reqSpinButton", 1, 0, GameSetup.FirstPlayerId + 1, 0, -1, 0)["coins"];
            most = Math.Max(most, client.Ask("reqRaidTimeLordFromDBID", 0, 0, 0)["coins"] - coins);
        }

        // The best of forty raids is tied to the raider's own level row: seven tenths of its
        // max_raid times the multiplier. The friend's billion does not enter into it.
        Assert.Equal(game.Settings.levels[0].max_raid * 0.7 * game.Settings.multiplier_raid, most);
    }

    [Fact]
    public void New_content_is_thanked_for_once()
    {
        var game = new TestGame();

        // Whoever begins with it has missed nothing.
        Assert.Equal([false, false], Enumerable.Range(0, 2).Select(_ => IsThanked(isTold: false)));
        // The new version takes effect with the restart, so the player comes back to content that
        // he has not seen.
        game.ContentVersion = 5;
        game.Restart();
        // The three visits run in order: the first is told of version 5 and rewarded, the two
        // after it are neither.
        Assert.Equal([true, false, false], new[] { true, false, false }.Select(IsThanked));

        bool IsThanked(bool isTold)
        {
            // A day passes before each visit, so thanks that came back daily would show.
            game.Pass(TimeSpan.FromDays(1));
            var client = game.Login().Ask("reqOnClientEnabled");
            Assert.Equal(isTold ? [5U] : [], client.Calls.Where(call => call.Method == "setClientBundleVersion").SelectMany(call => call.Args));
            return client.Ask("reqUpgradeBundlesReward").IsRewarded;
        }
    }

    [Fact]
    public void A_place_for_films_has_no_more_of_them_for_who_names_other_rows()
    {
        var game = new TestGame();
        var client = game.Login();
        // Several rows describe the same place, and a client may name any of them.
        var rows = game.Settings.ad_placement.FindAll(row => row.placement == PlacementType.exit_from_the_shop_placement && row.network == 0);
        // Moves on to midnight, so that the 23 hourly rounds below stay within one day.
        game.Pass(TimeSpan.FromHours(24) - game.Clock.GetUtcNow().TimeOfDay);
        var films = 0;
        for (var hour = 0; hour < 23; hour++)
        {
            // A film counts if it brings a reward or spins, whichever of the place's rows was
            // named.
            films += rows.Count(row => client.Ask("reqVideoViewCompleted", row.id, 1).IsRewarded || client.Calls.Exists(call => call.Method == "setSpins"));
            game.Pass(TimeSpan.FromHours(1));
        }

        // The total over all rows must be one row's daily number. A count kept for each row would
        // give a multiple of it.
        Assert.Equal(rows[0].ads_per_day, films);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0x7fffffff, true)]
    public void A_beginner_is_neither_struck_nor_robbed(int tutorials, bool isHarmed)
    {
        // Each spin is an attack or a raid, so thirty rounds give the robber many chances at both.
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind is not (ESlot.attack or ESlot.loot)));
        var victimId = GameSetup.FirstPlayerId + 1;
        game.Login(victimId);
        game.Rewrite(data => (data["Tutorial"]!["Mask"], data["Village"]!["Buildings"], data["Coins"]) = (tutorials, 0x22222, 9_000_000), victimId);
        var victim = game.Login(victimId);
        var robber = game.Login().Befriend(victim);
        for (var i = 0; i < 30; i++)
        {
            // He names the victim for both kinds of strike and then sends both requests, since he
            // cannot tell which outcome came up; i % 5 goes round the buildings.
            robber.Ask("reqSpinButton", 1, victimId, victimId, 0, -1, 0)
                .Ask("reqAttackEnemyFromDBID", victimId, i % 5, 29).Ask("reqRaidTimeLordFromDBID", victimId, 0, 0);
        }

        // The tutorials decide both: with none done, the buildings and coins keep the values
        // written above; with all bits set, both must have suffered.
        Assert.Equal((isHarmed, isHarmed), (victim["buildings"] != 0x22222, victim["coins"] < 9_000_000));
    }

    /// <summary>Spins can be bought without end. Who does not come back is struck no more.</summary>
    [Fact]
    public void Nobody_razes_a_friends_island_in_a_day_nor_while_he_is_away()
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind is not (ESlot.attack or ESlot.loot)));
        var victimId = GameSetup.FirstPlayerId + 1;
        game.Login(victimId);
        game.Rewrite(data => (data["Village"]!["Buildings"], data["Coins"], data["Stars"]) = (0x44444, 9_000_000, 20), victimId);
        game.Login();
        // The robber's spins are as good as endless, so they cannot be what stops him.
        game.Rewrite(data => data["Spins"] = 1_000_000);
        var victim = game.Login(victimId);
        var robber = game.Login().Befriend(victim);
        // Four rounds on one game, run in order. Twelve strikes land on the first day, none more
        // that same day, none on the next while the victim stays away, and twelve again once he is
        // back.
        Assert.Equal([12, 0, 0, 12], new[] { (0, true), (0, true), (1, false), (0, true) }.Select(((int Days, bool IsBack) time) =>
        {
            game.Pass(TimeSpan.FromDays(time.Days));
            if (time.IsBack)
            {
                // Any request of the victim's own shows that he has come back; ping is enough.
                victim.Ask("ping");
            }

            victim.Forget();
            // A hundred tries are far more than the twelve that may land.
            for (var i = 0; i < 100; i++)
            {
                robber.Ask("reqSpinButton", 1, victimId, victimId, 0, -1, 0)
                    .Ask("reqAttackEnemyFromDBID", victimId, i % 5, 29).Ask("reqRaidTimeLordFromDBID", victimId, 0, 0);
            }

            // The list was emptied at the start of the round, so only this round's strikes are
            // counted.
            return victim.Calls.Count(call => call.Method == "isMeAchtung");
        }));
    }

    /// <summary>Raids pay by the raider's level.</summary>
    [Theory]
    [InlineData(6_000_000, 3, 2)]
    [InlineData(6_000_000, 20, 2)]
    [InlineData(700_000, 3, 4)]
    [InlineData(700_000, 8, 4)]
    public void No_friend_empties_the_purse_of_who_is_far_behind(int purse, int robbersLevel, int part)
    {
        // Raids alone remain, so the purse shrinks by nothing but robbery.
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.loot));
        var victimId = GameSetup.FirstPlayerId + 1;
        game.Login(victimId);
        game.Rewrite(data => (data["Level"], data["Coins"]) = (3, purse), victimId);
        game.Login();
        // The raider is once at the victim's level, 3, and once far above it, where his raids
        // would pay more.
        game.Rewrite(data => (data["Level"], data["Spins"]) = (robbersLevel, 1_000_000));
        var victim = game.Login(victimId);
        var robber = game.Login().Befriend(victim);
        for (var i = 0; i < 100; i++)
        {
            robber.Ask("reqSpinButton", 1, victimId, victimId, 0, -1, 0).Ask("reqRaidTimeLordFromDBID", victimId, i % 5, 0);
        }

        // A purse of 6,000,000 must keep at least 3,000,000, one of 700,000 at least 175,000. The
        // upper bound of 98 percent proves that raids did take something.
        Assert.InRange(victim["coins"], purse / part, purse * 98 / 100);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_was_sent_away_or_has_gone_strikes_no_more(bool isSentAway)
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind is not (ESlot.attack or ESlot.loot)), allowsCheats: false);
        ulong[] ids = [GameSetup.FirstPlayerId, GameSetup.FirstPlayerId + 1];
        // Both get the same goods and spins, because each is robber and victim in turn.
        foreach (var id in ids)
        {
            game.Login(id);
            game.Rewrite(data => (data["Village"]!["Buildings"], data["Coins"], data["Spins"]) = (0x44444, 9_000_000, 100_000), id);
        }

        var robber = game.Login(ids[0]);
        var victim = game.Login(ids[1]).Befriend(robber);
        // First shows that both can strike each other as friends; without that, the silence after
        // the parting would prove nothing.
        Assert.Equal((true, true), (Hunt(robber, ids[1], victim), Hunt(victim, ids[0], robber)));
        (isSentAway ? victim : robber).Ask("reqRemoveFriend", ids[isSentAway ? 0 : 1]);
        // A new day opens the daily allowance again, so a used-up limit cannot be what holds the
        // robber back.
        game.Pass(TimeSpan.FromDays(1));
        Assert.False(Hunt(robber, ids[1], victim));

        // True if any of forty rounds harmed the victim. The list is emptied first, so earlier
        // strikes do not count.
        static bool Hunt(TestClient robber, ulong target, TestClient victim)
        {
            victim.Forget();
            for (var i = 0; i < 40; i++)
            {
                // Besides naming the target when he spins, the robber tries to turn a strike that
                // is already open towards it.
                robber.Ask("reqSpinButton", 1, target, target, 0, -1, 0).Ask("reqChangeAttackEnemyFromDBID", target)
                    .Ask("reqAttackEnemyFromDBID", target, i % 5, 29).Ask("reqRaidTimeLordFromDBID", target, 0, 0);
            }

            // The second argument tells who struck. Only this robber counts, so that a strike by
            // somebody else is not taken for his.
            return victim.Calls.Exists(call => call.Method == "isMeAchtung" && (ulong)((IReadOnlyDictionary<string, object>)call.Args[1])["dbid"] == (ulong)robber["dbid"]);
        }
    }

    /// <summary>Else a strike that was kept back until then would give the other a right to revenge, and that one the right to strike again.</summary>
    [Fact]
    public void A_raid_that_was_begun_among_friends_pays_as_shown_and_robs_nobody_when_they_have_parted()
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.loot), allowsCheats: false);
        var victimId = GameSetup.FirstPlayerId + 1;
        game.Login(victimId);
        game.Rewrite(data => data["Coins"] = 300_000, victimId);
        var victim = game.Login(victimId);
        var robber = game.Login().Befriend(victim);
        // Opens a raid on the friend and leaves it unfinished; the next line makes sure that he
        // really is its target.
        robber.Ask("reqSpinButton", 1, 0, victimId, 0, -1, 0);
        Assert.Equal(victimId, ((IReadOnlyDictionary<string, object>)robber.Record("setAttackEnemy")["user_info"])["dbid"]);

        victim.Ask("reqRemoveFriend", robber["dbid"]);
        // The raid still offers the 150,000, half of the victim's 300,000, though they are no
        // longer friends.
        Assert.Equal(150_000, ((IReadOnlyList<object>)robber.Ask("reqRaidTimeLordFromDBID", 0, 0, 0).Record("onReqRaidTimeLordFromDBID")["tryes"]).Max(Convert.ToInt64));
        // The raider's prize is not taken from the victim, whose purse stays whole.
        Assert.Equal(300_000, victim["coins"]);
        Assert.DoesNotContain(victim.Calls, call => call.Method == "isMeAchtung");
    }

    [Fact]
    public void Accounts_made_in_masses_are_not_remembered()
    {
        var game = new TestGame();
        var client = game.Login();
        // 2,999 accounts come and go, and each is saved after its logout, so nothing unsaved is a
        // reason to keep it.
        for (var id = 1UL; id < 3000; id++)
        {
            game.Login(GameSetup.FirstPlayerId + id).Logout();
            game.Save();
        }

        // At most 1,100 may still be held, well under half of those who came.
        Assert.InRange((ulong)((IReadOnlyDictionary<string, object>)((IReadOnlyList<object>)client.Ask("reqClusterInfo").Called("onReqClusterInfo")[0])[0])["entitys"], 1UL, 1100UL);
        // The first player never logged out and must still be there, with his first launch counted
        // as 1.
        Assert.Equal(1, client.Ask("reqIncrementLaunchCounter")["launch_counter"]);
    }

    /// <summary>A player is written down whole with all that he does, and everybody waits for it.</summary>
    [Fact]
    public void Nobody_makes_his_player_heavy()
    {
        var game = new TestGame();
        var client = game.Login();
        var before = game.State().ToJsonString().Length;
        var pack = game.Settings.store_offers.Find(offer => offer.category_id == OfferCategory.StorePack_spins)!;
        for (var i = 0; i < 1000; i++)
        {
            // None of these ids was ever a friend, so a list of those sent away must not grow by
            // them.
            client.AskOnly("reqRemoveFriend", 1_000_000 + i);
        }

        for (var i = 0; i < 10; i++)
        {
            // A quotation mark grows when it is escaped in JSON, so each text would weigh more
            // than its 10,000 characters. The number at the end makes every text different.
            client.AskOnly("buyStoreOffer", pack.id, new string('"', 10_000) + i, 1, 0, 1f);
        }

        game.Save();
        // Ten such texts would be over 100,000 characters, and a thousand ids several thousand;
        // 2,000 more is all that is allowed.
        Assert.InRange(game.State().ToJsonString().Length, before, before + 2000);
    }

    /// <summary>
    /// An expected null means that the wish is refused and the old value stays. Blanks at the ends
    /// are cut off, and fifteen characters still pass. Of the numbered faces 31 is taken and 32 is
    /// not, and an address of a picture is refused.
    /// </summary>
    [Theory]
    [InlineData("reqChangeName", "name", "  Käpt'n  ", null)]
    [InlineData("reqChangeName", "name", " Юля 2 ", "Юля 2")]
    [InlineData("reqChangeName", "name", "Fifteen letters", "Fifteen letters")]
    [InlineData("reqChangeName", "name", "Sixteen letters!", null)]
    [InlineData("reqChangeName", "name", "Two  spaces", null)]
    [InlineData("reqChangeName", "name", "<b>", null)]
    [InlineData("reqChangeName", "name", " ", null)]
    [InlineData("reqChangeIcon", "icon", "%faq%31", "%faq%31")]
    [InlineData("reqChangeIcon", "icon", "%faq%32", null)]
    [InlineData("reqChangeIcon", "icon", "%faq%-1", null)]
    [InlineData("reqChangeIcon", "icon", "http://example.org/track.png", null)]
    public void Others_see_only_names_and_faces_that_are_meant_for_them(string method, string property, string wish, string? expected)
    {
        var client = new TestGame().Login();
        var before = client.Properties[property];
        // The property is pushed after a refusal too, so the client gets back the value that
        // really holds.
        Assert.Equal([property], client.Ask(method, wish).Pushed);
        Assert.Equal(expected ?? before, client.Properties[property]);
    }
}
