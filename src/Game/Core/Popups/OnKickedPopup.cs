/*
 * Has one button, which sends the kick message for others to act on and closes the popup.
 */
namespace Velmora.Game;

/// <summary>"Playing on another device".</summary>
public sealed class OnKickedPopup : CorePopup
{
    private Button? reconnectButton;

    public override void Init()
    {
        base.Init();
        Listen(reconnectButton, TryToReconect);
    }

    public void TryToReconect()
    {
        Messages.Send(MsgName.KICK_POPUP_ACTION);
        Close();
    }
}
