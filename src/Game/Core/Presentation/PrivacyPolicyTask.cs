namespace Velmora.Game;

/// <summary>Asks for the player's consent, once for all runs.</summary>
public sealed class PrivacyPolicyTask : AppTaskBase
{
    public const string ShownKey = "IsPrivacyPolicyPopupShowed";

    public void PrivacyPolicyShowed()
    {
        core.Stage.Device.Preferences.Set(ShownKey, 1);
        state = State.ended;
    }

    protected override void Init() => Messages.Subscribe(MsgName.PRIVACY_POLICY_POPUP_ACTION, this, PrivacyPolicyShowed);

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value != State.inProgress)
        {
            return;
        }

        if (core.Stage.Device.Preferences.GetInt(ShownKey) != 0)
        {
            PrivacyPolicyShowed();
        }
        else
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.PrivacyPolicyPopup);
        }
    }
}
