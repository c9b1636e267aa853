namespace Velmora.Game;

/// <summary>What the server says to a strike. Shields and the helper Dravik stop it.</summary>
public enum StrikeOutcome
{
    Shield = 0,
    Dravik = 1,
    Hit = 2,
}
