/*
 * Writes the text of the account's quest with the given ID into the label, which keeps its old
 * text when the label's account, quest or wording is missing.
 */
namespace Velmora.Game;

/// <summary>A daily quest is done.</summary>
public sealed class QuestNotificationBody : NotificationBody
{
    public Text? questName { get; set; }

    public void SetData(int questID)
    {
        if (questName is not null
            && GameManager.account?.daily_quests.Find(known => known.quest_id == questID) is { quest: { } quest }
            && QuestTexts.Get(quest) is { } text)
        {
            questName.Value = text;
        }
    }
}
