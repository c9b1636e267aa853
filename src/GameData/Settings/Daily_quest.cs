/*
 * One daily quest with its type, two numeric parameters and reward, from daily_quests.
 */
namespace Velmora.GameData;

public record Daily_quest
{
    public int id { get; set; }
    public QuestType type { get; set; }
    public QuestSubType sub_type { get; set; }
    public string localization_key { get; set; } = "";
    public UReward ureward { get; set; } = new();
    public int param1 { get; set; }
    public int param2 { get; set; }

    /// <summary>
    /// Takes the place of the record's generated text; ureward prints through its own ToString
    /// under the label reward.
    /// </summary>
    public override string ToString() =>
        $"id: {id} || type: {type} || localization_key: {localization_key} || reward: {ureward} || param1: {param1} || param2: {param2}";
}
