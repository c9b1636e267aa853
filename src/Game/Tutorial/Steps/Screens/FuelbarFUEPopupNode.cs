/*
 * Shows the fuel bar's popup and finishes once it is closed or destroyed.
 */
namespace Velmora.Game;

public sealed class FuelbarFUEPopupNode : PopupTillClosedNode
{
    protected override void Start() => Show(GameUIEnum.FuelbarFUEPopup);
}
