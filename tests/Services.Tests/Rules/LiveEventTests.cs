/*
 * Checks the calls and properties a client receives for daily gifts, the rewards calendar, the
 * fuel bar and the island bonus. Start logs a player in, rewrites the stored state and logs in
 * again, so a test begins with a client that has read the changed state. Next finds a coming event
 * in the settings and GoTo moves the game's clock there, which is how the tests enter events. What
 * is sent is read from the client's record of pushes and calls, and some rewards show only after
 * more time has passed.
 */
using System.Text.Json.Nodes;
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>Answers about live events and daily rewards. Their order matters: each screen reads what came before.</summary>
public class LiveEventTests
{
    /// <summary>
    /// Each row holds a request, the names expected in its answer, parted by spaces, and the
    /// request's arguments.
    /// </summary>
    [Theory]
    [InlineData("reqUseDailyBonus", "last_day_daily_bonus onReqUseDailyBonus drawReward", 0)]
    [InlineData("reqMissingResourcesReward", "missing_resources_reward_last_time setCoins coins drawReward", 0)]
    [InlineData("usePushGifts", "clearPushGifts initializePushGifts setCoins coins setSpins spins drawReward")]
    [InlineData("reqIncRewardsCalendarProgress", "setSpins spins drawRewardList")]
    [InlineData("reqIslandEventComplete", "drawReward bit_storage", true, 1)]
    [InlineData("reqVideoViewCompleted", "setSpins spins drawReward", 9, 1)]
    public void Answers_come_in_the_order_the_screens_read(string request, string order, params object[] args)
    {
        var (_, client) = Start(data =>
        {
            (data["Gifts"]!["Push"], data["Gifts"]!["MissingResourcesTime"]) = (new JsonArray(1), 0);
            // The win is tied to the island event the player's state already holds, so that
            // reqIslandEventComplete finds something to pay. It is cloned because the node still
            // belongs to its old parent.
            data["IslandBonus"]!["Wins"] = new JsonObject { ["1"] = new JsonObject { ["Event"] = data["Events"]!["MarkEvents"]!["island_1"]!.DeepClone() } };
        });
        client.Ask(request, args);
        // Other pushes may stand between the names. A missing name gives -1: places 0, 3, -1 are
        // not ascending, and the check on the first place catches a list that begins with -1.
        var places = order.Split(' ').Select(name => client.Pushed.IndexOf(name)).ToList();
        Assert.True(places[0] >= 0 && places.SequenceEqual(places.Order()) && places.Distinct().Count() == places.Count, string.Join(' ', client.Pushed));
    }

    [Fact]
    public void The_calendars_next_day_is_news_after_its_reward_has_shown()
    {
        var (game, client) = Start(data => data["Daily"]!["CalendarProgress"] = 2);
        client.Ask("reqIncRewardsCalendarProgress");
        Assert.Equal([SettingRewardType.weeks_reward_calendar, SettingRewardType.reward_calendar], Rewards(client).Select(TypeOf));
        // The new progress must not come along with the reward; two seconds later it is there, 3
        // after the 2 set above.
        Assert.DoesNotContain("rewards_calendar_progress", client.Pushed);
        game.Pass(TimeSpan.FromSeconds(2));
        Assert.Equal((3L, 1L), (client["rewards_calendar_progress"], client["rewards_calendar_weeks_progress"]));
        // One short of the calendar's last day, so the next request completes it. The login after
        // that must show 0, a calendar begun anew.
        game.Rewrite(data => (data["Daily"]!["CalendarProgress"], data["Daily"]!["CalendarDay"]) = (game.Settings.rewards_calendar_main_progress[^1].day - 1, 0));
        client.Login();
        client.Ask("reqIncRewardsCalendarProgress").Login();
        Assert.Equal(0, client["rewards_calendar_progress"]);
    }

    [Fact]
    public void An_events_bar_takes_the_player_in_counts_all_that_he_wins_and_gives_him_back()
    {
        // Only outcomes whose first symbol is a coin pack stay in the settings, and the spins have
        // to last until the bar is full, as the loop below ends only then.
        var (game, client) = Start(
            data => (data["Level"], data["Spins"]) = (10, 10_000),
            settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.coin_pack));
        var bar = Next(game, GameEventType.FuelBar, "fuel_1");
        GoTo(game, bar.start_time);
        Assert.Equal(bar.id, client["mfb_cur"]);
        client.Ask("reqMFBCheck", bar.id);
        Assert.Equal([(short)bar.id, (ushort)0, (ushort)0, 1], client.Called("setMFB"));

        var row = game.Settings.main_fuel_bars.Find(row => row.event_key == bar.event_key)!;
        // Running totals over all spins: sections paid out, and units won according to setMFBpart.
        var (sections, units) = (0, 0);
        while (client["mfb_cur"] != 0)
        {
            client.Spin(10);
            sections += client.Calls.Count(call => call.Method == "drawReward" && TypeOf(call.Args[0]) == SettingRewardType.fuel_bar);
            units += (short)client.Called("setMFBpart")[0];
            // Progress counts within the current section. If the first section took 100 units and
            // 130 were won, it must read 30. Once the bar is over there is no progress left to
            // compare.
            Assert.True(client["mfb_cur"] == 0 || client["mfb_progress"] == units - row.sections.Take(sections).Sum(section => section.amount));
            Assert.Equal(0, client.Called("setMFB")[3]);
            // The section's reward has to be sent before the answer to the spin, so the answer
            // must be the last of the two.
            Assert.Equal("onReqSpinButton", client.Pushed.Last(name => name is "drawReward" or "onReqSpinButton"));
        }

        Assert.Equal(row.sections.Count, sections);
        client.Ask("reqMFBCheck", bar.id);
        Assert.Equal((short)0, client.Called("setMFB")[0]);
        // Clears the record, so that what follows comes from passing time alone. The closing
        // reward must be absent after 2 seconds and present after 6.
        client.Forget();
        game.Pass(TimeSpan.FromSeconds(2));
        Assert.Empty(client.Pushed);
        game.Pass(TimeSpan.FromSeconds(4));
        Assert.Equal(SettingRewardType.fuel_bar_end, TypeOf(client.Called("drawReward")[0]));
    }

    /// <summary>
    /// The second round only holds if the first round's mark was cleared for the new event, since
    /// both begin with storage bits of 0 and end with 2.
    /// </summary>
    [Fact]
    public void An_island_bonus_is_paid_once_per_event_and_its_popup_always_gets_an_answer()
    {
        var (game, client) = Start();
        for (var round = 0; round < 2; round++)
        {
            var bonus = Next(game, GameEventType.Island, "island_1");

            // The second time the player is at the place before the event begins.
            GoTo(game, bonus.start_time + (round == 0 ? 60 : -60));
            client.Ask("cheatsLevelUp");
            // In the second round the clock goes from 60 seconds before the start to 120 seconds
            // after it, so the event begins while the player is logged in.
            game.Pass(TimeSpan.FromMinutes(3));
            Assert.Equal(0UL, Bits(client));
            game.Rewrite(data => data["Village"]!["Buildings"] = 0x45555);
            client.Login();
            client.Ask("cheatsSetCoins", 500_000_000).Ask("reqBuildingUp", 4, 0x45555);
            var coins = client["coins"];
            Assert.True(client.Ask("reqIslandEventComplete", true, 1)["coins"] > coins);
            coins = client["coins"];
            // A repeated claim still draws a reward for the popup to close on, but the coins stay
            // as they were.
            Assert.Contains("drawReward", client.Ask("reqIslandEventComplete", true, 1).Pushed);
            Assert.Equal((coins, 2UL), (client["coins"], Bits(client)));
        }

        // Convert is used because the boxed number's type need not be ulong, and a direct cast
        // would throw.
        static ulong Bits(TestClient client) => Convert.ToUInt64(((IReadOnlyList<object>)client.Properties["bit_storage"])[1]);
    }

    [Fact]
    public void A_bonus_of_last_week_leaves_this_weeks_open()
    {
        var (game, client) = Start();
        // Won in one event and claimed in the next: the old win is still paid, and must not use up
        // the win that follows in the new event.
        var coins = Win();
        GoTo(game, Next(game, GameEventType.Island, "island_1").start_time + 60);
        Assert.True(client.Ask("reqIslandEventComplete", true, 1)["coins"] > coins);
        coins = Win();
        Assert.True(client.Ask("reqIslandEventComplete", true, 1)["coins"] > coins);

        // Nothing was won: the popup may close, and nothing flies.
        coins = client["coins"];
        client.Ask("reqIslandEventComplete", true, 2);
        Assert.Empty((IEnumerable<object>)client.Record("drawReward")["elements"]);
        Assert.Equal(coins, client["coins"]);

        // Stays in a running event and otherwise goes 60 seconds into the next one, so the second
        // call wins in the event the test has just entered. Returns the coins after the building
        // was paid, as the base for judging the claim.
        long Win()
        {
            if (!game.Settings.events.Exists(entry => entry.event_key == "island_1" && entry.start_time <= Now() && Now() < entry.end_time))
            {
                GoTo(game, Next(game, GameEventType.Island, "island_1").start_time + 60);
            }

            client.Ask("cheatsLevelUp");
            game.Rewrite(data => data["Village"]!["Buildings"] = 0x45555);
            client.Login();
            return client.Ask("cheatsSetCoins", 500_000_000).Ask("reqBuildingUp", 4, 0x45555)["coins"];
        }

        long Now() => game.Clock.GetUtcNow().ToUnixTimeSeconds();
    }

    /// <summary>Too late in its event for the client to offer a bonus, the rules count a win all the same, and nobody claims it.</summary>
    [Fact]
    public void A_bonus_pays_what_its_own_island_promised_and_not_an_earlier_one()
    {
        var (game, client) = Start();
        // Each call moves on to a later event, so two wins at different levels are open when the
        // claim is made.
        Win(level: 5);
        Win(level: 20);
        var (coins, bonus) = (client["coins"], game.Settings.islands.Find(row => row.id == 1)!.ureward);
        // The island's base coins, scaled for level 20 and rounded. The exact sum shows that
        // nothing of the level 5 win is mixed in.
        var promised = CoinRounding.GetRoundedValue(bonus.coins, CoinRounding.GetCoinsRewardMultipliyer(game.Settings.levels, 20));
        Assert.Equal(coins + (long)promised, client.Ask("reqIslandEventComplete", true, 1)["coins"]);

        void Win(int level)
        {
            GoTo(game, Next(game, GameEventType.Island, "island_1").start_time + 60);
            client.Ask("cheatsLevelUp");
            // Comes after cheatsLevelUp, so the level asked for is the one that counts.
            game.Rewrite(data => (data["Level"], data["Village"]!["Buildings"]) = (level, 0x45555));
            client.Login();
            client.Ask("cheatsSetCoins", 500_000_000).Ask("reqBuildingUp", 4, 0x45555);
            // Whatever arrives within this minute is in the balance before the test reads it.
            game.Pass(TimeSpan.FromSeconds(60));
        }
    }

    /// <summary>
    /// The design changes the settings before the game exists, the change touches the saved player.
    /// It runs after the level is set to 5 and may therefore replace it, as the fuel bar test does
    /// with 10.
    /// </summary>
    private static (TestGame Game, TestClient Client) Start(Action<JsonNode>? change = null, Action<SettingsDocument>? design = null)
    {
        var game = new TestGame(design);
        game.Login();
        game.Rewrite(data =>
        {
            data["Level"] = 5;
            change?.Invoke(data);
        });
        return (game, game.Login());
    }

    /// <summary>
    /// The earliest event that starts strictly later than now, so repeated calls after GoTo walk
    /// from one event to the next. With none left the result is null and the caller fails on its
    /// start time.
    /// </summary>
    private static GameEvent Next(TestGame game, GameEventType type, string key) =>
        game.Settings.events.Where(entry => entry.type == type && entry.event_key == key && entry.start_time > game.Clock.GetUtcNow().ToUnixTimeSeconds())
            .MinBy(entry => entry.start_time)!;

    /// <summary>
    /// Pass takes a span, so the Unix time becomes a distance from the game's clock: at 1000, a
    /// target of 1060 passes 60 seconds.
    /// </summary>
    private static void GoTo(TestGame game, long time) => game.Pass(DateTimeOffset.FromUnixTimeSeconds(time) - game.Clock.GetUtcNow());

    private static IEnumerable<object> Rewards(TestClient client) => (IEnumerable<object>)client.Called("drawRewardList")[0];

    /// <summary>
    /// Unboxing must name the value's own type, so the cast goes through short before the enum.
    /// </summary>
    private static SettingRewardType TypeOf(object reward) => (SettingRewardType)(short)((IReadOnlyDictionary<string, object>)reward)["type"];
}
