/*
 * Spots for adverts; AdPlacement and AdPlacementNetworkPriority both refer to them by number, so
 * the values must stay fixed.
 */
namespace Velmora.GameData;

public enum PlacementType
{
    location_placement = 0,
    out_of_spins_on_slot_placement = 1,
    travel_back_placement = 2,
    exit_from_the_shop_placement = 3,
    helper_placement = 4,
    out_of_coins_placement = 5,
    daily_quest_placement = 6,
}
