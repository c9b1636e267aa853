using System.Numerics;

namespace Velmora.Game;

/// <summary>Puts the pointer on the location's piece of the puzzle.</summary>
public sealed class AddPointerToLocationPuzzleNode : ActionNode
{
    protected override void Start() => GetPuzzle(puzzle =>
    {
        Elements.Point(puzzle.Object, Vector2.Zero, PointerPositions.Left);
        Finish();
    });
}
