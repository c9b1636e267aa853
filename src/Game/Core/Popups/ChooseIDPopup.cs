/*
 * Offers three choices and carries out none of them itself: each button only sends a message. The
 * account and device choices then close the popup, while the privacy link leaves it open, so that
 * the player can still choose.
 */
namespace Velmora.Game;

/// <summary>Lets the player sign in with an account, or go on with this device.</summary>
public sealed class ChooseIDPopup : CorePopup
{
    private Button? tembricButton;
    private Button? deviceButton;
    private Button? privacyButton;

    public override void Init()
    {
        base.Init();
        Listen(tembricButton, OnTembricClick);
        Listen(deviceButton, OnDeviceClick);
        Listen(privacyButton, OpenPrivacyPolicy);
    }

    public void OnTembricClick()
    {
        Messages.Send(MsgName.CHOOSE_ID_POPUP_TEMBRIC);
        Close();
    }

    public void OnDeviceClick()
    {
        Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.LogInPopup);
        Close();
    }

    public void OpenPrivacyPolicy() => Messages.Send(MsgName.CHOOSE_ID_POPUP_PP);
}
