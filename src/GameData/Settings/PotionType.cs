/*
 * Potion grades in ascending order, as Chest bounds them with a min and max.
 */
namespace Velmora.GameData;

public enum PotionType
{
    common = 0,
    rare = 1,
    epic = 2,
}
