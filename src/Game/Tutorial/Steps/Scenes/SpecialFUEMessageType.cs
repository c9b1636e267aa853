namespace Velmora.Game;

/// <summary>What a line has in the place of its {0}.</summary>
public enum SpecialFUEMessageType
{
    Nothing = 0,
    RaidCoins = 1,
    AttackPlayerName = 2,

    /// <summary>Nothing any more.</summary>
    HelperBar = 3,
}
