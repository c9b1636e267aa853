/*
 * Both buttons do the same: they send the message on which AuthorizationProblemTask opens the
 * account overlay, then close the popup. Closing by button therefore leads to the overlay as well.
 */
namespace Velmora.Game;

/// <summary>Sends the player to the account overlay.</summary>
public sealed class AuthorizationProblemPopup : CorePopup
{
    private Button? closeButton;
    private Button? connectButton;

    public override void Init()
    {
        base.Init();
        Listen(closeButton, CloseByButton);
        Listen(connectButton, Connect);
    }

    public void CloseByButton()
    {
        Messages.Send(MsgName.AUTHORIZATION_PROBLEM_POPUP_ACTION);
        Close();
    }

    public void Connect() => CloseByButton();
}
