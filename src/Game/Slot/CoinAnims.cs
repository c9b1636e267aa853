namespace Velmora.Game;

/// <summary>How many coins burst out of the machine.</summary>
public enum CoinAnims
{
    Low = 0,
    Medium = 1,
    Big = 2,
}
