namespace Velmora.Game;

/// <summary>A daily quest is done.</summary>
public sealed class QuestNotificationBody : NotificationBody
{
    private const string Sheet = "DailyQuests";

    public Text? questName { get; set; }

    public void SetData(int questID)
    {
        if (questName is null || GameManager.gameSettings?.daily_quests.Find(quest => quest.id == questID) is not { } quest)
        {
            return;
        }

        // A quest without a text leaves the toast its own line.
        var key = quest.localization_key.Replace(" ", "", StringComparison.Ordinal);
        if (Stage.Texts.Has(key, Sheet, Stage.Texts.Language))
        {
            questName.Value = Stage.Texts.Format(key, Sheet, quest.param1);
        }
    }
}
