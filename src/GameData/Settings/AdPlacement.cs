/*
 * One advert placement: its spot, its network, the traffic and payer types it names, its reward,
 * its cooldown and its daily count.
 */
namespace Velmora.GameData;

public record AdPlacement
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public PlacementType placement { get; set; }
    public AdvertisingNetworkType network { get; set; }
    public UserTrafficType traffic_type { get; set; }
    public UserPayerType user_type { get; set; }
    public UReward ureward { get; set; } = new();
    public int cooldown { get; set; }
    public int ads_per_day { get; set; }
}
