/*
 * One daily bonus entry, the row type of both regular_daily_bonus and payed_daily_bonus.
 */
namespace Velmora.GameData;

public record DailyBonusData
{
    public int id { get; set; }
    public string asset_name { get; set; } = "";
    public UReward ureward { get; set; } = new();
}
