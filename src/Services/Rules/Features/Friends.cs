using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The list of friends, their gifts and their answers.</summary>
internal sealed class Friends(Player player) : Feature<Friends.State>(player, data => data.Friends)
{
    private const int Most = 50;

    /// <summary>Bots take a while to answer a gift or an invitation.</summary>
    private const int AnswerDelay = 90;

    public static AccountPart Part { get; } = new AccountPart<Friends>(player => player.Friends)
    {
        Properties =
        {
            ["fl"] = friends => friends.Data.List.Select(ToRecord),
            ["fl_invite_code_counter"] = _ => 0,
            ["fl_invite_fb_counter"] = _ => 0,
            ["fb_friends_count"] = _ => 0,
        },
        Requests =
        {
            { "friendInviteAccept", (Friends friends, ulong dbid) => friends.Accept(dbid) },
            { "reqRemoveFriend", (Friends friends, ulong dbid) => friends.Remove(dbid) },
            { "reqSendGift", (Friends friends, ulong dbid) => friends.SendGifts([dbid]) },
            { "reqSendGifts", (Friends friends, List<object> dbids) => friends.SendGifts(ToIds(dbids)) },
            { "reqSendInviteDBID", (Friends friends, List<object> dbids) => friends.Invite(ToIds(dbids)) },
            { "reqGetMyFacebookFriendsList", (Friends friends, string _, string _) => friends.Call("onReqGetMyFacebookFriendsList", friends.Strangers().Take(8)) },
            { "reqRefferalOwnerRegistration", (Friends friends, ulong dbid) => friends.ThankReferrer(dbid) },

            // Nothing waits for an answer to these.
            { "reqSendInviteCode" },
            { "reqClanCreate" },
            { "reqAddToClan", typeof(ulong) },
            { "reqClanChangeName", typeof(string) },
        },
    };

    public List<Friend> List => Data.List;

    public bool IsFriend(ulong dbid) => dbid != 0 && Data.List.Exists(friend => friend.DbId == dbid);

    private IEnumerable<ulong> Strangers() => Bots.Regular.Where(id => !IsFriend(id));

    private void Accept(ulong dbid)
    {
        var other = Bots.IsBot(dbid) ? null : Game.Find(dbid);
        var status = dbid == Player.DbId || (other is null && !Bots.IsBot(dbid)) ? InviteFLAceptCodes.fl_friend_invite_code_is_bad
            : IsFriend(dbid) ? InviteFLAceptCodes.fl_friend_invite_dbid_alredy_in_list
            : Data.List.Count >= Most ? InviteFLAceptCodes.fl_friend_invite_fl_is_full
            : other?.Friends.List.Count >= Most ? InviteFLAceptCodes.fl_friend_invite_friends_fl_is_full
            : InviteFLAceptCodes.fl_friend_invite_accepted;
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            Add(dbid);
            other?.Friends.Add(Player.DbId);
        }

        Call("onReqFriendInviteAccept", (int)status, 0, dbid);
    }

    public void Add(ulong dbid)
    {
        if (IsFriend(dbid) || Data.List.Count >= Most)
        {
            return;
        }

        var friend = Data.Former.Find(former => former.DbId == dbid) ?? new Friend { DbId = dbid };
        Data.Former.Remove(friend);
        Data.List.Add(friend);
        Call("addFriend", ToRecord(friend));
        Player.Changed();
    }

    private void Remove(ulong dbid)
    {
        Drop(dbid);
        if (!Bots.IsBot(dbid) && Game.Find(dbid) is { } other && other.Friends.IsFriend(Player.DbId))
        {
            other.Friends.Drop(Player.DbId);
        }
    }

    public void Drop(ulong dbid)
    {
        Data.Former.RemoveAll(former => Now - former.GiftSent >= Settings.fl_send_gift_time_delay
            && Now - former.StatueSent >= Settings.fl_send_card_time_delay);
        if (Data.List.Find(friend => friend.DbId == dbid) is { } gone)
        {
            Data.List.Remove(gone);
            Data.Former.Add(gone);
        }

        Call("removeFriend", dbid);
        Player.Changed();
    }

    private void SendGifts(List<ulong> friends)
    {
        foreach (var friend in Data.List.Where(friend => friends.Contains(friend.DbId)).ToArray())
        {
            if (Now - friend.GiftSent < Settings.fl_send_gift_time_delay)
            {
                continue;
            }

            friend.GiftSent = Now;
            Call("updateFriend", ToRecord(friend));
            Player.Quests.Advance(QuestType.daily_quest_type_send_gift);
            if (!Bots.IsBot(friend.DbId))
            {
                Game.Find(friend.DbId)?.Inbox.Add(EEventType.gift, Player.DbId, 1);
            }
            else if (Roll(100) < 60)
            {
                AnswerLater(Roll(3) == 0 ? EEventType.gift_statues : EEventType.gift, friend.DbId);
            }
        }
    }

    private void Invite(List<ulong> invited)
    {
        foreach (var dbid in invited.Where(dbid => dbid != Player.DbId && !IsFriend(dbid)).Take(Most))
        {
            if (Bots.IsBot(dbid))
            {
                AnswerLater(EEventType.friend_list_invite, dbid);
            }
            else
            {
                Game.Find(dbid)?.Inbox.Add(EEventType.friend_list_invite, Player.DbId, 0);
            }
        }
    }

    public override void ForgetTheFuture()
    {
        foreach (var friend in Data.List.Concat(Data.Former))
        {
            friend.GiftSent = NotLater(friend.GiftSent);
            friend.StatueSent = NotLater(friend.StatueSent);
        }

        for (var i = 0; i < Data.Answers.Count; i++)
        {
            Data.Answers[i] = Data.Answers[i] with { At = Math.Min(Data.Answers[i].At, Now + (2 * AnswerDelay)) };
        }
    }

    private void AnswerLater(EEventType type, ulong from)
    {
        if (!Data.Answers.Exists(answer => answer.Type == type && answer.From == from))
        {
            Data.Answers.Add(new Answer(Now + AnswerDelay + Roll(AnswerDelay), type, from));
        }
    }

    public override void KeepTime()
    {
        for (var i = Data.Answers.Count - 1; i >= 0; i--)
        {
            var answer = Data.Answers[i];
            if (answer.At > Now)
            {
                continue;
            }

            Data.Answers.RemoveAt(i);
            if (answer.Type == EEventType.friend_list_invite)
            {
                Add(answer.From);
            }
            else
            {
                Player.Inbox.Add(answer.Type, answer.From, 1);
            }
        }
    }

    private void ThankReferrer(ulong dbid)
    {
        if (Data.Referrer == 0 && dbid != Player.DbId && !Bots.IsBot(dbid) && Game.Find(dbid) is { } owner)
        {
            Data.Referrer = dbid;
            owner.Inbox.Add(EEventType.refferal_gift, Player.DbId, 1);
        }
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

        /// <summary>Friends removed not long after a gift: who comes back waits for the next one as if he had stayed.</summary>
        public List<Friend> Former { get; set; } = [];

        /// <summary>What friends will do in answer to the player, and when.</summary>
        public List<Answer> Answers { get; set; } = [];

        /// <summary>Who brought the player into the game; only the first is thanked.</summary>
        public ulong Referrer { get; set; }
    }

    public sealed class Friend
    {
        public ulong DbId { get; set; }
        public long GiftSent { get; set; }
        public long StatueSent { get; set; }
        public long GiftOpened { get; set; }
        public long StatueOpened { get; set; }
        public int StatuesSent { get; set; }
    }

    public sealed record Answer(long At, EEventType Type, ulong From);
}
