/*
 * Draws the day's quests, counts progress on them and pays for each and for the whole set. Renew
 * fills Data.Today, and other features report what the player did through Advance. That only notes
 * the touched quests in _changed; PushChanged sends them later and empties the set, while
 * PushLists sends the full list and makes the notes needless. The client's requests go to Use for
 * one quest and to ClaimBar for the gift, and both answer an impossible request with the full
 * list.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The day's five quests and the gift for all of them.</summary>
internal sealed class Quests(Player player) : Feature<Quests.State>(player, data => data.Quests)
{
    private const int QuestsADay = 5;

    /// <summary>
    /// Quest has no equality of its own, so the set holds the objects themselves: a quest that was
    /// replaced is not mistaken for its successor.
    /// </summary>
    private readonly HashSet<Quest> _changed = [];

    public static AccountPart Part { get; } = new AccountPart<Quests>(player => player.Quests)
    {
        Requests =
        {
            { "reqUseDailyQuest", (Quests quests, byte id, byte operation) => quests.Use(id, (StatusMask)operation) },
            { "reqUseDailyQuestMainProgress", quests => quests.ClaimBar() },
        },
        DebugRequests =
        {
            { "cheatNewDailyQuests", quests => quests.Renew() },
            { "cheatsAllDQComplete", quests => quests.CompleteAll() },
        },
    };

    private bool HasQuests => Settings.daily_quest_enabled && ShownLevel >= Settings.daily_quest_start_level_trigger;

    /// <summary>There may have been none to draw until now.</summary>
    public bool AreMissing => HasQuests && Data.Today.Count == 0;

    public void Renew()
    {
        Data.Today.Clear();
        Data.IsBarClaimed = false;
        // Stops early when no open kind is left, so a day can have fewer than five. Each quest is
        // added before the next draw, because DrawOne reads the list to avoid a second one of the
        // same kind.
        while (HasQuests && Data.Today.Count < QuestsADay && DrawOne() is { } quest)
        {
            Data.Today.Add(quest);
        }

        PushLists();
    }

    /// <summary>A quest of a kind the player does not have yet, and can do today.</summary>
    private Quest? DrawOne()
    {
        // A quest whose row has left the settings adds a null, which equals no row's kind.
        var kinds = Data.Today.Select(quest => QuestRow(quest)?.type).ToHashSet();
        var open = Settings.daily_quests.Where(row => !kinds.Contains(row.type) && CanBeDone(row)).ToArray();
        return open.Length == 0 ? null : new Quest { Id = open[Roll(open.Length)].id };
    }

    /// <summary>
    /// Keeps out quests that the player could not finish; param1 is the goal. In the last location
    /// with no world left to open, an upgrade quest for 10 steps is not drawn when 7 remain. Kinds
    /// not named here can come at any time.
    /// </summary>
    private bool CanBeDone(Daily_quest row) => row.type switch
    {
        QuestType.daily_quest_type_play_daily_bonus => ShownLevel >= Settings.level_daily_bonus && Player.Daily.BonusDay < Game.Today,
        QuestType.daily_quest_type_use_any_helpers_potion => Player.Helpers.Current > 0 && Player.Helpers.Foods.Exists(count => count > 0),
        QuestType.daily_quest_type_upgrade or QuestType.daily_quest_type_add_stars =>
            !Player.Village.IsLastLocation || Player.Map.Worlds.Exists(world => world.Index == 0) || Player.Village.StepsLeft >= row.param1,
        QuestType.daily_quest_type_send_gift => Player.Friends.CountSendable() >= row.param1,
        QuestType.daily_quest_type_receive_gift => Player.Inbox.CountPresents(static _ => true) >= row.param1,
        _ => true,
    };

    private Daily_quest? QuestRow(Quest quest) => Settings.daily_quests.Find(row => row.id == quest.Id);

    public override void Restart() => _changed.Clear();

    public override void PushLists()
    {
        // The full list below carries every change noted so far, so sending them again would be
        // idle.
        _changed.Clear();
        Call("clearDailyQuest");
        foreach (var quest in Data.Today)
        {
            Call("addDailyQuest", ToRecord(quest));
        }

        Call("initializeDailyQuest");
    }

    /// <summary>Counts what the player did. The client learns of it after the answer that it belongs to.</summary>
    public void Advance(QuestType type, long amount = 1)
    {
        foreach (var quest in Data.Today)
        {
            if (QuestRow(quest) is { } row && row.type == type && !quest.Status.HasFlag(StatusMask.Completed))
            {
                // Capped at the goal: 8 of 10 plus 5 gives 10 and completes the quest. A completed
                // one is passed over from then on.
                quest.Amount = Math.Min(quest.Amount + amount, row.param1);
                if (quest.Amount >= row.param1)
                {
                    quest.Status |= StatusMask.Completed;
                }

                _changed.Add(quest);
            }
        }
    }

    public void PushChanged()
    {
        if (_changed.Count == 0)
        {
            return;
        }

        // By place: one that changed may have been replaced since.
        for (var i = 0; i < Data.Today.Count; i++)
        {
            if (_changed.Contains(Data.Today[i]))
            {
                Call("updateDailyQuest", i, ToRecord(Data.Today[i]));
            }
        }

        _changed.Clear();
    }

    private void Use(int id, StatusMask operation)
    {
        var index = Data.Today.FindIndex(quest => quest.Id == id);
        if (index < 0)
        {
            // For a quest that is gone, a mere acknowledgement gets no answer; any other operation
            // shows that the client's list is out of date, so it is sent anew.
            if (operation is not (StatusMask.AnGetSend or StatusMask.AnCompleteSend))
            {
                PushLists();
            }

            return;
        }

        var quest = Data.Today[index];
        switch (operation)
        {
            // The new quest carries the Refresh mark itself, so a place can be refreshed once a
            // day, and not after completion. The old quest is still in the list during the draw,
            // so its kind cannot come back. With nothing to draw, the case fails and the full list
            // goes out.
            case StatusMask.Refresh when (quest.Status & (StatusMask.Refresh | StatusMask.Completed)) == 0 && DrawOne() is { } other:
                other.Status = StatusMask.Refresh;
                Data.Today[index] = other;
                _changed.Add(other);
                break;
            // Both bits are masked and compared with Completed alone: the quest must be done and
            // not yet claimed. Setting Claimed before the reward sends a repeated request to the
            // default case.
            case StatusMask.Claimed when (quest.Status & (StatusMask.Claimed | StatusMask.Completed)) == StatusMask.Completed:
                quest.Status |= StatusMask.Claimed;
                _changed.Add(quest);

                // The row shows its tick before the reward flies.
                PushChanged();
                Player.Rewards.Give(SettingRewardType.quest_item_reward, QuestRow(quest)!.ureward);
                break;

            // Only the client can know of it.
            case StatusMask.Completed when QuestRow(quest)?.type is QuestType.daily_quest_type_statue_ask:
                Advance(QuestRow(quest)!.type);
                break;
            // Silent, or the client would acknowledge the answer for ever.
            case StatusMask.AnGetSend or StatusMask.AnCompleteSend:
                // Stored without a note in _changed, which is what keeps it silent.
                quest.Status |= operation;
                break;
            default:
                PushLists();
                break;
        }
    }

    private void ClaimBar()
    {
        if (Data.IsBarClaimed)
        {
            Player.Rewards.Refuse(SettingRewardType.daily_quest_reward);
        }
        else if (Data.Today.Count > 0 && Data.Today.TrueForAll(quest => quest.Status.HasFlag(StatusMask.Claimed)))
        {
            // Reached only with a list that is not empty, since TrueForAll holds for an empty one
            // too. The mark comes before the gift, so the next request is refused.
            Data.IsBarClaimed = true;
            Player.Rewards.Give(SettingRewardType.daily_quest_reward, Settings.reward_daily_quest.ureward);
        }
        else
        {
            PushLists();
        }
    }

    private static Dictionary<string, object> ToRecord(Quest quest) => new()
    {
        ["quest_id"] = quest.Id,
        ["amount"] = quest.Amount,
        ["status"] = (int)quest.Status,
    };

    private void CompleteAll()
    {
        // Sets the status and leaves the amounts; the quests can then be claimed through Use as
        // usual.
        Data.Today.ForEach(quest => quest.Status |= StatusMask.Completed);
        PushLists();
    }

    public sealed class State
    {
        public List<Quest> Today { get; set; } = [];
        /// <summary>
        /// Cleared by Renew together with the list, so the gift can be had once for each set of
        /// quests.
        /// </summary>
        public bool IsBarClaimed { get; set; }
    }

    public sealed class Quest
    {
        public int Id { get; set; }
        public long Amount { get; set; }
        /// <summary>
        /// Several marks at once: a refreshed quest that is done and paid has Refresh, Completed
        /// and Claimed set.
        /// </summary>
        public StatusMask Status { get; set; }
    }
}
