namespace Velmora.Game;

/// <summary>The bit that each tutorial sets at its end, named after its kind.</summary>
[Flags]
public enum fue_complete_masks
{
    BASE = 0x1,
    AUTOSPIN = 0x2,
    SHIELDS = 0x4,
    HELPER = 0x8,
    DAILY_BONUS = 0x10,
    COLLECTION_CARDS = 0x20,
    COMPLETE_LOCATION = 0x40,
    FUELBAR = 0x80,
    FRIENDS_WITHOUT_FB = 0x100,
    ISLAND_RETURN = 0x200,
    FRIENDS_WITH_FB = 0x400,
    ONLY_INVITE_FB = 0x800,
    ADS_BUTTON = 0x1000,
    RAID = 0x2000,
    ATTACK = 0x4000,
    BET_MULTIPLIER = 0x20000,
    CHANGE_TARGET = 0x100000,
}
