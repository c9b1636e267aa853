namespace Velmora.Game;

/// <summary>Leads on from a new piece of a puzzle, as its button does.</summary>
public sealed class ClosePuzzleWindowNode : ActionNode
{
    protected override void Start()
    {
        Windows.collectionsWindow?.ClickOnNextButton();
        Finish();
    }
}
