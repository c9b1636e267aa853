/*
 * Mirrors the friends list and the inbox, and passes the player's social requests to the server.
 * Whole lists come through set_fl and set_el; single changes come through the add, update and
 * remove methods, which match entries by id. Each of these changes the list first and fires its
 * event afterwards, so handlers read the new state. The req methods only send and change nothing
 * here.
 */
namespace Velmora.Game;

/// <summary>Friends, their gifts and the inbox.</summary>
public sealed partial class Account
{
    public ushort fl_invite_code_counter { get; private set; }

    public ushort fl_invite_fb_counter { get; private set; }

    public uint fb_friends_count { get; private set; }

    /// <summary>
    /// set_fl puts a new list here, so code that keeps a reference to the old one misses later
    /// changes. Read the property again after each event.
    /// </summary>
    public List<TFriend> inGameFriends { get; private set; } = [];

    /// <summary>Friends from the social network who play.</summary>
    public List<ulong> friends_out_account { get; } = [];

    /// <summary>The inbox.</summary>
    public List<TEvent> events { get; } = [];

    public long event_fb_last_time { get; private set; }

    public long event_insta_last_time { get; private set; }

    public void set_fl_invite_code_counter(object? old) => fl_invite_code_counter = Property<ushort>("fl_invite_code_counter");

    public void set_fl_invite_fb_counter(object? old) => fl_invite_fb_counter = Property<ushort>("fl_invite_fb_counter");

    public void set_fb_friends_count(object? old) => fb_friends_count = Property<uint>("fb_friends_count");

    public void set_event_fb_last_time(object? old) => event_fb_last_time = Property<long>("event_fb_last_time");

    public void set_event_insta_last_time(object? old) => event_insta_last_time = Property<long>("event_insta_last_time");

    public void set_fl(object? old)
    {
        // Builds the complete list before assigning it, so the property never shows a half-read
        // one.
        inGameFriends = [.. getDefinedList("fl").Records().Select(ReadFriend)];
        Net.Event.fireOut(Events.SERVER_ACCOUNT_FRIENDS);
    }

    public void set_el(object? old)
    {
        // The same list object is emptied and refilled, unlike inGameFriends, so references to it
        // stay valid but entries taken from it earlier are out of date.
        events.Clear();
        events.AddRange(getDefinedList("el").Records().Select(ReadEvent));
        // The inbox uses the same event as the friends list, so its listeners cannot tell which of
        // the two was replaced.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_FRIENDS);
    }

    public void friendInviteAccept(ulong dbid) => baseCall("friendInviteAccept", dbid);

    public void reqSendInviteCode() => baseCall("reqSendInviteCode");

    public void reqRemoveFriend(ulong dbid) => baseCall("reqRemoveFriend", dbid);

    public void reqSendGift(ulong dbid) => baseCall("reqSendGift", dbid);

    public void reqSendGifts(IReadOnlyList<ulong> dbids) => baseCall("reqSendGifts", dbids);

    public void reqSendInviteDBID(IReadOnlyList<ulong> dbIDs) => baseCall("reqSendInviteDBID", dbIDs);

    public void reqGetMyFacebookFriendsList(string userId, string token) => baseCall("reqGetMyFacebookFriendsList", userId, token);

    public void reqRefferalOwnerRegistration(ulong dbid) => baseCall("reqRefferalOwnerRegistration", dbid);

    /// <summary>
    /// Does not touch event_insta_last_time, which changes only when set_event_insta_last_time
    /// copies the property.
    /// </summary>
    public void reqEventInstaLastTime(ulong time) => baseCall("reqEventInstaLastTime", time);

    public void reqEventFBLastTime(ulong time) => baseCall("reqEventFBLastTime", time);

    /// <summary>Opens, accepts or declines an entry of the inbox.</summary>
    public void reqUseEvent(ulong event_id, bool confirm) => baseCall("reqUseEvent", event_id, confirm);

    public void reqClanCreate() => baseCall("reqClanCreate");

    public void reqAddToClan(ulong id) => baseCall("reqAddToClan", id);

    public void reqClanChangeName(string name) => baseCall("reqClanChangeName", name);

    /// <summary>0 says the friend was added, all else why not.</summary>
    public void onReqFriendInviteAccept(byte status, ulong lastDeleteTime, ulong dbid) =>
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ACCEPTCODE, (InviteFLAceptCodes)status, dbid);

    public void onReqGetMyFacebookFriendsList(IReadOnlyList<object?> list)
    {
        // The answer replaces the earlier ids instead of adding to them; an empty answer leaves an
        // empty list, and the event still fires.
        friends_out_account.Clear();
        friends_out_account.AddRange(list.Values<ulong>());
        Net.Event.fireOut(Events.SERVER_ACCOUNT_FRIENDS_FB);
    }

    public void addFriend(IDictionary<string, object?> record)
    {
        // Appends without looking for the same id. updateFriend and removeFriend act on the first
        // match, so they count on an id being listed once.
        inGameFriends.Add(ReadFriend(record));
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ADDFRIEND);
    }

    /// <summary>
    /// The record must be complete: the new friend replaces the old one whole, and no field is
    /// carried over from it.
    /// </summary>
    public void updateFriend(IDictionary<string, object?> record)
    {
        var friend = ReadFriend(record);
        // FindIndex gives -1 for an unknown friend. The pattern then fails and nothing is stored,
        // but the event below is fired all the same.
        if (inGameFriends.FindIndex(known => known.user_dbID == friend.user_dbID) is >= 0 and var place)
        {
            inGameFriends[place] = friend;
        }

        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEFRIEND);
    }

    public void removeFriend(ulong dbid)
    {
        if (inGameFriends.FindIndex(known => known.user_dbID == dbid) is >= 0 and var place)
        {
            inGameFriends.RemoveAt(place);
        }

        // The event is made from the id, so a listener subscribes for one particular friend. It
        // fires even if that friend was not in the list.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_DELFRIEND(dbid));
    }

    public void addEvent(IDictionary<string, object?> record)
    {
        var entry = ReadEvent(record);
        // Stored before the events, so a handler that gets only the id can already find the entry
        // with GetEventByID.
        events.Add(entry);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_NEW_EVENT, entry);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ADDEVENT, entry.event_id);
    }

    public void updateEvent(IDictionary<string, object?> record)
    {
        var entry = ReadEvent(record);
        // News of an unknown entry is not added to the inbox, yet both events follow. A handler
        // that looks up the id must be ready for null.
        if (events.FindIndex(known => known.event_id == entry.event_id) is >= 0 and var place)
        {
            events[place] = entry;
        }

        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEINBOX);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEEVENT, entry.event_id);
    }

    public void delEvent(ulong event_id)
    {
        if (events.FindIndex(known => known.event_id == event_id) is >= 0 and var place)
        {
            events.RemoveAt(place);
        }

        // The entry is gone by now, so handlers have only its id to go by. The second event
        // carries no data and suits listeners that simply redraw.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_DELEVENT, event_id);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_DELEVENT_REFRESH);
    }

    public TEvent? GetEventByID(ulong id) => events.Find(entry => entry.event_id == id);

    /// <summary>
    /// Leaves friendType unset, so friends read from the server get the enum's zero value,
    /// IngameFriend.
    /// </summary>
    private static TFriend ReadFriend(IDictionary<string, object?> record) => new()
    {
        user_dbID = record.Get<ulong>("user_dbid"),
        last_send_gift_time = record.Get<ulong>("last_send_gift_time"),
        last_send_card_time = record.Get<ulong>("last_send_card_time"),
        last_open_gift_time = record.Get<ulong>("last_open_gift_time"),
        last_open_card_time = record.Get<ulong>("last_open_card_time"),
        send_card_amount_per_time = record.Get<ushort>("send_card_amount_per_time"),
    };

    /// <summary>
    /// The cast accepts a number that EEventType does not define, so code that switches on the type
    /// needs a default branch.
    /// </summary>
    private static TEvent ReadEvent(IDictionary<string, object?> record) => new()
    {
        event_id = record.Get<ulong>("event_id"),
        event_type = (EEventType)record.Get<byte>("event_type"),
        user_dbID = record.Get<ulong>("user_dbid"),
        server_time = record.Get<ulong>("server_time"),
        amount = record.Get<long>("amount"),
        status = record.Get<bool>("status"),
    };

    public enum FriendType
    {
        /// <summary>
        /// Must stay 0, because ReadFriend relies on the default value to mark ordinary friends.
        /// </summary>
        IngameFriend = 0,
        SupportTeam = 1,
    }

    /// <summary>A friend; times are the server's.</summary>
    public sealed record TFriend
    {
        public ulong user_dbID { get; init; }

        public ulong last_send_gift_time { get; init; }

        public ulong last_send_card_time { get; init; }

        public ulong last_open_gift_time { get; init; }

        public ulong last_open_card_time { get; init; }

        public ushort send_card_amount_per_time { get; init; }

        public FriendType friendType { get; init; }
    }

    /// <summary>An entry of the inbox.</summary>
    public sealed record TEvent
    {
        public ulong event_id { get; init; }

        public EEventType event_type { get; init; }

        /// <summary>The other player.</summary>
        public ulong user_dbID { get; init; }

        public ulong server_time { get; init; }

        /// <summary>
        /// The sign has a meaning: -3 makes IsOnItsWay true, while 0 and 3 leave it false. Test
        /// that before showing or adding up amounts.
        /// </summary>
        public long amount { get; init; }

        /// <summary>The player has dealt with it.</summary>
        public bool status { get; init; }

        /// <summary>A present that is packed and will come when its sender has built his island.</summary>
        public bool IsOnItsWay => amount < 0;
    }
}
