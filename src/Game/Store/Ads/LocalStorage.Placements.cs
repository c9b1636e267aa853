/*
 * Finds and resets the advert records inside the open player's data. All access goes through
 * Placements, which throws InvalidOperationException when no player is loaded.
 */
namespace Velmora.Game;

/// <summary>How often and when adverts were shown, by placement. The player's file must be open.</summary>
public sealed partial class LocalStorage
{
    public PlacementData GetPlacement(PlacementType placementType, AdvertisingNetworkType networkType, UserTrafficType trafficType, UserPayerType payerType)
    {
        var placements = Placements;
        var found = placements.Find(p =>
            p.placementType == placementType && p.networkType == networkType && p.trafficType == trafficType && p.userType == payerType);
        // A missing record is created and stored at once, so the caller gets the stored object and
        // its changes land in the player's data. The id is the count before adding: 0 for the
        // first record, 1 for the second.
        if (found is null)
        {
            found = new PlacementData
            {
                id = placements.Count,
                placementType = placementType,
                networkType = networkType,
                trafficType = trafficType,
                userType = payerType,
            };
            placements.Add(found);
        }

        return found;
    }

    public void ResetPlacementsImpressionsNumber() => Placements.ForEach(p => p.impressionsNumber = 0);

    public void ResetPlacementsNextShowTime() => Placements.ForEach(p => p.nextShowTime = 0);

    private List<PlacementData> Placements => (user ?? throw new InvalidOperationException("No player's file is open.")).placements;
}
