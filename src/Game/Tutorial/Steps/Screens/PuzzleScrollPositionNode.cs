namespace Velmora.Game;

/// <summary>Shows the collections from their beginning.</summary>
public sealed class PuzzleScrollPositionNode : ActionNode
{
    protected override void Start()
    {
        Windows.collectionsWindow?.ScrollToTop();
        Finish();
    }
}
