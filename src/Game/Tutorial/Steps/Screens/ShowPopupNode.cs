/*
 * Finishes without waiting for the player to close the popup, unlike PopupTillClosedNode. One that
 * is already open is left as it is, its mark for automatic opening included.
 */
namespace Velmora.Game;

/// <summary>Opens a popup, or closes it.</summary>
public sealed class ShowPopupNode : ActionNode
{
    public PopupTypes PopupType { get; set; }

    public bool NeedShow { get; set; } = true;

    protected override void Start() => GetPopup(PopupType, popup =>
    {
        if (!NeedShow)
        {
            popup.Close();
        }
        else if (!popup.IsOpen)
        {
            popup.wasOpenedAutomatically = true;
            popup.Open();
        }

        Finish();
    });
}
