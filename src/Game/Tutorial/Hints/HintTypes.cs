namespace Velmora.Game;

/// <summary>What a new player is reminded of during play.</summary>
public enum HintTypes
{
    NONE = 0,

    /// <summary>Nothing can be built, but there are spins to win coins with.</summary>
    LOW_ON_COINS_A = 1,

    /// <summary>Neither coins nor spins. It lasts until the player is back at the machine.</summary>
    LOW_ON_COINS_B = 2,

    LOW_ON_SPINS = 3,

    /// <summary>At the machine, with few spins and coins to build with.</summary>
    ENOUGH_COINS = 4,

    /// <summary>In the village: this building can be afforded.</summary>
    BUILDING_UPGRADE = 5,

    /// <summary>Never current: it has a flag of its own and stands beside all others.</summary>
    CAN_UPGRADE_ALL_BUILDINGS = 6,
}
