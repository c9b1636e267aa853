/*
 * Leads either to the account sign-in or on as a guest. The sign-in message is the one that
 * ChooseIDPopup sends too, so a change to its handling touches both popups.
 */
namespace Velmora.Game;

/// <summary>Warns a guest that progress is safer with an account.</summary>
public sealed class LogInPopup : CorePopup
{
    private Button? connectButton;
    private Button? guestButton;

    public override void Init()
    {
        base.Init();
        Listen(connectButton, OnConnectFBClick);
        Listen(guestButton, OnGuestClick);
    }

    public void OnConnectFBClick()
    {
        Close();
        Messages.Send(MsgName.CHOOSE_ID_POPUP_TEMBRIC);
    }

    public void OnGuestClick()
    {
        Messages.Send(MsgName.CHOOSE_ID_POPUP_GUEST);
        Close();
    }
}
