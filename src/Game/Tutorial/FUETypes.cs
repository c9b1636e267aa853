namespace Velmora.Game;

/// <summary>The tutorials; a name is also that of its asset.</summary>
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
