/*
 * Holds what other players and bots send to this one, and pays out the gifts when they are opened.
 * AddInbox stores an entry and announces it to the client; UseInbox later finds it by its id, acts
 * on its type and removes it, except for visits, which stay as a record. Support gifts and push
 * gifts wait in lists of their own, taken from the front one at a time, and the client is sent the
 * whole remaining list after each.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int MaxInbox = 60;

    private static bool IsVisit(EEventType type) => type is EEventType.attack or EEventType.attack_failed or EEventType.loot;

    private static bool IsGift(EEventType type) => type is EEventType.gift or EEventType.gift_statues or EEventType.refferal_gift;

    /// <summary>Whether that player attacked or raided this one, so that a strike at him is revenge.</summary>
    private bool HasCome(ulong dbid) => _data.Inbox.Exists(entry => entry.From == dbid && IsVisit(entry.Type));

    private void AddInbox(EEventType type, ulong from, long amount)
    {
        // A repeated invitation from the same sender is dropped while the first still waits.
        if (type == EEventType.friend_list_invite && _data.Inbox.Exists(old => old.Type == type && old.From == from))
        {
            return;
        }

        // Full: a gift makes way for other gifts only, whatever others send.
        if (_data.Inbox.Count >= MaxInbox)
        {
            // Entries are appended, so the first match is the oldest. A gift is chosen only when
            // the whole inbox is gifts.
            var oldest = _data.Inbox.Find(old => !IsGift(old.Type)) ?? _data.Inbox[0];
            // With nothing but gifts stored, a newcomer that is no gift is dropped and the client
            // hears nothing of it.
            if (IsGift(oldest.Type) && !IsGift(type))
            {
                return;
            }

            _data.Inbox.Remove(oldest);
            Call("delEvent", oldest.Id);
        }

        // The same counter numbers the support gifts given for paid picks.
        var entry = new PlayerData.InboxData(_data.NextEventId++, type, from, Now, amount, IsUsed: false);
        _data.Inbox.Add(entry);
        Call("addEvent", ToRecord(entry));
        Changed();
    }

    private void UseInbox(ulong id, bool isAccepted)
    {
        var index = _data.Inbox.FindIndex(entry => entry.Id == id);
        if (index < 0)
        {
            // The client still shows an entry that is gone here, so it is told to delete it.
            Call("delEvent", id);
            return;
        }

        var entry = _data.Inbox[index];
        if (IsVisit(entry.Type))
        {
            // A visit is marked and not removed, because HasCome searches the inbox for it to
            // decide on revenge.
            _data.Inbox[index] = entry with { IsUsed = true };
            Call("updateEvent", ToRecord(_data.Inbox[index]));
            return;
        }

        // Removed before anything is paid, so the same id cannot be opened twice.
        _data.Inbox.RemoveAt(index);
        // Null when the sender is no longer a friend; the gift is still paid, and only the opening
        // time goes unrecorded.
        var friend = _data.Friends.Find(other => other.DbId == entry.From);
        switch (entry.Type)
        {
            case EEventType.gift:
                Give(SettingRewardType.from_gift, Settings.chests.Find(chest => chest.type == ChestType.common));
                if (friend is not null)
                {
                    friend.GiftOpened = Now;
                }

                Advance(QuestType.daily_quest_type_receive_gift);
                break;
            case EEventType.gift_statues:
                Draw(OpenStatueGift(entry));
                if (friend is not null)
                {
                    friend.StatueOpened = Now;
                }

                Advance(QuestType.daily_quest_type_receive_friends_statue);
                break;
            // A refused invitation matches no case and is simply deleted below. On acceptance both
            // lists are changed, each under its own limit.
            case EEventType.friend_list_invite when isAccepted:
                AddFriend(entry.From);
                _game.Find(entry.From)?.AddFriend(DbId);
                break;
            case EEventType.refferal_gift:
                Give(SettingRewardType.reward_type_refferal_reward, Settings.reward_refferal.ureward);
                break;
        }

        if (friend is not null)
        {
            Call("updateFriend", ToRecord(friend));
        }

        Call("delEvent", id);
    }

    /// <summary>Bots leave the choice to chance; a player's gift names the statue he gave away.</summary>
    private Reward OpenStatueGift(PlayerData.InboxData gift)
    {
        List<(int Pack, int Id)> statues = [];
        // The amount packs two numbers: 305 means pack 3, statue 5. A bot's gift carries a plain
        // 1, which would read as pack 0, statue 1, hence the check for bots. A pack or statue
        // beyond the player's own lists also falls back to a draw.
        var (pack, id) = ((int)gift.Amount / 100, (int)gift.Amount % 100);
        if (Bots.IsBot(gift.From) || pack >= _data.Packs.Count || id >= _data.Packs[pack].Counts.Count)
        {
            DrawStatues(statues, 1, StatuesType.common, StatuesType.rare);
        }
        else
        {
            statues.Add((pack, id));
        }

        var reward = new Reward(SettingRewardType.from_gift_statues, ERewardSubType.None, []);
        AddStatues(reward, statues);
        return reward;
    }

    /// <summary>
    /// Sends the list between a clear and an initialize call. Nothing is paid here: the rewards
    /// only show the client what TakeSupportGift will collect.
    /// </summary>
    private void PushSupportGifts()
    {
        Call("clearSupportGifts");
        foreach (var gift in _data.SupportGifts)
        {
            var reward = new Reward(SettingRewardType.support_gift, ERewardSubType.Tembric, []);
            // Coins are scaled when the list is sent, spins are shown as stored.
            reward.Add(ERewardElementType.coins, Scale(gift.Reward.coins));
            reward.Add(ERewardElementType.spins, gift.Reward.spins);
            Call("addSupportGiftsItem", new Dictionary<string, object> { ["key"] = gift.Key, ["reward"] = reward.ToRecord() });
        }

        Call("initializeSupportGifts");
    }

    private void TakeSupportGift()
    {
        if (_data.SupportGifts.Count > 0)
        {
            var reward = Collect(SettingRewardType.support_gift, _data.SupportGifts[0].Reward);
            _data.SupportGifts.RemoveAt(0);
            Draw(reward with { Capsule = ERewardSubType.Tembric });
        }

        // Sent even when there was nothing to take, so the client's list matches this one again.
        PushSupportGifts();
    }

    private void PushPushGifts()
    {
        Call("clearPushGifts");
        foreach (var id in _data.PushGifts)
        {
            Call("addPushGiftsItem", id);
        }

        Call("initializePushGifts");
    }

    private void TakePushGift()
    {
        // Must be looked up before the removal below, which takes the same first id off the list.
        var gift = Settings.push_rewards.Find(row => row.id == _data.PushGifts.FirstOrDefault());
        // The Min makes this a removal of nothing when the list is empty. An id without a settings
        // row is removed too, and brings no reward.
        _data.PushGifts.RemoveRange(0, Math.Min(1, _data.PushGifts.Count));

        // The rest of the list first: when the gift's popup closes, the client looks for the next.
        PushPushGifts();
        if (gift is not null)
        {
            Give(SettingRewardType.reward_type_push_gifts, gift.ureward);
        }
    }

    private static Dictionary<string, object> ToRecord(PlayerData.InboxData entry) => new()
    {
        ["event_id"] = entry.Id,
        ["event_type"] = (int)entry.Type,
        ["user_dbid"] = entry.From,
        ["server_time"] = entry.Time,
        ["amount"] = entry.Amount,
        ["status"] = entry.IsUsed,
    };
}
