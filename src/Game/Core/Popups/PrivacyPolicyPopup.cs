namespace Velmora.Game;

/// <summary>Welcomes a newcomer and asks for his consent, once. Who has played elsewhere signs in from here.</summary>
public sealed class PrivacyPolicyPopup : CorePopup
{
    private Button? acceptButton;
    private Button? linkButton;
    private Button? signInButton;

    public override void Init()
    {
        base.Init();
        Listen(acceptButton, Accept);
        Listen(linkButton, OpenPrivacyPolicyURL);
        Listen(signInButton, SignIn);
    }

    public void Accept()
    {
        Messages.Send(MsgName.PRIVACY_POLICY_POPUP_ACTION);
        Close();
    }

    public void CloseByButton() => Accept();

    /// <summary>It closes when the sign-in opens.</summary>
    public void SignIn() => Messages.Send(MsgName.PRIVACY_POLICY_POPUP_SIGN_IN);

    public void OpenPrivacyPolicyURL() => Stage.Device.OpenLink(Stage.Texts.Get("PrivacyPolicy.URL"));
}
