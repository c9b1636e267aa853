namespace Velmora.Game;

/// <summary>Opens a popup and waits until the player has closed it.</summary>
public abstract class PopupTillClosedNode : ActionNode
{
    protected void Show(GameUIEnum name) => GetPopup(name, popup =>
    {
        popup.wasOpenedAutomatically = true;
        if (!popup.IsOpen)
        {
            popup.Open();
        }

        AwaitPlayer(() => popup.IsDestroyed || !popup.IsOpen, Finish);
    });
}
