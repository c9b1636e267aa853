/*
 * Checks the state that FriendElement works out for a friend's gifts and statues from the times in
 * the friend's record, the waiting events and the stock of statues. The constructor sets short
 * limits and reads the server time once. The rows are counted back from that time and stay a few
 * seconds off each limit, because the clock runs on during a test.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>How a friend's row stands, by what went to and fro and when.</summary>
public sealed class FriendElementTests : AccountTest
{
    /// <summary>
    /// A turn of 1000 seconds, not a calendar day. A gift sent 998 seconds ago still blocks the
    /// row. An opened one can be answered for twice as long: 1998 seconds ago still counts, 2002 no
    /// longer.
    /// </summary>
    private const int Day = 1000;

    private readonly ulong _now;

    public FriendElementTests()
    {
        _now = Account.getServerTime();
        (Settings.fl_send_gift_time_delay, Settings.fl_send_back_gift_time_delay) = (Day, 2 * Day);
        (Settings.fl_send_card_time_delay, Settings.fl_send_back_card_time_delay, Settings.fl_send_card_amount_per_time) = (Day, 2 * Day, 3);
        Push("available_statues_count", (short)5);
    }

    /// <summary>Times are seconds ago; 0 is never.</summary>
    [Theory]
    [InlineData(0, 0, InboxType.FriendSend)]
    [InlineData(Day + 2, 0, InboxType.FriendSend)]
    [InlineData(Day - 2, 0, InboxType.FriendSendInactive)]
    [InlineData(0, 2 * Day - 2, InboxType.FriendSendBack)]
    [InlineData(0, 2 * Day + 2, InboxType.FriendSend)]
    [InlineData(10, 5, InboxType.FriendSendInactive)]
    public void Gifts_go_once_a_turn_and_ask_for_an_answer(int sent, int opened, InboxType expected)
    {
        // In the last row a gift was opened 5 seconds ago, but the player's own went out 10
        // seconds ago, so the turn that is still running wins over the answer that is due.
        var friend = new Account.TFriend { user_dbID = 20, last_send_gift_time = Ago(sent), last_open_gift_time = Ago(opened) };
        Assert.Equal(expected, FriendElement.OfGifts(friend).State);
    }

    [Theory]
    [InlineData(0, 0, 0, 5, InboxType.FriendSend)]
    [InlineData(10, 2, 0, 5, InboxType.FriendSend)]
    [InlineData(10, 3, 0, 5, InboxType.FriendSendInactive)]
    [InlineData(Day + 5, 3, 0, 5, InboxType.FriendSend)]
    [InlineData(0, 0, 0, 0, InboxType.FriendSendInactive)]
    [InlineData(20, 1, 10, 5, InboxType.FriendSendBack)]
    [InlineData(10, 1, 20, 5, InboxType.FriendSend)]
    public void Statues_go_as_long_as_both_limits_allow(int sent, int amount, int opened, short left, InboxType expected)
    {
        // With three allowed a turn, two sent leave the row free and three block it until the turn
        // is over; an empty stock blocks it even if none was sent. An answer is due only if the
        // opening is later than the last sending: 10 against 20 seconds ago, not the reverse.
        Push("available_statues_count", left);
        var friend = new Account.TFriend { user_dbID = 20, last_send_card_time = Ago(sent), send_card_amount_per_time = (ushort)amount, last_open_card_time = Ago(opened) };
        Assert.Equal(expected, FriendElement.OfStatues(friend).State);
    }

    [Fact]
    public void What_waits_to_be_opened_comes_first()
    {
        foreach (var (id, type, from) in new[] { (1ul, EEventType.gift, 21ul), (2ul, EEventType.gift_statues, 20ul), (3ul, EEventType.gift, 20ul), (4ul, EEventType.gift, 20ul) })
        {
            Account.events.Add(new Account.TEvent { event_id = id, event_type = type, user_dbID = from, status = true });
        }

        // The gift sent just now would make the row inactive, but what waits goes first. Event 1
        // comes from somebody else, so the gifts are 3 and 4, and the row takes 3.
        var friend = new Account.TFriend { user_dbID = 20, last_send_gift_time = _now };
        var (gifts, statues) = (FriendElement.OfGifts(friend), FriendElement.OfStatues(friend));
        Assert.Equal((InboxType.FriendOpen, 3ul, 2), (gifts.State, gifts.EventId, gifts.GiftCount));
        Assert.Equal((InboxType.FriendOpen, 2ul, 1), (statues.State, statues.EventId, statues.GiftCount));
    }

    [Fact]
    public void Nobody_waits_longer_than_a_turn_when_the_servers_clock_is_ahead()
    {
        // These times are unsigned, so now minus a later time would wrap to a huge number. Simply
        // adding the turn would give 1005 seconds; at most 1002 are accepted, two of them for the
        // running clock.
        var friend = new Account.TFriend { user_dbID = 20, last_send_gift_time = _now + 5, last_send_card_time = _now + 5, send_card_amount_per_time = 3 };
        Assert.All(new[] { FriendElement.OfGifts(friend), FriendElement.OfStatues(friend) }, row => Assert.InRange(row.FreeAt, _now + Day, _now + Day + 2));
    }

    private ulong Ago(int seconds) => seconds == 0 ? 0 : _now - (ulong)seconds;
}
