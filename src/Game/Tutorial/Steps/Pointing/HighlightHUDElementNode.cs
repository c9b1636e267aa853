/*
 * Highlights the tagged HUD element through HighlightIn, or ends that; NeedHighlightArea governs
 * the glow alone, not the lift or the mask.
 */
namespace Velmora.Game;

public sealed class HighlightHUDElementNode : HighlightElementNode
{
    /// <summary>Lets it glow.</summary>
    public bool NeedHighlightArea { get; set; } = true;

    protected override bool Glows => NeedHighlightArea;

    protected override void Start() => HighlightIn(Tutorial.hudManager.Object);
}
