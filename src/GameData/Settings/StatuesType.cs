/*
 * Ranks statues upwards; giftable cards and chest ranges compare and add on these numbers.
 */
namespace Velmora.GameData;

public enum StatuesType
{
    common = 0,
    rare = 1,
    epic = 2,
    legendary = 3,
    mythic = 4,
}
