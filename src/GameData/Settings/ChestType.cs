/*
 * Kinds of Chest; a missing type key leaves common (0), not none (−1).
 */
namespace Velmora.GameData;

public enum ChestType
{
    none = -1,
    common = 0,
    rare = 1,
    epic = 2,
    legendary = 3,
    mythic = 4,
    support = 5,
}
