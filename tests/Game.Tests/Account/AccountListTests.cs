/*
 * Checks how Account keeps the lists that the server sends whole or changes entry by entry:
 * quests, statues, players, inbox, friends, game events and helpers. The tests hand over records
 * as the server would, through Push for a whole property or through an Account method for one
 * entry, then read the list back. Where a change is also announced, Listen comes before it and
 * Deliver after it; Deliver forgets what was heard earlier and then hands out the waiting events.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Lists that the server fills entry by entry.</summary>
public sealed class AccountListTests : AccountTest
{
    /// <summary>
    /// The list starts as 0:0 1:1 2:2, each a position in the settings and an amount. Quest 0
    /// changes in its own place even when the index is 1. Quest 3 is new and replaces what stands
    /// at index 1, but index 9 is past the end and changes nothing. For 99 the id sent is 255,
    /// which the list does not take in either.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "0:7 1:1 2:2")]
    [InlineData(0, 0, "0:7 1:1 2:2")]
    [InlineData(3, 1, "0:0 3:7 2:2")]
    [InlineData(3, 9, "0:0 1:1 2:2")]
    [InlineData(99, 1, "0:0 1:1 2:2")]
    public void News_of_a_quest_take_its_own_place_and_a_new_quest_the_place_named(int id, byte index, string expected)
    {
        var ids = Settings.daily_quests.Select(quest => (byte)quest.id).ToList();
        Account.clearDailyQuest();
        for (var i = 0; i < 3; i++)
        {
            Account.addDailyQuest(Quest(ids[i], i, 8));
        }

        Account.updateDailyQuest(index, Quest(id == 99 ? (byte)255 : ids[id], 7, 8));
        Assert.Equal(expected, string.Join(' ', Account.daily_quests.Select(quest => $"{ids.IndexOf(quest.quest_id)}:{quest.amount}")));
    }

    [Fact]
    public void Quests_are_counted_by_their_status()
    {
        Assert.Equal(0, Account.GetUncompletedQuest());
        // The first two differ just in Claimed, and one of them is counted as completed. The third
        // is the one reported as uncompleted.
        StatusMask[] states = [StatusMask.Completed | StatusMask.Claimed, StatusMask.Completed, StatusMask.Refresh];
        foreach (var (quest, status) in Settings.daily_quests.Zip(states))
        {
            Account.addDailyQuest(Quest((byte)quest.id, 0, (byte)status));
        }

        Assert.Equal((byte)Settings.daily_quests[2].id, Account.GetUncompletedQuest());
        Assert.Equal((1, 3), (Account.GetCompletedQuestCount(), Account.GetDailyQuestCount()));
    }

    [Fact]
    public void Statues_get_their_kind_from_the_settings_and_show_only_when_all_have_come()
    {
        var pack = Settings.collections[1];
        Account.clearCollections();
        // The statues are sent as bare amounts, 0 and 2. Type and giftable flag of the second come
        // from card 1 of the pack, and the collection stays out of the list until
        // initializeColletion is called.
        Account.addColletionItem(Record(
            ("id", (short)pack.pack_id), ("is_unlock", true), ("is_reward_for_collection", false), ("statues", ListOf((short)0, (short)2))));
        Assert.Empty(Account.collections);
        Account.initializeColletion();
        var statue = Account.collections.Single().cards[1];
        Assert.Equal((2, pack.cards[1].type, pack.cards[1].giftable), (statue.amount, (int)statue.type, statue.giftable));
    }

    [Fact]
    public void A_known_player_is_announced_at_once_and_the_latest_record_counts()
    {
        Listen(Events.SERVER_ACCOUNT_USERINFO(8));
        Account.updateUsersInfo(ListOf(User(8, 5), User(8, 6)));
        Assert.Equal(2, Deliver().Count);
        // Asking for a player already known raises his event once more, now with the 6 coins of
        // the later record.
        Account.GetUserInfo([8, 9]);
        Assert.Equal(["dbid: 8, coins: 6"], Deliver());
    }

    [Fact]
    public void Inbox_and_friends_follow_single_changes()
    {
        Push("el", ListOf(Entry(1, false), Entry(2, false)));
        Account.addEvent(Entry(3, false));
        Account.updateEvent(Entry(2, true));
        // Event 9 is not in the inbox, and an update does not add it.
        Account.updateEvent(Entry(9, true));
        Account.delEvent(1);
        Assert.Equal(["2 True", "3 False"], Account.events.Select(entry => $"{entry.event_id} {entry.status}"));

        Listen(Events.SERVER_ACCOUNT_DELFRIEND(21));
        Push("fl", ListOf(Friend(20, 0), Friend(21, 0)));
        Account.updateFriend(Friend(20, 5));
        Account.removeFriend(21);
        Assert.Equal(5ul, Account.inGameFriends.Single().last_send_gift_time);
        Assert.Single(Deliver());
    }

    /// <summary>
    /// With start 100 and length 50 both ends belong to the event: it runs at 100 and 150, but not
    /// at 99 or 151.
    /// </summary>
    [Theory]
    [InlineData(99, false)]
    [InlineData(100, true)]
    [InlineData(150, true)]
    [InlineData(151, false)]
    public void An_event_runs_for_its_length(long time, bool runs)
    {
        Account.addGameEventsItem(7, 0, 100, 0, 50);
        Assert.Equal(runs, Account.CheckGameEvent(7, time));
    }

    [Fact]
    public void The_current_helper_stays_when_an_unknown_one_is_named()
    {
        Push("helpers", ListOf(Helper(1, 1), Helper(2, 0)));
        Push("helper_current", (ushort)2);
        // 9 is kept as the current id, but no helper in the list has it, so helpers_current still
        // points to 2.
        Push("helper_current", (ushort)9);
        Assert.Equal((9, 2), (Account.currentHelperID, Account.helpers_current!.id));
        Assert.True(Account.IsFirstHelperOpened());
        Account.changeHelperStatus(1);
        Assert.True(Account.IsHelperUnlocked());
    }

    /// <summary>
    /// The number types matter in these records: a value boxed as object keeps its type, and a
    /// boxed int cannot be unboxed as a byte.
    /// </summary>
    private static Dictionary<string, object?> Quest(byte id, long amount, byte status) =>
        Record(("quest_id", id), ("amount", amount), ("status", status));

    private static Dictionary<string, object?> User(ulong dbid, ulong coins) =>
        Record(("dbid", dbid), ("name", "Ada"), ("icon", ""), ("level", 1u), ("coins", coins));

    private static Dictionary<string, object?> Helper(sbyte id, sbyte status) => Record(("id", id), ("status", status));

    private static Dictionary<string, object?> Entry(ulong id, bool status) => Record(
        ("event_id", id), ("event_type", (byte)1), ("user_dbid", 8ul), ("server_time", 1ul), ("amount", 0L), ("status", status));

    private static Dictionary<string, object?> Friend(ulong dbid, ulong sent) => Record(
        ("user_dbid", dbid), ("last_send_gift_time", sent), ("last_send_card_time", 0ul), ("last_open_gift_time", 0ul),
        ("last_open_card_time", 0ul), ("send_card_amount_per_time", (ushort)0));
}
