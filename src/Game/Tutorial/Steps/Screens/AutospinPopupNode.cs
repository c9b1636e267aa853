/*
 * Shows the autospin popup and finishes once it is closed or destroyed.
 */
namespace Velmora.Game;

public sealed class AutospinPopupNode : PopupTillClosedNode
{
    protected override void Start() => Show(GameUIEnum.AutospinTutorialPopup);
}
