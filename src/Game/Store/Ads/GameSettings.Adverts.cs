/*
 * Looks up advert rows in the settings tables and settles on a default when a table has no match,
 * so callers get a usable answer even from empty tables.
 */
namespace Velmora.Game;

/// <summary>Caps, waits and rewards of adverts. A combination without a row of its own takes the first.</summary>
public sealed partial class GameSettings
{
    /// <summary>
    /// Used when the chosen priority row lists no chance for the network: with a row for one
    /// network at 70, asking for another gives 50.
    /// </summary>
    private const int EvenChance = 50;

    public AdPlacement GetPlacement(PlacementType placement, AdvertisingNetworkType network, UserTrafficType traffic, UserPayerType payer) =>
        ad_placement.Find(row => row.placement == placement && row.network == network && row.traffic_type == traffic && row.user_type == payer)
        ?? ad_placement.FirstOrDefault()
        ?? new AdPlacement();

    public AdvertisingNetworkType GetPriorityNetworkForPlacement(PlacementType placement) =>
        GetNetworkPriority(placement)?.first_network ?? AdvertisingNetworkType.iron_source;

    /// <summary>From 0 to 100.</summary>
    public int GetPlacementNetworkChance(PlacementType placement, AdvertisingNetworkType network) =>
        GetNetworkPriority(placement)?.ad_placement_network_chance.Find(row => row.network == network)?.chance ?? EvenChance;

    /// <summary>
    /// Null only when the table is empty; the callers then answer iron_source and EvenChance.
    /// </summary>
    private AdPlacementNetworkPriority? GetNetworkPriority(PlacementType placement) =>
        ad_placement_network_priority.Find(row => row.placement == placement) ?? ad_placement_network_priority.FirstOrDefault();
}
