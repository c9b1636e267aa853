namespace Velmora.Game;

/// <summary>The daily quests that the server may hand out.</summary>
public sealed partial class GameSettings
{
    /// <summary>The id of the first quest of a kind; 0 when there is none.</summary>
    public byte GetDailyQuestByType(QuestType type) => (byte)(daily_quests.Find(quest => quest.type == type)?.id ?? 0);
}
