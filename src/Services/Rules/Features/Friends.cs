using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The list of friends: who asks, who agrees, and who parts.</summary>
internal sealed partial class Friends(Player player) : Feature<Friends.State>(player, data => data.Friends)
{
    public const int Most = 100;

    /// <summary>Who has parted, or was turned down, may ask again a day later.</summary>
    private const int PartedFor = 86400;

    private const int Week = 7 * 86400;
    private const int MostThanksAWeek = 5;

    public static AccountPart Part { get; } = new AccountPart<Friends>(player => player.Friends)
    {
        Properties =
        {
            ["fl"] = friends => friends.Data.List.Select(ToRecord),
            ["fl_invite_code_counter"] = friends => friends.Data.Asked,
            ["fl_invite_fb_counter"] = friends => friends.Data.Invited,
            ["fb_friends_count"] = friends => friends.Data.Acquaintances,
        },
        Requests =
        {
            { "friendInviteAccept", (Friends friends, ulong dbid) => friends.Ask(dbid) },
            { "reqRemoveFriend", (Friends friends, ulong dbid) => friends.Leave(dbid) },
            { "reqSendGift", (Friends friends, ulong dbid) => friends.SendGifts([dbid]) },
            { "reqSendGifts", (Friends friends, List<object> dbids) => friends.SendGifts(ToIds(dbids)) },
            { "reqSendInviteDBID", (Friends friends, List<object> dbids) => friends.Invite(ToIds(dbids)) },
            { "reqGetMyFacebookFriendsList", (Friends friends, string _, string _) => friends.ShowAcquaintances() },
            { "reqRefferalOwnerRegistration", (Friends friends, ulong dbid) => friends.RememberInviter(dbid) },

            // Nothing waits for an answer to these.
            { "reqSendInviteCode" },
            { "reqClanCreate" },
            { "reqAddToClan", typeof(ulong) },
            { "reqClanChangeName", typeof(string) },
        },
    };

    public List<Friend> List => Data.List;

    public Friend? Find(ulong dbid) => dbid == 0 ? null : Data.List.Find(friend => friend.DbId == dbid);

    public bool IsFriend(ulong dbid) => Find(dbid) is not null;

    /// <summary>Those whom the player may ask, or who may ask him.</summary>
    public IEnumerable<ulong> Strangers() => Bots.Regular.Where(id => !IsFriend(id) && !HasParted(id));

    /// <summary>
    /// By code, or by a link. Nobody becomes a friend unasked: who has sent his link has asked already, and so has who stands in
    /// the player's inbox.
    /// </summary>
    private void Ask(ulong dbid)
    {
        var other = Game.Find(dbid);
        var status = Check(dbid, other);
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted && (other is null ? HasParted(dbid) : other.Friends.HasParted(Player.DbId)))
        {
            status = InviteFLAceptCodes.fl_friend_invite_bad_last_deleted_time;
        }

        var isAgreed = other is not null && (Player.Inbox.HasInvitation(dbid) || (Game.HasInvited(dbid, Player.DbId) && !other.Friends.Data.SentAway.Contains(Player.DbId)));
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted && !isAgreed && other?.Inbox.Invite(Player) == false)
        {
            status = InviteFLAceptCodes.fl_friend_invite_friends_fl_is_full;
        }

        if (status == InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            Data.Asked = Math.Min(Data.Asked + 1, ushort.MaxValue);
            Push("fl_invite_code_counter");
            Player.Quests.Advance(QuestType.daily_quest_type_friend_invite);
            if (other is null)
            {
                Player.Companions.Agree(dbid);
            }
            else if (isAgreed)
            {
                Befriend(other);
            }
        }

        var parted = (other is null ? Data : other.Friends.Data).Former.Find(former => former.DbId == (other is null ? dbid : Player.DbId));
        Call("onReqFriendInviteAccept", (int)status, parted?.LeftAt ?? 0, dbid);
    }

    /// <summary>Those whom the player has picked from the friends he has elsewhere.</summary>
    private void Invite(List<ulong> invited)
    {
        var asked = 0;
        foreach (var dbid in invited.Take(Most))
        {
            var other = Game.Find(dbid);
            if (Check(dbid, other) != InviteFLAceptCodes.fl_friend_invite_accepted)
            {
                continue;
            }

            asked++;
            if (other is null)
            {
                Player.Companions.Agree(dbid);
            }
            else if (!other.Friends.HasParted(Player.DbId))
            {
                other.Inbox.Invite(Player);
            }
        }

        if (asked > 0)
        {
            Data.Invited = Math.Min(Data.Invited + asked, ushort.MaxValue);
            Push("fl_invite_fb_counter");
            Player.Quests.Advance(QuestType.daily_quest_type_friend_invite);
        }
    }

    /// <summary>The answer to an invitation in the inbox; false when there is no room yet, and it stays.</summary>
    public bool Reply(ulong dbid, bool isWelcome)
    {
        if (!isWelcome)
        {
            Remember(new Friend { DbId = dbid });
            SendAway(dbid);
            return true;
        }

        var other = Game.Find(dbid);
        var status = Check(dbid, other);
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            if (other is null)
            {
                Add(dbid);
            }
            else
            {
                Befriend(other);
            }

            return true;
        }

        if (status is not (InviteFLAceptCodes.fl_friend_invite_fl_is_full or InviteFLAceptCodes.fl_friend_invite_friends_fl_is_full))
        {
            return true;
        }

        Call("onReqFriendInviteAccept", (int)status, 0, dbid);
        return false;
    }

    /// <summary>On this side only.</summary>
    public void Add(ulong dbid)
    {
        if (IsFriend(dbid) || Data.List.Count >= Most)
        {
            return;
        }

        // Who comes back waits for the next gift as if he had stayed.
        var friend = Data.Former.Find(former => former.DbId == dbid) ?? new Friend { DbId = dbid };
        Data.Former.Remove(friend);
        Data.SentAway.Remove(dbid);
        friend.LeftAt = 0;
        Data.List.Add(friend);
        Call("addFriend", ToRecord(friend));
        Player.Inbox.Drop(dbid, EEventType.friend_list_invite);
        Player.Changed();
    }

    private void Befriend(Player other)
    {
        Add(other.DbId);
        other.Friends.Add(Player.DbId);
    }

    private void Leave(ulong dbid)
    {
        if (IsFriend(dbid))
        {
            SendAway(dbid);
        }

        Drop(dbid);
        if (Game.Find(dbid) is { } other && other.Friends.IsFriend(Player.DbId))
        {
            other.Friends.Drop(Player.DbId);

            // Nor does either take revenge for what was between them, day after day.
            other.Inbox.ForgetVisits(Player.DbId);
            Player.Inbox.ForgetVisits(dbid);
        }
    }

    /// <summary>On this side only. The client hears of it in any case: it may show somebody who has left.</summary>
    private void Drop(ulong dbid)
    {
        if (Find(dbid) is { } gone)
        {
            Data.List.Remove(gone);
            Data.Answers.RemoveAll(answer => answer.From == dbid);
            Remember(gone);

            // Nobody shows them any more.
            Player.Inbox.Drop(dbid, EEventType.gift, EEventType.gift_statues);
            Player.Strikes.Spare(dbid);
        }

        Call("removeFriend", dbid);
        Player.Changed();
    }

    /// <summary>He may still have the player's link, which asks him in no longer.</summary>
    private void SendAway(ulong dbid)
    {
        if (!Bots.IsBot(dbid) && !Data.SentAway.Contains(dbid))
        {
            Data.SentAway.Add(dbid);
        }
    }

    private void Remember(Friend gone)
    {
        var keeps = Math.Max(PartedFor, Math.Max(Settings.fl_send_gift_time_delay, Settings.fl_send_card_time_delay));
        Data.Former.RemoveAll(former => former.DbId == gone.DbId || Now - Math.Max(former.LeftAt, Math.Max(former.GiftSent, former.StatueSent)) >= keeps);
        gone.LeftAt = Now;
        Data.Former.Add(gone);
    }

    private bool HasParted(ulong dbid) => Data.Former.Exists(former => former.DbId == dbid && Now - former.LeftAt < PartedFor);

    private InviteFLAceptCodes Check(ulong dbid, Player? other) =>
        dbid == Player.DbId || (other is null && !Bots.Regular.Contains(dbid)) ? InviteFLAceptCodes.fl_friend_invite_code_is_bad
        : IsFriend(dbid) ? InviteFLAceptCodes.fl_friend_invite_dbid_alredy_in_list
        : Data.List.Count >= Most ? InviteFLAceptCodes.fl_friend_invite_fl_is_full
        : other?.Friends.List.Count >= Most ? InviteFLAceptCodes.fl_friend_invite_friends_fl_is_full
        : InviteFLAceptCodes.fl_friend_invite_accepted;

    /// <summary>Friends from elsewhere who play: some islanders, always the same ones.</summary>
    private List<ulong> Acquaintances()
    {
        var count = 5 + Chance.Of(4, Player.DbId, 40);
        var first = Chance.Of(Bots.Regular.Count, Player.DbId, 41);
        return [.. Enumerable.Range(0, count).Select(i => Bots.Regular[(first + (i * 5)) % Bots.Regular.Count])];
    }

    private void ShowAcquaintances()
    {
        var known = Acquaintances();
        Data.Acquaintances = known.Count;
        Push("fb_friends_count");
        Call("onReqGetMyFacebookFriendsList", known);
    }

    /// <summary>A newcomer has followed somebody's link. Who sent it is thanked when the newcomer has really played.</summary>
    private void RememberInviter(ulong dbid)
    {
        var isNew = Data is { Referrer: 0, Inviter: 0 } && Now - Player.Profile.Registered < 86400;
        if (isNew && dbid != Player.DbId && Game.Find(dbid) is not null && Game.HasInvited(dbid, Player.DbId))
        {
            Data.Inviter = dbid;
            ThankInviter();
        }
    }

    private void ThankInviter()
    {
        if (Data.Inviter != 0 && Player.HasPlayed && Game.Find(Data.Inviter) is { } inviter && inviter.Friends.TakeThanks())
        {
            (Data.Referrer, Data.Inviter) = (Data.Inviter, 0);
            inviter.Inbox.Add(EEventType.refferal_gift, Player.DbId, 1);
        }
    }

    /// <summary>Nobody lives on accounts made for their thanks. Who finds no room is asked again at his next island.</summary>
    private bool TakeThanks()
    {
        Data.Thanks.RemoveAll(time => Now - time >= Week);
        if (Data.Thanks.Count >= MostThanksAWeek)
        {
            return false;
        }

        Data.Thanks.Add(Now);
        return true;
    }

    /// <summary>A list of ids as it is sent, each once.</summary>
    public static List<ulong> ToIds(List<object> dbids) => [.. dbids.Cast<ulong>().Distinct()];

    public static Dictionary<string, object> ToRecord(Friend friend) => new()
    {
        ["user_dbid"] = friend.DbId,
        ["last_send_gift_time"] = friend.GiftSent,
        ["last_send_card_time"] = friend.StatueSent,
        ["last_open_gift_time"] = friend.GiftOpened,
        ["last_open_card_time"] = friend.StatueOpened,
        ["send_card_amount_per_time"] = friend.StatuesSent,
    };

    public sealed class State
    {
        public List<Friend> List { get; set; } = [];

        /// <summary>Who has left not long ago, or was turned down.</summary>
        public List<Friend> Former { get; set; } = [];

        /// <summary>Players whom this one wanted no more, until they are friends again.</summary>
        public List<ulong> SentAway { get; set; } = [];

        /// <summary>What bots will do in answer to the player, and when.</summary>
        public List<Answer> Answers { get; set; } = [];

        /// <summary>Presents to players that are on their way until this one has really played.</summary>
        public List<Parcel> Held { get; set; } = [];

        /// <summary>Who brought the player into the game and was thanked; only the first is.</summary>
        public ulong Referrer { get; set; }

        /// <summary>Who is still to be thanked.</summary>
        public ulong Inviter { get; set; }

        /// <summary>When the player was thanked for newcomers in the last week.</summary>
        public List<long> Thanks { get; set; } = [];

        /// <summary>Gifts from other players.</summary>
        public DayMeasure Gifts { get; set; } = new();

        public int Asked { get; set; }
        public int Invited { get; set; }
        public int Acquaintances { get; set; }
    }

    public sealed class Friend
    {
        public ulong DbId { get; set; }
        public long GiftSent { get; set; }
        public long StatueSent { get; set; }
        public long GiftOpened { get; set; }
        public long StatueOpened { get; set; }
        public int StatuesSent { get; set; }

        /// <summary>When he left the list, or was turned down; 0 for a friend.</summary>
        public long LeftAt { get; set; }

        /// <summary>Statues that a bot has had from the player; see <see cref="Statues.Mark"/>.</summary>
        public List<int> Given { get; set; } = [];
    }

    public sealed record Answer(long At, EEventType Type, ulong From);

    public sealed record Parcel(EEventType Type, ulong To, long Amount);
}
