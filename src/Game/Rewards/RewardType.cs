namespace Velmora.Game;

/// <summary>The goods that a box promises.</summary>
public enum RewardType
{
    Coins = 0,
    Spins = 1,
    Potions = 2,
    Statues = 3,
}
