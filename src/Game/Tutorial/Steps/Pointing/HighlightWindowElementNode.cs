/*
 * Highlights the tagged element of a window through HighlightIn, or ends that; withoutHighlight
 * drops the glow alone, so lift and mask still follow their own switches.
 */
namespace Velmora.Game;

public sealed class HighlightWindowElementNode : HighlightElementNode
{
    public WindowTypes WindowType { get; set; }

    /// <summary>Does not let it glow.</summary>
    public bool withoutHighlight { get; set; }

    protected override bool Glows => !withoutHighlight;

    protected override void Start() => HighlightIn(Windows.GetWindowByType(WindowType)?.Object);
}
