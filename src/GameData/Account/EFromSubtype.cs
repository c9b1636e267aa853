/*
 * Numbers four subtypes explicitly, so reordering the names changes no value.
 */
namespace Velmora.GameData;

public enum EFromSubtype
{
    chest = 0,
    potion = 1,
    spins = 2,
    building = 3,
}
