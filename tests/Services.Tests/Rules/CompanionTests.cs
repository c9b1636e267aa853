/*
 * Plays days and weeks of game time against the islanders and counts what they send to the player.
 * Most tests log in, let the clock run with Pass or Advance, and then look either at the calls
 * pushed to the client or at its "el" and "fl" lists. Counts are compared with ranges and not with
 * exact numbers. Calls pile up until Forget, so it is called before a stretch that is to be
 * counted, and the lists are as fresh as the last login or push.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>The islanders around a player who is alone at home.</summary>
public class CompanionTests
{
    private static readonly EEventType[] Presents = [EEventType.gift, EEventType.gift_statues];
    private static readonly EEventType[] Strikes = [EEventType.attack, EEventType.attack_failed, EEventType.loot];

    /// <summary>
    /// A new one for each test, since xUnit creates the class anew for each.
    /// </summary>
    private readonly TestGame _game = new();

    [Fact]
    public void Friends_give_thank_and_bring_friends_but_never_all_at_once()
    {
        var client = _game.Login().Ask("cheatsLevelUp");
        client.Ask("reqSendGifts", Friends(client));
        // Drops the calls of the login and the gifts, so that only what the islanders do from here
        // on is counted.
        client.Forget();
        var times = new Dictionary<EEventType, List<double>>();
        var (givers, start) = (new HashSet<object>(), _game.Clock.GetUtcNow());
        // Two weeks in steps of a minute, so that the recorded times are exact to the minute.
        for (var minute = 0; minute < 14 * 24 * 60; minute++)
        {
            _game.Pass(TimeSpan.FromMinutes(1));
            // Ask below adds calls to the client while this loop runs, so it goes over a copy.
            foreach (var (method, args) in client.Calls.ToArray())
            {
                if (method == "addEvent")
                {
                    var type = (EEventType)(byte)Field(args[0], "event_type");
                    times.TryAdd(type, []);
                    times[type].Add((_game.Clock.GetUtcNow() - start).TotalMinutes);
                    givers.Add(Field(args[0], "user_dbid"));
                    // Entries are used up at once, so that none lies waiting when the next could
                    // come.
                    client.Ask("reqUseEvent", Field(args[0], "event_id"), true);
                }
            }

            client.Forget();
        }

        Assert.All(Presents, type => Assert.NotEmpty(times[type]));
        Assert.InRange(times[EEventType.friend_list_invite].Count, 1, 5);
        Assert.True(Friends(client).Count > 5);
        // The sum over both kinds of present, divided by the 14 days, gives presents a day.
        Assert.InRange(Presents.Sum(type => times[type].Count) / 14.0, 0.5, 4);
        Assert.True(givers.Count > 5);
    }

    [Fact]
    public void Friendship_with_everybody_brings_no_more_than_a_dozen_presents_a_day()
    {
        var client = _game.Login().Ask("cheatsLevelUp");
        // The ids 10 to 58, which makes the 49 friends expected below.
        for (var islander = 10UL; islander < 59; islander++)
        {
            client.Ask("friendInviteAccept", islander);
        }

        _game.Pass(TimeSpan.FromMinutes(1));
        var friends = Friends(client);
        Assert.Equal(49, friends.Count);
        var presents = 0;
        for (var hour = 0; hour < 10 * 24; hour++)
        {
            // The player gives to all friends every hour, so presents in return aren't held back
            // for want of gifts.
            client.Ask("reqSendGifts", friends);
            client.Forget();
            _game.Pass(TimeSpan.FromHours(1));
            // FindAll returns a new list, so the requests in the loop can add to Calls.
            foreach (var (_, args) in client.Calls.FindAll(call => call.Method == "addEvent" && Presents.Contains(TypeOf(call.Args[0]))))
            {
                presents++;
                client.Ask("reqUseEvent", Field(args[0], "event_id"), true);
            }
        }

        // The ten days begin and end in the middle of one.
        Assert.InRange(presents, 10 * 8, 11 * 12);
    }

    [Fact]
    public void Whoever_stays_away_for_weeks_finds_no_more_than_a_day_brings()
    {
        var client = _game.Login().Ask("cheatsLevelUp");
        client.Ask("reqSendGifts", Friends(client)).Logout();
        // The clock alone moves while the player is logged out, so whatever these 30 days bring
        // has to be made up at the login.
        _game.Clock.Advance(TimeSpan.FromDays(30));
        client.Login();
        Assert.InRange(Entries(client).Count(entry => Presents.Contains(TypeOf(entry))), 1, 8);
        Assert.InRange(Entries(client).Count(entry => Strikes.Contains(TypeOf(entry))), 1, 3);
    }

    [Fact]
    public void Whoever_is_struck_may_come_for_revenge()
    {
        // Only attacks and coins are left among the outcomes, so that the 2000 spins below bring
        // many attacks.
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind is not (ESlot.attack or ESlot.coin)));
        game.Login();
        // The first login creates the player whose stored state is rewritten here, and the next
        // one reads it. 0x22222 puts each of the five buildings at 2.
        game.Rewrite(data => (data["Level"], data["Village"]!["Buildings"], data["Spins"]) = (3, 0x22222, 10_000));
        var client = game.Login();
        for (var i = 0; i < 2000; i++)
        {
            // Always the same victim, who forgets nothing.
            client.Spin().Ask("reqChangeAttackEnemyFromDBID", 13).Ask("reqAttackEnemyFromDBID", 13, i % 5, 29);
        }

        var visits = Entries(Relogin(client)).Where(entry => Strikes.Contains(TypeOf(entry))).ToList();
        // At least half of the strikes must come from 13. The cast keeps the division from being
        // one of integers, and without any visit the result is NaN, which fails the check as well.
        Assert.InRange(visits.Count(entry => (ulong)Field(entry, "user_dbid") == 13) / (double)visits.Count, 0.5, 1);
    }

    [Fact]
    public void A_friend_wishes_for_statues_that_the_player_can_spare_and_for_each_once()
    {
        _game.Login();
        // Four of statue 6 in the first pack, so that the player has some to spare.
        _game.Rewrite(data => data["Statues"]!["Packs"]![0]!["Counts"]![6] = 4);
        var client = _game.Login();
        Assert.Contains(6, Wishes());
        client.Ask("reqSendGiftStatues", 10, new[] { new Dictionary<string, object> { ["pack_id"] = 0, ["id"] = 6 } });
        Assert.DoesNotContain(6, Wishes());
        // The friend still has other wishes; only the one that was met is gone.
        Assert.NotEmpty(Wishes());

        // Asks anew at each call, so the answers before and after the gift can differ.
        IEnumerable<int> Wishes() =>
            ((List<object>)client.Ask("reqEmptyCollectionFromDBID", 10).Called("onReqEmptyCollectionFromDBID")[2]).Select(statue => Convert.ToInt32(Field(statue, "id")));
    }

    [Fact]
    public void An_islander_who_is_asked_by_code_comes_in_a_moment()
    {
        var client = _game.Login();
        Assert.Equal((byte)0, client.Ask("friendInviteAccept", 20).Called("onReqFriendInviteAccept")[0]);
        // The request is accepted at once, but the friend is added only when some time has passed.
        Assert.DoesNotContain("addFriend", client.Pushed);
        _game.Pass(TimeSpan.FromSeconds(10));
        Assert.Equal(20UL, client.Record("addFriend")["user_dbid"]);
    }

    [Fact]
    public void An_islander_follows_the_players_link_once_a_week_at_most()
    {
        var client = _game.Login().Ask("cheatsLevelUp");
        client.Forget();
        for (var day = 0; day < 28; day++)
        {
            // The link is marked as sent afresh each day, so only the islanders' own limit can
            // hold the thanks down to four in 28 days.
            _game.Links.Sent[GameSetup.FirstPlayerId] = _game.Clock.GetUtcNow().ToUnixTimeSeconds();
            _game.Pass(TimeSpan.FromDays(1));
        }

        var thanks = client.Calls.Where(call => call.Method == "addEvent" && TypeOf(call.Args[0]) == EEventType.refferal_gift).ToList();
        Assert.InRange(thanks.Count, 1, 4);
        Assert.Contains(Field(thanks[0].Args[0], "user_dbid"), Friends(client));
    }

    private static TestClient Relogin(TestClient client)
    {
        client.Login();
        return client;
    }

    /// <summary>
    /// Logs the client in again first, because "fl" is read as the login sends it. That adds calls,
    /// so tests that count them call Forget afterwards.
    /// </summary>
    private static List<object> Friends(TestClient client) => [.. ((List<object>)Relogin(client).Properties["fl"]).Select(friend => Field(friend, "user_dbid"))];

    private static List<object> Entries(TestClient client) => (List<object>)client.Properties["el"];

    /// <summary>
    /// The value is boxed as a byte and has to be unboxed as one before it can become the enum; any
    /// other type would throw.
    /// </summary>
    private static EEventType TypeOf(object entry) => (EEventType)(byte)Field(entry, "event_type");

    private static object Field(object record, string name) => ((IReadOnlyDictionary<string, object>)record)[name];
}
