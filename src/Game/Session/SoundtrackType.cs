/*
 * Names the kinds of music by which SoundtracksDataSO finds a clip.
 */
namespace Velmora.Game;

public enum SoundtrackType
{
    Slot = 0,
    LocationBase_1 = 1,
    LocationBase_2 = 2,
    Location_Special = 3,
    Raid = 4,
    Attack = 5,
}
