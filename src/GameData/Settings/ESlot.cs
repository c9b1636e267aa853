namespace Velmora.GameData;

/// <summary>What a reel cell shows, and what a spin pays.</summary>
public enum ESlot
{
    coin = 0,
    coin_pack = 1,
    shield = 2,
    attack = 3,
    loot = 4,
    spin = 5,
    tournament = 6,
    shield_energy = 94,
    nothing = 95,
    any_other_and_not_coins = 99,
}
