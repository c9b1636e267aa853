namespace Velmora.GameData;

/// <summary>
/// The tutorials. A name is also that of its list of steps (tables/FUE) and, in capitals, of the bit below that it sets at its end;
/// its number is what the player's progress is kept by.
/// </summary>
public enum FUETypes
{
    Base = 0,
    Autospin = 1,
    Shields = 2,
    Helper = 3,
    DailyBonus = 4,
    CollectionCards = 5,
    CompleteLocation = 6,
    Fuelbar = 7,
    FriendsWithoutFB = 8,
    FriendsWithFB = 9,
    OnlyInviteFB = 10,
    ADSButton = 11,
    Raid = 12,
    Attack = 13,
    IslandReturn = 14,
    BetMultiplier = 15,
    ChangeTarget = 16,
}

/// <summary>What a player has been shown: the tutorials, and some things that are told once without one.</summary>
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

    /// <summary>The last step that is reported was.</summary>
    TUTORIAL_FINISH = 0x8000,

    /// <summary>The gift that ends the first road: the whole game is open.</summary>
    GIFT_OUT_OF_SPINS = 0x10000,
    BET_MULTIPLIER = 0x20000,

    /// <summary>The comic about the reward calendar.</summary>
    CALENDAR_COMIC_SHOWED = 0x40000,

    /// <summary>The running tournament has greeted the player who joined it; each one does.</summary>
    TOURNAMENT_PLAYNOW_POPUP = 0x80000,
    CHANGE_TARGET = 0x100000,

    /// <summary>The first tournament's leaderboard has opened by itself.</summary>
    AFTER_JOIN_EVENT = 0x200000,
}

public static class FUETypesExtensions
{
    private static readonly Dictionary<string, fue_complete_masks> ByName =
        Enum.GetValues<fue_complete_masks>().ToDictionary(bit => bit.ToString().Replace("_", "", StringComparison.Ordinal), StringComparer.OrdinalIgnoreCase);

    /// <summary>The bit that the tutorial sets at its end.</summary>
    public static fue_complete_masks Mask(this FUETypes type) => ByName[type.ToString()];
}
