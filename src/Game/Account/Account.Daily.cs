/*
 * Holds the player's daily bonus, rewards calendar and daily quests, and sends the requests that
 * go with them. The set_ methods ignore their argument and copy the current property into a typed
 * field. Quests arrive as records: addDailyQuest fills the list, initializeDailyQuest announces
 * it, and updateDailyQuest swaps in news of a single quest. Requests leave the quest list as it
 * is, so a status changes here only when a new record comes in.
 */
namespace Velmora.Game;

/// <summary>Daily bonus, reward calendar and daily quests.</summary>
public sealed partial class Account
{
    /// <summary>Server day of the last free daily bonus.</summary>
    public uint last_day_daily_bonus { get; private set; }

    /// <summary>Server day on which this session began.</summary>
    public ulong FirstDay { get; set; }

    public byte rewards_calendar_progress { get; private set; }

    public byte rewards_calendar_weeks_progress { get; private set; }

    /// <summary>Server day of the calendar's last claim.</summary>
    public ulong rewards_calendar_last_day { get; private set; }

    public List<Quest> daily_quests { get; } = [];

    public byte last_claimed_quest_id { get; private set; }

    public void set_last_day_daily_bonus(object? old) => last_day_daily_bonus = Property<uint>("last_day_daily_bonus");

    public void set_rewards_calendar_progress(object? old) => rewards_calendar_progress = Property<byte>("rewards_calendar_progress");

    public void set_rewards_calendar_weeks_progress(object? old) =>
        rewards_calendar_weeks_progress = Property<byte>("rewards_calendar_weeks_progress");

    public void set_rewards_calendar_last_day(object? old) => rewards_calendar_last_day = Property<ulong>("rewards_calendar_last_day");

    /// <summary>0 takes the free bonus, 1 a paid one.</summary>
    public void reqUseDailyBonus(int type) => baseCall("reqUseDailyBonus", type);

    public void reqIncRewardsCalendarProgress() => baseCall("reqIncRewardsCalendarProgress");

    /// <summary>
    /// Sends the status as one byte. The local quest keeps its old status until updateDailyQuest
    /// brings the new one.
    /// </summary>
    public void reqUseDailyQuest(byte id, StatusMask status)
    {
        // Compares the whole value, not a bit, so the acknowledgement bits sent by Acknowledge do
        // not overwrite the last claimed id.
        if (status == StatusMask.Claimed)
        {
            last_claimed_quest_id = id;
        }

        baseCall("reqUseDailyQuest", id, (byte)status);
    }

    /// <summary>For quests of which only the client knows that they are done.</summary>
    public void CompleteDailyQuest(QuestType type)
    {
        // An id of 0 fails the pattern, and then nothing is sent. The settings must be loaded
        // before this is called.
        if (GameManager.gameSettings!.GetDailyQuestByType(type) is > 0 and var quest)
        {
            reqUseDailyQuest(quest, StatusMask.Completed);
        }
    }

    public void reqUseDailyQuestMainProgress() => baseCall("reqUseDailyQuestMainProgress");

    public void onPayedDailyBonus() => Net.Event.fireOut(Events.SERVER_ACCOUNT_PAYED_DAILY_BONUS);

    public void onReqUseDailyBonus(byte index) => Net.Event.fireOut(Events.SERVER_ACCOUNT_ONREQUSEDAILYBONUS, (int)index);

    public void clearDailyQuest() => daily_quests.Clear();

    public void addDailyQuest(IDictionary<string, object?> record)
    {
        // A quest without a row in the settings is left out, so places in the list can differ from
        // those the server counts.
        if (ReadQuest(record) is { quest: not null } known)
        {
            daily_quests.Add(known);
        }
    }

    public void initializeDailyQuest()
    {
        Net.Event.fireOut(Events.SERVER_ACCOUNT_INITIALIZE_DAILYQUESTS);
        // The query runs over daily_quests itself while the loop sends, so nothing called from the
        // loop may add, remove or replace a quest.
        foreach (var quest in daily_quests.Where(quest => !quest.Has(StatusMask.AnGetSend)))
        {
            Acknowledge(quest, DQAction.Get, StatusMask.AnGetSend);
        }
    }

    public void updateDailyQuest(byte index, IDictionary<string, object?> record)
    {
        var quest = ReadQuest(record);
        if (quest.quest is not null)
        {
            Replace(quest, index);
            // A quest that is done but not yet claimed notifies the player on each such update,
            // while the acknowledgement goes out only as long as its bit is missing. With
            // Completed and AnCompleteSend both set, the notification is sent and the request is
            // not.
            if (quest.Has(StatusMask.Completed) && !quest.Has(StatusMask.Claimed))
            {
                Messages.Send(MsgName.SPAWN_QUEST_NOTIFICATION, quest.quest_id);
                if (!quest.Has(StatusMask.AnCompleteSend))
                {
                    Acknowledge(quest, DQAction.Complete, StatusMask.AnCompleteSend);
                }
            }

            // A refreshed quest counts as newly received, so it gets the same acknowledgement that
            // initializeDailyQuest gives.
            if (quest.Has(StatusMask.Refresh) && !quest.Has(StatusMask.AnGetSend))
            {
                Acknowledge(quest, DQAction.Get, StatusMask.AnGetSend);
            }
        }

        // Fired even when the settings have no row for the quest. Listeners must expect a null
        // row, and a list that was not changed.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATE_DAILYQUEST, quest);
    }

    /// <summary>The first quest still to be done; 0 when there is none.</summary>
    public byte GetUncompletedQuest() => daily_quests.Find(quest => !quest.Has(StatusMask.Completed))?.quest_id ?? 0;

    /// <summary>Quests whose reward was taken.</summary>
    public int GetCompletedQuestCount() => daily_quests.Count(quest => quest.Has(StatusMask.Claimed));

    public int GetDailyQuestCount() => daily_quests.Count;

    /// <summary>
    /// Joins the server's record with the settings row of the same id. The row is null when the
    /// settings are not loaded or have no such id, and callers test it before they store the quest.
    /// </summary>
    private static Quest ReadQuest(IDictionary<string, object?> record)
    {
        var id = record.Get<byte>("quest_id");
        return new Quest(
            id,
            record.Get<long>("amount"),
            (StatusMask)record.Get<byte>("status"),
            GameManager.gameSettings?.daily_quests.Find(row => row.id == id));
    }

    /// <summary>A quest's news take its own place; a new quest takes the place the server names.</summary>
    private void Replace(Quest quest, int index)
    {
        // The id goes before the index. With ids 4, 7, 9 in the list, news of 7 lands at place 1
        // whatever the index says; an unknown id 12 with index 2 overwrites 9, and with index 3 it
        // is dropped, because this never lengthens the list.
        var own = daily_quests.FindIndex(known => known.quest_id == quest.quest_id);
        var place = own >= 0 ? own : index;
        if (place < daily_quests.Count)
        {
            daily_quests[place] = quest;
        }
    }

    /// <summary>
    /// Reports the action to analytics, then asks the server to set the bit. Once a record comes
    /// back with that bit, the callers skip the quest, which keeps the report from being repeated.
    /// </summary>
    private void Acknowledge(Quest quest, DQAction action, StatusMask bit)
    {
        analyticsDailyTask(quest, action);
        reqUseDailyQuest(quest.quest_id, bit);
    }

    /// <summary>A daily quest and its row of the settings.</summary>
    public sealed record Quest(byte quest_id, long amount, StatusMask status, Daily_quest? quest)
    {
        /// <summary>
        /// True when at least one bit of the mask is set, so a combined mask does not ask for all
        /// of its bits.
        /// </summary>
        public bool Has(StatusMask bit) => (status & bit) != 0;

        public override string ToString() => $"quest_id: {quest_id} || amount: {amount} || status: {(int)status} || quest: {quest}";
    }
}
