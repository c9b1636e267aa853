namespace Velmora.Game;

/// <summary>Waits until the player taps the location's piece of the puzzle.</summary>
public sealed class LocationPuzzleInteractNode : ActionNode
{
    protected override void Start() => GetPuzzle(puzzle =>
    {
        Elements.Light(puzzle.Object);
        puzzle.EnableFUE(Finish);
    });

    protected override void Release() => Elements.HideSpotlight();
}
