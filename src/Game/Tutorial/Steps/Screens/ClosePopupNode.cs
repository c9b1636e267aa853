/*
 * Gets the popup by its type, closes it and finishes without a further wait.
 */
namespace Velmora.Game;

public sealed class ClosePopupNode : ActionNode
{
    public PopupTypes PopupType { get; set; }

    protected override void Start() => GetPopup(PopupType, popup =>
    {
        popup.Close();
        Finish();
    });
}
