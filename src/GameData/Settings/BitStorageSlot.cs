/*
 * Slots that GameIsland.complete_slot picks from, carried in the settings as numbers.
 */
namespace Velmora.GameData;

public enum BitStorageSlot
{
    complete_slot_type_so = 0,
    complete_slot_type_island = 1,
    complete_slot_type_coupon = 2,
    complete_slot_type_xbet = 3,
    complete_slot_world = 4,
}
