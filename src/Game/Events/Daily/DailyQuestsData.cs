namespace Velmora.Game;

/// <summary>Looks of the daily quests.</summary>
public sealed class DailyQuestsData;
