namespace Velmora.Game;

public sealed class HighlightWindowElementNode : HighlightElementNode
{
    public WindowTypes WindowType { get; set; }

    protected override void Start() => HighlightIn(Windows.GetWindowByType(WindowType)?.Object);
}
