namespace Velmora.Game;

public sealed class HighlightHUDElementNode : HighlightElementNode
{
    protected override void Start() => HighlightIn(Tutorial.hudManager.Object);
}
