/*
 * Runs the daily quests: draws them, counts progress, and pays for each one and for the full set.
 * Advance is called from all over the player's rules and only records the change in
 * _changedQuests; PushQuests sends those changes later and empties the set. A quest's Status flags
 * carry it from Completed to Claimed, and ClaimQuestBar pays once all of the quests are claimed.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int QuestsADay = 5;

    /// <summary>
    /// Quests whose new state the client has not been sent yet.
    /// </summary>
    private readonly HashSet<PlayerData.QuestData> _changedQuests = [];

    private bool HasQuests => Settings.daily_quest_enabled && ShownLevel >= Settings.daily_quest_start_level_trigger;

    /// <summary>
    /// Tops the list up and does not empty it, so quests still in it stay and count towards the
    /// five. It ends with fewer when no suitable kind is left.
    /// </summary>
    private void DrawQuests()
    {
        _data.IsQuestBarClaimed = false;
        while (HasQuests && _data.Quests.Count < QuestsADay && DrawQuest() is { } quest)
        {
            _data.Quests.Add(quest);
        }

        PushAllQuests();
    }

    /// <summary>A quest of a kind the player does not have yet, and can do today.</summary>
    private PlayerData.QuestData? DrawQuest()
    {
        // During a refresh the quest to be replaced is still in the list, so its own kind is not
        // drawn again.
        var kinds = _data.Quests.Select(quest => QuestRow(quest)?.type).ToHashSet();
        var open = Settings.daily_quests.Where(row => !kinds.Contains(row.type) && CanBeDone(row)).ToArray();
        return open.Length == 0 ? null : new PlayerData.QuestData { Id = open[Roll(open.Length)].id };
    }

    /// <summary>
    /// Keeps out quests that would be stuck: the daily bonus already taken today, a potion without
    /// a helper or food, or more upgrade steps than the last location has left. Kinds not named
    /// here always pass.
    /// </summary>
    private bool CanBeDone(Daily_quest row) => row.type switch
    {
        QuestType.daily_quest_type_play_daily_bonus => ShownLevel >= Settings.level_daily_bonus && _data.DailyBonusDay < _game.Today,
        QuestType.daily_quest_type_use_any_helpers_potion => _data.Helper > 0 && _data.Foods.Exists(count => count > 0),
        QuestType.daily_quest_type_upgrade or QuestType.daily_quest_type_add_stars =>
            !IsLastLocation || _data.Worlds.Exists(world => world.Index == 0) || StepsLeft >= row.param1,
        _ => true,
    };

    private Daily_quest? QuestRow(PlayerData.QuestData quest) => Settings.daily_quests.Find(row => row.id == quest.Id);

    private void PushAllQuests()
    {
        // The full list below carries every change, so separate updates would only repeat it.
        _changedQuests.Clear();
        Call("clearDailyQuest");
        foreach (var quest in _data.Quests)
        {
            Call("addDailyQuest", ToRecord(quest));
        }

        Call("initializeDailyQuest");
    }

    /// <summary>Counts what the player did. The client learns of it after the answer that it belongs to.</summary>
    private void Advance(QuestType type, long amount = 1)
    {
        foreach (var quest in _data.Quests)
        {
            // A completed quest is left alone, so further play neither changes it nor sends it
            // again.
            if (QuestRow(quest) is { } row && row.type == type && !quest.Status.HasFlag(StatusMask.Completed))
            {
                // Capped at the goal: with a goal of 3, an amount of 2 and 2 more, it stops at 3
                // and the quest is completed.
                quest.Amount = Math.Min(quest.Amount + amount, row.param1);
                if (quest.Amount >= row.param1)
                {
                    quest.Status |= StatusMask.Completed;
                }

                _changedQuests.Add(quest);
            }
        }
    }

    private void PushQuests()
    {
        if (_changedQuests.Count == 0)
        {
            return;
        }

        // By place: one that changed may have been replaced since.
        for (var i = 0; i < _data.Quests.Count; i++)
        {
            if (_changedQuests.Contains(_data.Quests[i]))
            {
                Call("updateDailyQuest", i, ToRecord(_data.Quests[i]));
            }
        }

        _changedQuests.Clear();
    }

    /// <summary>
    /// Each operation is checked against the quest's present state, and one that does not fit is
    /// ignored without an answer.
    /// </summary>
    private void UseQuest(int id, StatusMask operation)
    {
        var index = _data.Quests.FindIndex(quest => quest.Id == id);
        if (index < 0)
        {
            return;
        }

        var quest = _data.Quests[index];
        switch (operation)
        {
            // Only a quest neither completed nor already a replacement can be exchanged. The new
            // one carries Refresh from the start, so it cannot be exchanged in turn. If nothing
            // can be drawn, the old quest stays.
            case StatusMask.Refresh when (quest.Status & (StatusMask.Refresh | StatusMask.Completed)) == 0 && DrawQuest() is { } other:
                other.Status = StatusMask.Refresh;
                _data.Quests[index] = other;
                _changedQuests.Add(other);
                break;
            // True only with Completed set and Claimed not set, so the reward is paid once.
            case StatusMask.Claimed when (quest.Status & (StatusMask.Claimed | StatusMask.Completed)) == StatusMask.Completed:
                quest.Status |= StatusMask.Claimed;
                _changedQuests.Add(quest);

                // The row shows its tick before the reward flies.
                PushQuests();
                Give(SettingRewardType.quest_item_reward, QuestRow(quest)!.ureward);
                break;

            // Two things only the client can know of.
            case StatusMask.Completed when QuestRow(quest)?.type is QuestType.daily_quest_type_friend_invite or QuestType.daily_quest_type_statue_ask:
                // The client's word counts as one step, not as completion: a goal of 3 needs three
                // such calls.
                Advance(QuestRow(quest)!.type);
                break;

            // Silent, or the client would acknowledge the answer for ever.
            case StatusMask.AnGetSend or StatusMask.AnCompleteSend:
                quest.Status |= operation;
                break;
        }
    }

    private void ClaimQuestBar()
    {
        // The count is checked because TrueForAll is true for an empty list, which would pay for
        // no quests at all.
        if (!_data.IsQuestBarClaimed && _data.Quests.Count > 0 && _data.Quests.TrueForAll(quest => quest.Status.HasFlag(StatusMask.Claimed)))
        {
            // Stays set until DrawQuests clears it, so the bar pays once per draw.
            _data.IsQuestBarClaimed = true;
            Give(SettingRewardType.daily_quest_reward, Settings.reward_daily_quest.ureward);
        }
    }

    private static Dictionary<string, object> ToRecord(PlayerData.QuestData quest) => new()
    {
        ["quest_id"] = quest.Id,
        ["amount"] = quest.Amount,
        ["status"] = (int)quest.Status,
    };
}
