namespace Velmora.Game;

/// <summary>Shows the location's piece of the puzzle through the dark ground.</summary>
public sealed class AddPuzzleToLocationNode : ActionNode
{
    protected override void Start() => GetPuzzle(puzzle =>
    {
        Elements.Light(puzzle.Object);
        Finish();
    });
}
