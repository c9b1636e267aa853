namespace Velmora.Game;

/// <summary>Where a finger moves.</summary>
public enum DraggedDirection
{
    NON = 0,
    Up = 1,
    Down = 2,

    /// <summary>The previous page comes in.</summary>
    Right = 3,

    /// <summary>The next page comes in.</summary>
    Left = 4,
}
