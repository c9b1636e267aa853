namespace Velmora.Game;

/// <summary>How things stand with a friend: whether something of his waits, or something may go to him, and when next.</summary>
/// <param name="EventId">The first of his presents that wait.</param>
/// <param name="GiftCount">How many of them there are.</param>
/// <param name="FreeAt">While he has to wait: until when, by the server's clock.</param>
public sealed record FriendElement(Account.TFriend Friend, InboxType State, ulong EventId = 0, int GiftCount = 0, ulong FreeAt = 0)
{
    public bool IsCanSend => State is InboxType.FriendSend or InboxType.FriendSendBack;

    public static FriendElement OfGifts(Account.TFriend friend)
    {
        var (now, settings) = (GameManager.account!.getServerTime(), GameManager.gameSettings!);
        var freeAt = friend.last_send_gift_time + (ulong)settings.fl_send_gift_time_delay;
        return Waiting(friend, EEventType.gift)
            ?? (now < freeAt ? new FriendElement(friend, InboxType.FriendSendInactive, FreeAt: Next(freeAt, settings.fl_send_gift_time_delay))
            : now < friend.last_open_gift_time + (ulong)settings.fl_send_back_gift_time_delay ? new FriendElement(friend, InboxType.FriendSendBack)
            : friend.friendType == Account.FriendType.SupportTeam ? new FriendElement(friend, InboxType.SupportGift)
            : new FriendElement(friend, InboxType.FriendSend));
    }

    public static FriendElement OfStatues(Account.TFriend friend)
    {
        var (account, settings) = (GameManager.account!, GameManager.gameSettings!);
        var now = account.getServerTime();
        if (Waiting(friend, EEventType.gift_statues) is { } waiting)
        {
            return waiting;
        }

        if (StatuesSent(friend) >= settings.fl_send_card_amount_per_time)
        {
            return new FriendElement(friend, InboxType.FriendSendInactive, FreeAt: Next(friend.last_send_card_time + (ulong)settings.fl_send_card_time_delay, settings.fl_send_card_time_delay));
        }

        if (account.available_statues_count <= 0)
        {
            return new FriendElement(friend, InboxType.FriendSendInactive, FreeAt: now + (ulong)DateTimeUtils.GetSecondsToEndOfDay(now));
        }

        var isAnswered = friend.last_send_card_time >= friend.last_open_card_time;
        var isFresh = now < friend.last_open_card_time + (ulong)settings.fl_send_back_card_time_delay;
        return new FriendElement(friend, isFresh && !isAnswered ? InboxType.FriendSendBack : InboxType.FriendSend);
    }

    /// <summary>Statues sent to a friend since his present turn began.</summary>
    public static int StatuesSent(Account.TFriend friend) =>
        friend.last_send_card_time + (ulong)GameManager.gameSettings!.fl_send_card_time_delay < GameManager.account!.getServerTime()
            ? 0
            : friend.send_card_amount_per_time;

    /// <summary>The server's clock may be a second ahead: nobody waits for longer than a whole turn.</summary>
    private static ulong Next(ulong freeAt, int turn) => Math.Min(freeAt, GameManager.account!.getServerTime() + (ulong)turn);

    /// <summary>A player has presents from this one only once this one has built his first island.</summary>
    public static bool GetsItLater(ulong friend) => friend >= PlayerIds.First && GameManager.account!.level == 0;

    /// <summary>What the friend's row says of a present that is packed and waits for an island; null when there is none.</summary>
    public string? FindPacked(EEventType kind)
    {
        var lastSent = kind == EEventType.gift ? Friend.last_send_gift_time : Friend.last_send_card_time;
        return GameManager.account!.events.Exists(entry => entry.event_type == kind && entry.user_dbID == Friend.user_dbID && entry.IsOnItsWay) ? "Friends/Packed.ForMe"
            : lastSent > 0 && GetsItLater(Friend.user_dbID) ? "Friends/Packed.ByMe"
            : null;
    }

    private static FriendElement? Waiting(Account.TFriend friend, EEventType kind) =>
        GameManager.account!.events.FindAll(entry => entry.event_type == kind && entry.user_dbID == friend.user_dbID && !entry.IsOnItsWay) is [var first, ..] all
            ? new FriendElement(friend, InboxType.FriendOpen, first.event_id, all.Count)
            : null;
}
