namespace Velmora.Game;

/// <summary>Where the pointer's hand comes from.</summary>
public enum PointerPositions
{
    Right = 0,
    Left = 1,
    Horizontal = 2,
    Top = 3,
}
