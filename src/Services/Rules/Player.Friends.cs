/*
 * Keeps the player's friend list and the gifts and invitations that pass between friends. What
 * goes to a real player is put in that player's inbox at once, while what goes to a bot may become
 * a delayed entry in _data.Answers, which TakeAnswers later turns into a friend or an inbox entry.
 * AddFriend and DropFriend change this player's list only, so their callers must see to the other
 * side.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int MaxFriends = 50;

    /// <summary>Bots take a while to answer a gift or an invitation.</summary>
    private const int AnswerDelay = 90;

    /// <summary>
    /// The id 0 is never a friend, even if a stored record carried it.
    /// </summary>
    private bool IsFriend(ulong dbid) => dbid != 0 && _data.Friends.Exists(friend => friend.DbId == dbid);

    private IEnumerable<ulong> Strangers() => Bots.Regular.Where(id => !IsFriend(id));

    private void AcceptFriend(ulong dbid)
    {
        // A bot leaves other null, so the steps below that touch the other player's list are
        // skipped for it.
        var other = Bots.IsBot(dbid) ? null : _game.Find(dbid);
        // The first match decides: the player's own id or an unknown player, then a friend already
        // listed, then this player's full list, and only then the other's.
        var status = dbid == DbId || (other is null && !Bots.IsBot(dbid)) ? InviteFLAceptCodes.fl_friend_invite_code_is_bad
            : IsFriend(dbid) ? InviteFLAceptCodes.fl_friend_invite_dbid_alredy_in_list
            : _data.Friends.Count >= MaxFriends ? InviteFLAceptCodes.fl_friend_invite_fl_is_full
            : other?._data.Friends.Count >= MaxFriends ? InviteFLAceptCodes.fl_friend_invite_friends_fl_is_full
            : InviteFLAceptCodes.fl_friend_invite_accepted;
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            AddFriend(dbid);
            other?.AddFriend(DbId);
        }

        Call("onReqFriendInviteAccept", (int)status, 0, dbid);
    }

    private void AddFriend(ulong dbid)
    {
        if (IsFriend(dbid) || _data.Friends.Count >= MaxFriends)
        {
            return;
        }

        // A former friend gets the old record back with its sending times, so removing and adding
        // someone again does not shorten the wait for the next gift.
        var friend = _data.FormerFriends.Find(former => former.DbId == dbid) ?? new PlayerData.FriendData { DbId = dbid };
        _data.FormerFriends.Remove(friend);
        _data.Friends.Add(friend);
        Call("addFriend", ToRecord(friend));
        Changed();
    }

    private void RemoveFriend(ulong dbid)
    {
        DropFriend(dbid);
        if (!Bots.IsBot(dbid) && _game.Find(dbid) is { } other && other.IsFriend(DbId))
        {
            other.DropFriend(DbId);
        }
    }

    private void DropFriend(ulong dbid)
    {
        // A former friend is forgotten only when both waits are over, since the stored times then
        // no longer hold anything back.
        _data.FormerFriends.RemoveAll(former => Now - former.GiftSent >= Settings.fl_send_gift_time_delay
            && Now - former.StatueSent >= Settings.fl_send_card_time_delay);
        if (_data.Friends.Find(friend => friend.DbId == dbid) is { } gone)
        {
            _data.Friends.Remove(gone);
            _data.FormerFriends.Add(gone);
        }

        Call("removeFriend", dbid);
        Changed();
    }

    private void SendGifts(List<ulong> friends)
    {
        foreach (var friend in _data.Friends.Where(friend => friends.Contains(friend.DbId)).ToArray())
        {
            // The wait runs for each friend separately; one who is not due is skipped and the
            // others still get their gift.
            if (Now - friend.GiftSent < Settings.fl_send_gift_time_delay)
            {
                continue;
            }

            friend.GiftSent = Now;
            Call("updateFriend", ToRecord(friend));
            Advance(QuestType.daily_quest_type_send_gift);
            if (!Bots.IsBot(friend.DbId))
            {
                _game.Find(friend.DbId)?.AddInbox(EEventType.gift, DbId, 1);
            }
            else if (Roll(100) < 60)
            {
                // A bot answers on rolls 0 to 59 of 0 to 99, and a roll of 0 out of 0 to 2 makes
                // the answer a statue.
                AnswerLater(Roll(3) == 0 ? EEventType.gift_statues : EEventType.gift, friend.DbId);
            }
        }
    }

    private void Invite(List<ulong> invited)
    {
        // The limit comes after the filter, so the player's own id and existing friends do not use
        // up places.
        foreach (var dbid in invited.Where(dbid => dbid != DbId && !IsFriend(dbid)).Take(MaxFriends))
        {
            if (Bots.IsBot(dbid))
            {
                AnswerLater(EEventType.friend_list_invite, dbid);
            }
            else
            {
                _game.Find(dbid)?.AddInbox(EEventType.friend_list_invite, DbId, 0);
            }
        }
    }

    private void AnswerLater(EEventType type, ulong from)
    {
        // One answer of a type waits per bot, so repeated invitations do not pile up.
        if (!_data.Answers.Exists(answer => answer.Type == type && answer.From == from))
        {
            // Roll gives 0 to 89 here, so the answer falls due 90 to 179 after Now.
            _data.Answers.Add(new PlayerData.AnswerData(Now + AnswerDelay + Roll(AnswerDelay), type, from));
        }
    }

    private void TakeAnswers()
    {
        // Runs backwards because RemoveAt shifts the later entries, which have been visited by
        // then.
        for (var i = _data.Answers.Count - 1; i >= 0; i--)
        {
            var answer = _data.Answers[i];
            if (answer.At > Now)
            {
                continue;
            }

            _data.Answers.RemoveAt(i);
            if (answer.Type == EEventType.friend_list_invite)
            {
                AddFriend(answer.From);
            }
            else
            {
                AddInbox(answer.Type, answer.From, 1);
            }
        }
    }

    private void ThankReferrer(ulong dbid)
    {
        // The referrer is set once. An id that finds no player leaves it at 0, so a later call can
        // still set it.
        if (_data.Referrer == 0 && dbid != DbId && !Bots.IsBot(dbid) && _game.Find(dbid) is { } owner)
        {
            _data.Referrer = dbid;
            owner.AddInbox(EEventType.refferal_gift, DbId, 1);
        }
    }

    private static Dictionary<string, object> ToRecord(PlayerData.FriendData friend) => new()
    {
        ["user_dbid"] = friend.DbId,
        ["last_send_gift_time"] = friend.GiftSent,
        ["last_send_card_time"] = friend.StatueSent,
        ["last_open_gift_time"] = friend.GiftOpened,
        ["last_open_card_time"] = friend.StatueOpened,
        ["send_card_amount_per_time"] = friend.StatuesSent,
    };
}
