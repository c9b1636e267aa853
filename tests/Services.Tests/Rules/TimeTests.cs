/*
 * Checks what the rules do as time goes by: refills, visits, daily things, quests, tournaments,
 * helpers and adverts. TestGame.Pass moves the manual clock and lets each online client keep time,
 * whereas Clock.Advance moves it for players who are away. SetBack and Jump stand for a machine
 * whose clock is wrong, and there the rules must neither lock a player out nor pay twice for the
 * same time. The expected pushes are those since the last Ask, Login or Forget, because Pass
 * itself clears nothing.
 */
using System.Text.Json.Nodes;
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class TimeTests
{
    /// <summary>
    /// Five spins come back every 600 seconds, up to 50. One second less must push nothing at all.
    /// </summary>
    [Fact]
    public void Spins_come_back_up_to_the_ceiling_also_while_the_player_is_away()
    {
        var game = new TestGame();
        var client = game.Login();
        client.Ask("cheatsSetSpins", 0).Forget();
        game.Pass(TimeSpan.FromSeconds(599));
        Assert.Empty(client.Pushed);
        game.Pass(TimeSpan.FromSeconds(1));
        Assert.Equal(["spins_add_time", "setSpins", "spins"], client.Pushed);
        Assert.Equal(5, client["spins"]);
        Assert.Equal(client["spins_add_time"], game.Clock.GetUtcNow().ToUnixTimeSeconds() + 600);

        client.Logout();
        // The player is offline, so only the clock moves. Thirty-five minutes hold three full
        // periods, which is 15 spins on top of the 5 he had.
        game.Clock.Advance(TimeSpan.FromMinutes(35));
        game.Restart();
        client.Login();
        Assert.Equal(20, client["spins"]);
        game.Pass(TimeSpan.FromDays(30));
        Assert.Equal(50, client["spins"]);
        // A stock above the ceiling is neither cut down to 50 nor added to.
        client.Ask("cheatsSetSpins", 400);
        game.Pass(TimeSpan.FromDays(1));
        Assert.Equal(400, client["spins"]);
    }

    /// <summary>Whether the game waits behind other windows or is closed; once each few hours, and not without end.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_island_left_alone_has_visitors(bool isOpen)
    {
        var game = new TestGame();
        var client = game.Login();
        client.Ask("cheatsLevelUp").Ask("cheatsLevelUp").Ask("cheatsSetCoins", 1_000_000);
        // Returns how many entries the inbox holds in all, not just those of this absence. The
        // expected 0, 2 and 5 therefore mean two new visits after nine hours and only three more
        // after nine days.
        int VisitsAfter(TimeSpan away)
        {
            if (isOpen)
            {
                // It keeps the place on the race's button up to date meanwhile.
                game.Pass(TimeSpan.FromHours(3));
                // A request in the middle of the wait must not change the count, since both cases
                // expect the same numbers.
                client.Ask("reqTournamentBoard");
                game.Pass(away - TimeSpan.FromHours(3));
            }
            else
            {
                client.Logout();
                game.Clock.Advance(away);
                client.Login();
            }

            // The ping lets the rules catch up, and the count is then read from the saved state.
            client.Ask("ping");
            game.Save();
            return game.State()["Inbox"]!["Entries"]!.AsArray().Count;
        }

        Assert.Equal(0, VisitsAfter(TimeSpan.FromHours(3)));
        Assert.Equal(2, VisitsAfter(TimeSpan.FromHours(9)));
        Assert.Equal(5, VisitsAfter(TimeSpan.FromDays(9)));
    }

    [Fact]
    public void Potions_charge_the_chosen_helper_and_another_choice_loses_the_charge()
    {
        // The reward is set to two epic potions, so that there is something to eat twice.
        var game = new TestGame(settings => settings.reward_end_of_spins.ureward = new() { potion_type = PotionType.epic, potion_amount = 2 }, withTutorials: true);
        var client = game.Login();
        client.Ask("cheatsLevelUp").Ask("reqEndOfSpinsReward").Ask("ping").Ask("reqEatFood", 2);
        // With no helper chosen the request only sends the foods back and starts no charge.
        Assert.Equal(["helper_foods"], client.Pushed);

        client.Ask("setHelper", 1).Ask("reqEatFood", 2).Ask("reqEatFood", 2);
        // Pushed holds only the second meal here. The end time has to reach the client before the
        // start time.
        Assert.True(client.Pushed.IndexOf("helper_end_time") < client.Pushed.IndexOf("helpers_start_time"));
        // The two charges add up, and the clock has not moved in between, so the end is exactly
        // two helper times away.
        Assert.Equal(2 * game.Settings.helper_time, client["helper_end_time"] - game.Clock.GetUtcNow().ToUnixTimeSeconds());
        client.Ask("cheatsWorldComlete").Ask("setHelper", 2);
        Assert.Equal((2L, 0L), (client["helper_current"], client["helper_end_time"]));
    }

    [Fact]
    public void Daily_things_come_once_a_day()
    {
        var game = new TestGame(settings => settings.level_rewards_calendar = 0);
        var client = game.Login();
        Assert.Contains("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
        // A second request on the same day is answered with the day alone, so the client learns
        // why it got nothing.
        Assert.Equal(["last_day_daily_bonus"], client.Ask("reqUseDailyBonus", 0).Pushed);
        Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyBonus", 1).Pushed);
        Assert.Equal("drawRewardList", client.Ask("reqIncRewardsCalendarProgress").Pushed.First(name => name.StartsWith("draw")));
        Assert.Equal(["rewards_calendar_last_day"], client.Ask("reqIncRewardsCalendarProgress").Pushed);

        // The clock starts shortly before midnight, so 31 minutes reach the next day. It is the
        // change of day that counts, not 24 hours.
        game.Pass(TimeSpan.FromMinutes(31));
        Assert.Contains("onReqUseDailyBonus", client.Ask("reqUseDailyBonus", 0).Pushed);
        Assert.Contains("drawRewardList", client.Ask("reqIncRewardsCalendarProgress").Pushed);
    }

    [Fact]
    public void Quests_count_what_the_player_does_and_pay_once()
    {
        // Only quests for 40 spins are left, which makes the number of rounds below exact.
        var game = new TestGame(settings => settings.daily_quests.RemoveAll(quest => quest.type != QuestType.daily_quest_type_sm_spins || quest.param1 != 40));
        var client = game.Login();
        client.Ask("cheatsLevelUp").Ask("cheatsLevelUp").Ask("cheatNewDailyQuests").Ask("cheatsSetSpins", 400);
        var quest = game.Settings.daily_quests[0].id;
        // Action 2 asks for the reward, and before the goal is reached it gives none.
        Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyQuest", quest, 2).Pushed);
        for (var i = 0; i < 40; i++)
        {
            client.Spin();
        }

        // The fortieth spin completes the quest, and its update comes after everything else the
        // spin pushes.
        Assert.Equal("updateDailyQuest", client.Pushed[^1]);
        Assert.Contains("drawReward", client.Ask("reqUseDailyQuest", quest, 2).Pushed);
        Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyQuest", quest, 2).Pushed);
        // An action the rules do not know is passed over without any push.
        Assert.Empty(client.Ask("reqUseDailyQuest", quest, 8).Pushed);
        Assert.Contains("drawReward", client.Ask("reqUseDailyQuestMainProgress").Pushed);
        Assert.False(client.Ask("reqUseDailyQuestMainProgress").IsRewarded);
    }

    /// <summary>Whoever finds nothing else from his friends is asked to open it all the same.</summary>
    [Fact]
    public void A_friends_statue_counts_as_his_gift()
    {
        var game = new TestGame(settings => settings.daily_quests.RemoveAll(quest => quest.type != QuestType.daily_quest_type_receive_gift));
        game.Login();
        // The gift is written straight into the saved inbox, together with level 3. The statue
        // comes from player 10 under the id that is used below.
        game.Rewrite(data => (data["Level"], data["Inbox"]!["Entries"]) = (3, new JsonArray(new JsonObject
        {
            ["Id"] = 1001,
            ["Type"] = (int)EEventType.gift_statues,
            ["From"] = 10,
            ["Time"] = 0,
            ["Amount"] = 1,
            ["IsUsed"] = false,
        })));
        // The quest has to be there before the gift is opened, or the opening would not be
        // counted.
        var client = game.Login().Ask("cheatNewDailyQuests").Ask("reqUseEvent", 1001, true);
        Assert.Equal("updateDailyQuest", client.Pushed[^1]);
        Assert.Contains("drawReward", client.Ask("reqUseDailyQuest", game.Settings.daily_quests[0].id, 2).Pushed);
    }

    [Fact]
    public void A_quest_that_was_exchanged_after_it_counted_holds_up_nothing()
    {
        var game = new TestGame(settings =>
        {
            // Of the types below the spin quests only the star quest stays. A goal of 1000 keeps
            // the quests from being completed on the way.
            settings.daily_quests.RemoveAll(quest => quest.type is < QuestType.daily_quest_type_sm_spins and not QuestType.daily_quest_type_add_stars);
            settings.daily_quests.ForEach(quest => quest.param1 = 1000);
            settings.levels.ForEach(level => level.ureward = new UReward { statue_amount = 5 });
        });
        var client = game.Login();
        var counted = game.Settings.daily_quests.Find(quest => quest.type == QuestType.daily_quest_type_add_stars)!.id;
        client.Ask("cheatsWorldComlete").Ask("ping");
        // Quests are drawn anew until the star quest is among them. Only the answer to the latest
        // draw is looked at.
        do
        {
            client.Ask("cheatNewDailyQuests");
        }
        while (!client.Calls.Exists(call => call.Method == "addDailyQuest" && IdOf(call.Args[0]) == counted));
        game.Pass(TimeSpan.FromSeconds(3));

        // Action 1 exchanges the quest, and the update then carries the id of another one.
        client.Ask("reqUseDailyQuest", counted, 1);

        Assert.NotEqual(counted, IdOf(client.Called("updateDailyQuest")[1]));
        // A ping answered by onPing alone shows that no update of the exchanged quest is still
        // waiting.
        Assert.Equal(["onPing"], client.Ask("ping").Pushed);

        static int IdOf(object quest) => Convert.ToInt32(((IReadOnlyDictionary<string, object>)quest)["quest_id"]);
    }

    [Fact]
    public void A_tournament_begins_counts_ends_and_pays_by_the_kept_place()
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.tournament));
        var client = game.Login();
        var first = client["tc_id"];
        // Waits for another tournament than the one at login. An id of 0 means that none is
        // running, so it is waited out too.
        while (client["tc_id"] == first || client["tc_id"] == 0)
        {
            game.Pass(TimeSpan.FromHours(1));
        }

        Assert.Contains("setTournamentStarted", client.Pushed);
        for (var i = 0; i < 20; i++)
        {
            client.Spin();
        }

        // Each of the 20 spins lands on the tournament outcome and brings at least one symbol.
        Assert.True(client["t_symbols"] >= 20);
        var id = client["tc_id"];
        while (client["tc_id"] == id)
        {
            game.Pass(TimeSpan.FromHours(1));
        }

        // When the running id changes, t_id still names the tournament that ended, and the reward
        // is asked for that one.
        Assert.Equal(id, client["t_id"]);
        Assert.InRange((ulong)client.Called("setTournamentResult")[0], 1UL, 50UL);
        Assert.Contains("drawRewardList", client.Ask("reqUseTournamentReward", 1, 1).Pushed);
        Assert.DoesNotContain("drawRewardList", client.Ask("reqUseTournamentReward", 1, 1).Pushed);
    }

    [Fact]
    public void A_clock_that_was_years_ahead_locks_nobody_out()
    {
        var game = new TestGame(settings => (settings.rewards_calendar_enabled, settings.level_rewards_calendar) = (true, 0));
        var client = game.Login();
        var friend = game.Login(GameSetup.FirstPlayerId + 1);
        game.Pass(TimeSpan.FromDays(3000));
        // All of this is stored with times about 3000 days ahead, and each would block its next
        // use once the clock is right again.
        client.Ask("reqUseDailyBonus", 0).Ask("reqIncRewardsCalendarProgress").Ask("reqMissingResourcesReward", 0)
            .Befriend(friend).Ask("cheatsLevelUp").Ask("reqSendGift", friend["dbid"]).Ask("cheatsSetSpins", 0);

        game.Clock.SetBack(TimeSpan.FromDays(3000));
        client.Login();
        // Right after the correction nothing is paid yet. Otherwise setting the clock to and fro
        // would earn a bonus each time.
        Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
        game.Pass(TimeSpan.FromHours(49));
        Assert.Equal(50, client["spins"]);
        Assert.Contains("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
        Assert.Contains("drawRewardList", client.Ask("reqIncRewardsCalendarProgress").Pushed);
        Assert.Contains("drawReward", client.Ask("reqMissingResourcesReward", 0).Pushed);
        // Ask clears only the pushes of the client that asks, so the friend's have to be cleared
        // by hand.
        friend.Forget();
        client.Ask("reqSendGift", friend["dbid"]);
        Assert.Contains("addEvent", friend.Pushed);
    }

    [Fact]
    public void A_clock_that_was_ahead_neither_charges_a_helper_for_years_nor_holds_back_adverts()
    {
        var game = new TestGame(settings => settings.reward_end_of_spins.ureward = new() { potion_type = PotionType.epic, potion_amount = 1 }, withTutorials: true);
        var client = game.Login();
        client.Ask("cheatsLevelUp").Ask("reqEndOfSpinsReward").Ask("setHelper", 1);
        game.Pass(TimeSpan.FromHours(1)); // Past midnight, so that the clock is wrong by hours of the same day.
        var advert = game.Settings.ad_placement.First(place => place.placement == PlacementType.location_placement);
        game.Pass(TimeSpan.FromHours(20));
        // The potion and the advert are both used while the clock is 20 hours ahead, so their
        // times lie in the future after it is set back.
        client.Ask("reqEatFood", 2).Ask("reqVideoViewCompleted", advert.id, 1);

        game.Clock.SetBack(TimeSpan.FromHours(20));
        client.Ask("ping");
        // The charge left is one helper time, with a second of tolerance, and not one helper time
        // plus 20 hours.
        Assert.InRange(client["helper_end_time"] - client["server_time"], game.Settings.helper_time - 1, game.Settings.helper_time);
        // Twenty hours bring the clock back to the moment of the advert, and the cooldown is added
        // to that.
        game.Pass(TimeSpan.FromHours(20) + TimeSpan.FromSeconds(advert.cooldown));
        Assert.True(client.Ask("reqVideoViewCompleted", advert.id, 1).IsRewarded);
    }

    /// <summary>
    /// What is paid while the machine's clock is set ahead and back, again and again, also between two starts. In between it is set
    /// ahead by more than the day after which a wrong clock is forgiven.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(30, 1)]
    [InlineData(10_000, 1)]
    public void Time_that_has_been_lived_pays_once(int hoursAhead, int times)
    {
        var game = new TestGame(settings => settings.level_rewards_calendar = 0);
        var client = game.Login();
        client.Ask("reqUseDailyBonus", 0).Ask("reqIncRewardsCalendarProgress").Ask("cheatsSetSpins", 0);
        // Totals over all twelve rounds. One hour ahead is six periods of 5 spins, so 30 are
        // expected in all, where paying each round would give 360. Thirty hours ahead fill the
        // stock to 50 once.
        var (refilled, bonuses) = (0L, 0);
        for (var i = 0; i < 12; i++)
        {
            SetClock(hoursAhead);
            refilled += client["spins"];
            bonuses += client.Ask("reqUseDailyBonus", 0).IsRewarded ? 1 : 0;
            // Emptied again, so that the next round adds only spins that are really new.
            client.Ask("reqIncRewardsCalendarProgress").Ask("cheatsSetSpins", 0);
            SetClock(-hoursAhead);
            SetClock(25);
            // The refill of the 25 hours is thrown away and does not enter the total.
            client.Ask("cheatsSetSpins", 0);
            SetClock(-25);
            // Rounds 0, 3, 6 and 9 end with a restart, so what has been lived must be kept across
            // starts.
            if (i % 3 == 0)
            {
                game.Restart();
                client.Login();
            }
        }

        // The calendar went on by the day at the start, too.
        Assert.Equal((Math.Min(50, 30 * hoursAhead), times, times + 1), (refilled, bonuses, client["rewards_calendar_progress"]));

        void SetClock(int hours)
        {
            // Jumps in either direction, then lets the client keep time and ask once, so that the
            // rules notice the new clock before anything is read.
            game.Clock.Jump(TimeSpan.FromHours(hours));
            client.KeepTime();
            client.Ask("ping");
        }
    }

    [Fact]
    public void Adverts_pay_no_oftener_than_the_settings_say()
    {
        var game = new TestGame();
        var client = game.Login();
        game.Pass(TimeSpan.FromHours(1)); // Past midnight: the rest happens on one day.
        var row = game.Settings.ad_placement.First(place => place.placement == PlacementType.location_placement);
        // The last argument 0 pays nothing and does not use up the cooldown, as the next request
        // is paid at once.
        Assert.False(client.Ask("reqVideoViewCompleted", row.id, 0).IsRewarded);
        Assert.True(client.Ask("reqVideoViewCompleted", row.id, 1).IsRewarded);
        Assert.False(client.Ask("reqVideoViewCompleted", row.id + 1, 1).IsRewarded);
        // seen counts the views already paid today. With three a day, the rounds for 1 and 2 pay
        // and the one for 3 does not. Waiting exactly the cooldown is enough.
        for (var seen = 1; seen <= row.ads_per_day; seen++)
        {
            game.Pass(TimeSpan.FromSeconds(row.cooldown));
            Assert.Equal(seen < row.ads_per_day, client.Ask("reqVideoViewCompleted", row.id, 1).IsRewarded);
        }

        // The daily count starts afresh on the next day.
        game.Pass(TimeSpan.FromDays(1));
        Assert.True(client.Ask("reqVideoViewCompleted", row.id, 1).IsRewarded);
    }
}
