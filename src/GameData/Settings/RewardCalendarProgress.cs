/*
 * Reward and asset name of one calendar day, from rewards_calendar_main_progress.
 */
namespace Velmora.GameData;

public record RewardCalendarProgress
{
    public int day { get; set; }
    public UReward ureward { get; set; } = new();
    public string asset_name { get; set; } = "";
}
