namespace Velmora.Game;

/// <summary>Where the text stands that asks for a tap.</summary>
public enum ContinueFUETextPosition
{
    BOTTOM = 0,
    CENTER = 1,
    TOP = 2,
}
