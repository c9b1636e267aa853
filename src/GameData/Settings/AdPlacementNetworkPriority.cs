/*
 * For one placement, the first network and a chance per network; a missing list key leaves it
 * empty.
 */
namespace Velmora.GameData;

public record AdPlacementNetworkPriority
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public PlacementType placement { get; set; }
    public AdvertisingNetworkType first_network { get; set; }
    public List<AdPlacementNetworkChance> ad_placement_network_chance { get; set; } = [];
}
