namespace Velmora.Game;

/// <summary>Which reels stand in the machine.</summary>
public enum RailType
{
    None = 0,
    Regular = 1,

    /// <summary>With the tournament's symbol.</summary>
    Event = 2,
}
