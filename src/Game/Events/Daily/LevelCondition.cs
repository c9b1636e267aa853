using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The player's level against that at which daily quests begin.</summary>
public sealed class LevelCondition : Condition
{
    [JsonConverter(typeof(JsonStringEnumConverter))]
    public ComparerType comparerType { get; set; }

    public override bool IsReady() =>
        GameManager.account is { } account && comparerType.Holds(account.level + 1, GameManager.gameSettings!.daily_quest_start_level_trigger);
}
