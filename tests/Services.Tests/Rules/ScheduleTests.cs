/*
 * Tests the calendar of events and what hangs on time: tournaments and their prizes, daily rewards
 * and the refill of spins. The first test checks the event lists that GameDesign creates for many
 * days; the others play through a TestGame whose clock they move. PlayTournament brings a player
 * from the start of a race to its end. In these tests t_id is the race whose result is shown or
 * awaited, and tc_id the one running now, 0 in the pause between two.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class ScheduleTests
{
    /// <summary>From a Tuesday in 2026, and from the weeks in which the events' numbers begin anew.</summary>
    [Theory]
    [InlineData(1767657600)]
    [InlineData(1814054400)]
    public void Something_runs_at_every_hour_for_more_than_a_year_and_no_event_clashes_with_its_kind(long start)
    {
        // Collects events over the 80 sampled days. An id met again must stand for an equal event,
        // because lists made on different days overlap.
        Dictionary<int, GameEvent> known = [];
        for (var day = 0; day < 400; day += 5)
        {
            var now = start + (day * 86400L);
            var events = GameDesign.Create(DateTimeOffset.FromUnixTimeSeconds(now)).events;
            Assert.Equal(events.Count, events.DistinctBy(entry => entry.id).Count());
            foreach (var entry in events)
            {
                // The ids have to fit a signed 16-bit number and leave 0 free.
                Assert.InRange(entry.id, 1, short.MaxValue);
                Assert.True(known.TryAdd(entry.id, entry) || known[entry.id] == entry, $"{entry.title} changed between two days");
            }

            // Offers alone may run side by side: the game chains them.
            foreach (var kind in events.Where(entry => entry.type != GameEventType.SpecialOffer).GroupBy(entry => entry.type))
            {
                var row = kind.OrderBy(entry => entry.start_time).ToArray();
                // Zipping the row with itself shifted by one pairs neighbours: three events give
                // two pairs. An event may start in the very second in which the last one ends.
                Assert.All(row.Zip(row.Skip(1)), pair => Assert.True(pair.First.end_time <= pair.Second.start_time, $"{pair.First.title} and {pair.Second.title}"));
                if (kind.Key is GameEventType.FuelBar or GameEventType.Tournament or GameEventType.Island)
                {
                    // These kinds must follow each other without gaps, tournaments with a pause of
                    // exactly 7,200 seconds. The list also has to reach from an event already over
                    // to one that starts more than 14 days ahead.
                    var pause = kind.Key == GameEventType.Tournament ? 2 * 3600 : 0;
                    Assert.All(row.Zip(row.Skip(1)), pair => Assert.Equal(pair.First.end_time + pause, pair.Second.start_time));
                    Assert.True(row[0].end_time <= now && row[^1].start_time > now + (14 * 86400));
                }
            }
        }
    }

    [Fact]
    public void A_result_waits_for_months_and_its_prize_is_still_found()
    {
        var game = new TestGame();
        var client = game.Login();
        var id = PlayTournament(game, client);
        client.Logout();

        game.Clock.Advance(TimeSpan.FromDays(200));
        game.RenewSettings();
        client.Login();
        // After 200 days the played race is gone from the settings, so its result has to hang on
        // another tournament of the present list. Once the prize is taken, t_id moves on to the
        // running race.
        Assert.DoesNotContain(game.Settings.events, entry => entry.id == id);
        Assert.Contains(game.Settings.events, entry => entry.id == client["t_id"] && entry.type == GameEventType.Tournament);
        Assert.NotEqual(client["tc_id"], client["t_id"]);
        Assert.InRange((ulong)client.Ask("reqOldTournamentPlaceByID").Called("onReqOldTournamentPlaceByID")[0], 1UL, 50UL);
        Assert.Contains("drawRewardList", client.Ask("reqUseTournamentReward", 1, 1).Pushed);
        Assert.Equal(client["tc_id"], client["t_id"]);
    }

    [Fact]
    public void The_next_race_counts_while_the_prizes_of_earlier_ones_wait()
    {
        var game = new TestGame();
        var client = game.Login();
        var (first, firstSymbols) = (PlayTournament(game, client), client["t_symbols"]);
        var second = PlayTournament(game, client);
        // The pause between tournaments is two hours, so a third race begins here. t_id still
        // names the first, whose prize waits, while t_symbols counts for the new race from 0.
        game.Pass(TimeSpan.FromHours(2));
        Assert.Equal((first, 0L), (client["t_id"], client["t_symbols"]));
        while (client["t_symbols"] == 0)
        {
            client.Spin();
        }

        // The client takes the symbols it knows when it hears the place.
        var symbols = client["t_symbols"];
        client.Ask("reqOldTournamentPlaceByID");
        Assert.Equal(["t_symbols", "onReqOldTournamentPlaceByID", "t_symbols"], client.Pushed);
        Assert.Equal(symbols, client["t_symbols"]);
        Assert.True(firstSymbols >= 10);

        // Prizes are taken oldest first. The first claim brings up the second result, the second
        // claim finds none waiting and leaves t_id at the running race with its symbols untouched.
        Assert.Contains("drawRewardList", client.Ask("reqUseTournamentReward", 1, 1).Pushed);
        Assert.Contains("setTournamentResult", client.Pushed);
        Assert.Equal(second, client["t_id"]);
        Assert.Contains("drawRewardList", client.Ask("reqUseTournamentReward", 1, 1).Pushed);
        Assert.DoesNotContain("setTournamentResult", client.Pushed);
        Assert.Equal((client["tc_id"], symbols), (client["t_id"], client["t_symbols"]));
    }

    [Fact]
    public void A_clock_set_back_pays_nothing_twice_and_ends_nothing_for_long()
    {
        var game = new TestGame(settings => settings.level_rewards_calendar = 0);
        var client = game.Login();
        PlayTournament(game, client);
        // Takes everything that can be had today and empties the spins, so that whatever appears
        // in the hours below was paid a second time.
        client.Ask("reqUseTournamentReward", 1, 1).Ask("reqUseDailyBonus", 0).Ask("reqIncRewardsCalendarProgress").Ask("cheatsSetSpins", 0);

        // In play, without a new login, and forward again hour by hour.
        game.Clock.SetBack(TimeSpan.FromHours(20));
        for (var hour = 0; hour < 20; hour++)
        {
            Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
            Assert.DoesNotContain("drawRewardList", client.Ask("reqIncRewardsCalendarProgress").Pushed);
            game.Clock.Jump(TimeSpan.FromHours(1));
            client.KeepTime();
        }

        // Twenty hours that were already lived through may bring 5 spins at most, though the
        // refill gives 15 or more in half an hour.
        Assert.InRange(client["spins"], 0, 5);
        game.Pass(TimeSpan.FromHours(26));
        Assert.Equal(50, client["spins"]);
        Assert.NotEqual(0, client["tc_id"]);
        Assert.Contains("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
        Assert.Contains("drawRewardList", client.Ask("reqIncRewardsCalendarProgress").Pushed);

        // What really passes counts, whatever the clock says.
        client.Ask("cheatsSetSpins", 0);
        game.Clock.SetBack(TimeSpan.FromHours(20));
        game.Pass(TimeSpan.FromMinutes(30));
        Assert.InRange(client["spins"], 15, 20);
    }

    [Fact]
    public void A_client_whose_day_begins_some_seconds_early_gets_it_once()
    {
        var game = new TestGame();
        var client = game.Login();
        client.Ask("reqUseDailyBonus", 0);
        // Stops 20 seconds before midnight UTC: from noon, 86,400 - 43,200 - 20 makes 43,180
        // seconds, which is 23:59:40. The bonus given then belongs to the coming day, so a minute
        // later, at 00:00:40, there is no second one.
        game.Pass(TimeSpan.FromSeconds(86400 - (game.Clock.GetUtcNow().ToUnixTimeSeconds() % 86400) - 20));
        Assert.Contains("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
        game.Pass(TimeSpan.FromMinutes(1));
        Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyBonus", 0).Pushed);
    }

    /// <summary>Plays the next tournament from its start to its end and returns its number.</summary>
    private static long PlayTournament(TestGame game, TestClient client)
    {
        // Takes a start later than now, so a race already running is passed over. Called twice in
        // a row, it plays two races that follow each other.
        var next = game.Settings.events.Where(entry => entry.type == GameEventType.Tournament && entry.start_time > game.Clock.GetUtcNow().ToUnixTimeSeconds()).MinBy(entry => entry.start_time)!;
        game.Pass(DateTimeOffset.FromUnixTimeSeconds(next.start_time) - game.Clock.GetUtcNow());
        client.Ask("cheatsSetSpins", 1000);
        // Spins until the race has begun for this player and the symbols reach 10, which the
        // callers rely on for a result with a prize.
        while (client["t_symbols"] < 10 || client["tc_id"] == 0)
        {
            client.Spin();
        }

        game.Pass(DateTimeOffset.FromUnixTimeSeconds(next.end_time) - game.Clock.GetUtcNow());
        Assert.Equal(0, client["tc_id"]);
        return next.id;
    }
}
