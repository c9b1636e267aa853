using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What others did to the player or sent him, until he has seen it.</summary>
internal sealed class Inbox(Player player) : Feature<Inbox.State>(player, data => data.Inbox)
{
    private const int Most = 60;

    /// <summary>Anybody may ask to be a friend, and each asks by a popup.</summary>
    private const int MostInvitations = 10;

    /// <summary>The amount of a present that its sender has packed and that cannot be opened yet.</summary>
    private const int OnItsWay = -1;

    public static AccountPart Part { get; } = new AccountPart<Inbox>(player => player.Inbox)
    {
        Properties =
        {
            ["el"] = inbox => inbox.Data.Entries.Select(ToRecord),
        },
        Requests =
        {
            { "reqUseEvent", (Inbox inbox, ulong id, bool isAccepted) => inbox.Use(id, isAccepted) },
        },
    };

    private static bool IsVisit(EEventType type) => type is EEventType.attack or EEventType.attack_failed or EEventType.loot;

    private static bool IsGift(EEventType type) => type is EEventType.gift or EEventType.gift_statues or EEventType.refferal_gift;

    /// <summary>Whether that player attacked or raided this one, so that a strike at him is revenge.</summary>
    public bool HasCome(ulong dbid) => Data.Entries.Exists(entry => entry.From == dbid && IsVisit(entry.Type));

    /// <summary>An id that no entry of this player has had.</summary>
    public ulong TakeId() => Data.NextId++;

    public bool HasInvitations => Data.Entries.Exists(entry => entry.Type == EEventType.friend_list_invite);

    public bool HasInvitation(ulong from) => Data.Entries.Exists(entry => entry.Type == EEventType.friend_list_invite && entry.From == from);

    /// <summary>Unopened presents of some of the friends.</summary>
    public int CountPresents(Func<ulong, bool> isFrom) =>
        Data.Entries.Count(entry => entry.Type is EEventType.gift or EEventType.gift_statues && entry.Amount != OnItsWay && isFrom(entry.From));

    /// <summary>Takes away what has come from somebody.</summary>
    public void Drop(ulong from, params EEventType[] types) => Drop(entry => entry.From == from && types.Contains(entry.Type));

    /// <summary>There is nothing left to take revenge for.</summary>
    public void ForgetVisits(ulong from) => Drop(entry => entry.From == from && IsVisit(entry.Type));

    /// <summary>A present will come from somebody, some time.</summary>
    public void Announce(EEventType type, ulong from)
    {
        if (Data.Entries.Count < Most && !Data.Entries.Exists(entry => entry.Type == type && entry.From == from && entry.Amount == OnItsWay))
        {
            Add(type, from, OnItsWay);
        }
    }

    public void TakeBackAnnouncements(ulong from) => Drop(entry => entry.From == from && entry.Amount == OnItsWay);

    private void Drop(Func<Entry, bool> isGone)
    {
        foreach (var entry in Data.Entries.Where(isGone).ToArray())
        {
            Data.Entries.Remove(entry);
            Call("delEvent", entry.Id);
        }
    }

    /// <summary>
    /// Somebody asks to be a friend; false when there is no room for it. Accounts that have not played yet can be made in masses: only so
    /// many of them are let in each day, and they give way to players who have played.
    /// </summary>
    public bool Invite(Player from)
    {
        if (HasInvitation(from.DbId))
        {
            return true;
        }

        var waiting = Data.Entries.FindAll(entry => entry.Type == EEventType.friend_list_invite);
        if (waiting.Count >= MostInvitations)
        {
            if (!from.HasPlayed || waiting.Find(entry => Game.Find(entry.From) is not { HasPlayed: true }) is not { } newcomer)
            {
                return false;
            }

            Drop(entry => entry == newcomer);
        }

        if (!from.HasPlayed && !Data.Newcomers.Take(Game.Today, MostInvitations))
        {
            return false;
        }

        Add(EEventType.friend_list_invite, from.DbId, 0);
        return HasInvitation(from.DbId);
    }

    public void Add(EEventType type, ulong from, long amount)
    {
        // Full: a gift makes way for other gifts only, whatever others send.
        if (Data.Entries.Count >= Most)
        {
            var oldest = Data.Entries.Find(old => !IsGift(old.Type)) ?? Data.Entries[0];
            if (IsGift(oldest.Type) && !IsGift(type))
            {
                return;
            }

            Data.Entries.Remove(oldest);
            Call("delEvent", oldest.Id);
        }

        var entry = new Entry(Data.NextId++, type, from, Now, amount, IsUsed: false);
        Data.Entries.Add(entry);
        Call("addEvent", ToRecord(entry));
        Player.Changed();
    }

    private void Use(ulong id, bool isAccepted)
    {
        var index = Data.Entries.FindIndex(entry => entry.Id == id);
        if (index < 0)
        {
            Call("delEvent", id);
            return;
        }

        var entry = Data.Entries[index];
        if (entry.Amount == OnItsWay)
        {
            return;
        }

        if (IsVisit(entry.Type))
        {
            Data.Entries[index] = entry with { IsUsed = true };
            Call("updateEvent", ToRecord(Data.Entries[index]));
            return;
        }

        if (entry.Type == EEventType.friend_list_invite && !Player.Friends.Reply(entry.From, isAccepted))
        {
            return;
        }

        // A new friend's invitations are gone already.
        Data.Entries.Remove(entry);
        if (entry.Type is EEventType.gift or EEventType.gift_statues && Player.Friends.Find(entry.From) is { } friend)
        {
            friend.GiftOpened = entry.Type == EEventType.gift ? Now : friend.GiftOpened;
            friend.StatueOpened = entry.Type == EEventType.gift_statues ? Now : friend.StatueOpened;
            Call("updateFriend", Friends.ToRecord(friend));
        }

        Call("delEvent", id);
        switch (entry.Type)
        {
            case EEventType.gift:
                Player.Rewards.Give(SettingRewardType.from_gift, Settings.chests.Find(chest => chest.title == GameDesign.FriendsCapsule));
                Player.Quests.Advance(QuestType.daily_quest_type_receive_gift);
                break;
            case EEventType.gift_statues:
                Player.Rewards.Draw(OpenStatueGift(entry));
                Player.Quests.Advance(QuestType.daily_quest_type_receive_gift);
                Player.Quests.Advance(QuestType.daily_quest_type_receive_friends_statue);
                break;
            case EEventType.refferal_gift:
                Player.Rewards.Give(SettingRewardType.reward_type_refferal_reward, Settings.reward_refferal.ureward);
                break;
        }
    }

    /// <summary>Bots leave the choice to chance; a player's gift names the statue he gave away.</summary>
    private Reward OpenStatueGift(Entry gift)
    {
        List<(int Pack, int Id)> statues = [];
        var (pack, id) = Statues.Unmark((int)gift.Amount);
        if (Bots.IsBot(gift.From) || pack >= Player.Statues.Packs.Count || id >= Player.Statues.Packs[pack].Counts.Count)
        {
            Player.Statues.Draw(statues, 1, StatuesType.common, StatuesType.rare);
        }
        else
        {
            statues.Add((pack, id));
        }

        var reward = new Reward(SettingRewardType.from_gift_statues, ERewardSubType.None, []);
        Player.Statues.Add(reward, statues);
        return reward;
    }

    public static Dictionary<string, object> ToRecord(Entry entry) => new()
    {
        ["event_id"] = entry.Id,
        ["event_type"] = (int)entry.Type,
        ["user_dbid"] = entry.From,
        ["server_time"] = entry.Time,
        ["amount"] = entry.Amount,
        ["status"] = entry.IsUsed,
    };

    public sealed class State
    {
        public List<Entry> Entries { get; set; } = [];
        public ulong NextId { get; set; } = 1;

        /// <summary>Requests to be a friend, from accounts that have not played yet.</summary>
        public DayMeasure Newcomers { get; set; } = new();
    }

    public sealed record Entry(ulong Id, EEventType Type, ulong From, long Time, long Amount, bool IsUsed);
}
