/*
 * One network with its chance, an entry of AdPlacementNetworkPriority.ad_placement_network_chance.
 */
namespace Velmora.GameData;

public record AdPlacementNetworkChance
{
    public AdvertisingNetworkType network { get; set; }
    public int chance { get; set; }
}
