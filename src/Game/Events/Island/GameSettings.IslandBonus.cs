namespace Velmora.Game;

/// <summary>The bonus for finishing a location in time.</summary>
public sealed partial class GameSettings
{
    /// <summary>The island of the bonus that runs now; null when none does.</summary>
    public GameIsland? GetIslandBonusEvent() => null;

    /// <summary>The island whose bonus can start now; null when there is none.</summary>
    public GameIsland? GetActivatedIslandBonusEvent() => null;
}
