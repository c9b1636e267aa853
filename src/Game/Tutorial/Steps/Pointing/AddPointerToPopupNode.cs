/*
 * Gets the popup through GetOpenPopup first, then has PointIn seek the tagged element inside it.
 */
namespace Velmora.Game;

public sealed class AddPointerToPopupNode : AddPointerNode
{
    public PopupTypes PopupType { get; set; }

    protected override void Start() => GetOpenPopup(PopupType, popup => PointIn(popup.Object));
}
