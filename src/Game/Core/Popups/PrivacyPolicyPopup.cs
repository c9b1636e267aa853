namespace Velmora.Game;

/// <summary>Asks once for the player's consent.</summary>
public sealed class PrivacyPolicyPopup : CorePopup
{
    private Button? acceptButton;
    private Button? linkButton;

    public override void Init()
    {
        base.Init();
        Listen(acceptButton, Accept);
        Listen(linkButton, OpenPrivacyPolicyURL);
    }

    public void Accept()
    {
        Messages.Send(MsgName.PRIVACY_POLICY_POPUP_ACTION);
        Close();
    }

    public void CloseByButton() => Accept();

    public void OpenPrivacyPolicyURL() => Stage.Device.OpenLink(Stage.Texts.Get("PrivacyPolicy.URL"));
}
