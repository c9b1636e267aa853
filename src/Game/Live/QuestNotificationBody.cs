/*
 * Writes a quest's localised name into the notice; an unknown id, missing settings or an absent
 * text field leaves the shown text as it was.
 */
namespace Velmora.Game;

/// <summary>A daily quest is done.</summary>
public sealed class QuestNotificationBody : NotificationBody
{
    public Text? questName { get; set; }

    public void SetData(int questID)
    {
        if (questName is not null && GameManager.gameSettings?.daily_quests.Find(quest => quest.id == questID) is { } quest)
        {
            questName.Value = Stage.Texts.Get(quest.localization_key.Replace(" ", "", StringComparison.Ordinal), "DailyQuests");
        }
    }
}
