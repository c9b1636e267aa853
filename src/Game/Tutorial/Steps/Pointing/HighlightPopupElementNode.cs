/*
 * Gets the popup by its type, then has HighlightIn treat the tagged element inside it.
 */
namespace Velmora.Game;

public sealed class HighlightPopupElementNode : HighlightElementNode
{
    public PopupTypes PopupType { get; set; }

    protected override void Start() => GetPopup(PopupType, popup => HighlightIn(popup.Object));
}
