/*
 * Checks how NotificationController turns account data into badge counts for the island, the
 * inbox, the friends and the map. Each test pushes properties into the account with the helpers it
 * inherits, calls the method that sets one kind of badge and reads the counts back. Those methods
 * are called twice in a row because they have to replace a count; one that added to it would show
 * up as double.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class BadgeTests : AccountTest
{
    private readonly NotificationController _badges = new();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(299, 0)]
    [InlineData(1000, 2)]
    [InlineData(1200, 3)]
    public void The_island_badge_counts_what_the_coins_pay_for_cheapest_first(ulong coins, int expected)
    {
        var row = Settings.levels[0];
        // With nothing built, the steps for 300 and 400 are open, and 500 only follows 300. Of
        // 1,000 coins, 300 + 400 leave 300, too few for the third step; 1,200 pay for all three.
        row.building_prices = [[300, 500], [400], [], [], []];
        Push("coins", coins);
        Push("buildings", 0u);
        _badges.UpdateBuildings();
        _badges.UpdateBuildings();
        Assert.Equal(expected, _badges.notifications.GetValueOrDefault(NotificationType.Island));
        Assert.Equal(expected, _badges.TotalCount);
    }

    [Fact]
    public void The_inbox_counts_news_and_only_friends_gifts()
    {
        Push("fl", ListOf(Record(
            ("user_dbid", 20ul), ("last_send_gift_time", 0ul), ("last_send_card_time", 0ul), ("last_open_gift_time", 0ul),
            ("last_open_card_time", 0ul), ("send_card_amount_per_time", (ushort)0))));
        Push("el", ListOf(Entry(1, 1, 8), Entry(2, 3, 8, true), Entry(3, 4, 20), Entry(4, 4, 99), Entry(5, 11, 8, true)));
        _badges.SetInboxe();
        // The inbox counts entry 1, as 2 and 5 already have their status set. Friends counts entry
        // 3, sent by friend 20, but not entry 4, since 99 is not on the list.
        Assert.Equal((1, 1), (_badges.notifications[NotificationType.Inbox], _badges.notifications[NotificationType.Friends]));

        // The crew's gift waits among the friends, whatever else was read.
        Account.supportGifts.Add(new Account.SupportGiftElement(1, new TReward()));
        _badges.SetInboxe();
        _badges.SetInboxe();
        Assert.Equal(2, _badges.notifications[NotificationType.Friends]);
        Account.supportGifts.Clear();
        _badges.SetInboxe();
        // One in the inbox and one among the friends become 3, so only one of these three calls
        // adds to the total; 77 belongs to no entry.
        _badges.ADDEvent(5);
        _badges.ADDEvent(2);
        _badges.ADDEvent(77);
        Assert.Equal(3, _badges.TotalCount);
        _badges.RemoveNotification(NotificationType.Friends);
        _badges.RemoveNotification(NotificationType.Friends);
        _badges.RemoveAllNotificationByType(NotificationType.Inbox);
        Assert.Equal(0, _badges.TotalCount);
        Assert.Empty(_badges.notifications);
    }

    /// <summary>What others strike there later does not bring it back.</summary>
    [Fact]
    public void The_map_calls_from_a_worlds_last_island_until_all_worlds_are_complete()
    {
        Push("buildings", 0x44444u);
        // Locations count from zero, so this is the last island of the first world.
        Push("current_location_id", Settings.worlds[0].location.Count - 1);
        foreach (var (flags, badges) in new[] { (WorldsFlags.None, 1), (WorldsFlags.Passed, 0) })
        {
            Push("worlds", ListOf([.. Settings.worlds.Select(_ => Record(("index_number", (sbyte)1), ("flags", (byte)flags), ("puzzles", (short)0)))]));
            _badges.SetWorlds();
            _badges.SetWorlds();
            Assert.Equal(badges, _badges.notifications.GetValueOrDefault(NotificationType.Map));
        }
    }

    private static Dictionary<string, object?> Entry(ulong id, byte type, ulong from, bool status = false) => Record(
        ("event_id", id), ("event_type", type), ("user_dbid", from), ("server_time", 1ul), ("amount", 0L), ("status", status));
}
