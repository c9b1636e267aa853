/*
 * Ends at once if the preference under ShownKey is set, and otherwise opens the consent popup.
 * Accepting it ends the task, and so does closing the sign-in overlay with a registered account.
 * Closing the overlay without one brings the popup back, so the player still has to choose.
 */
namespace Velmora.Game;

/// <summary>Asks for the player's consent, once for all runs.</summary>
public sealed class PrivacyPolicyTask : AppTaskBase
{
    public const string ShownKey = "IsPrivacyPolicyPopupShowed";

    private Routine? _signIn;

    public void PrivacyPolicyShowed()
    {
        // A sign-in may still be waiting for the identity service; without this its overlay would
        // open after the consent was given.
        _signIn?.Stop();
        core.Stage.Device.Preferences.Set(ShownKey, 1);
        state = State.ended;
    }

    /// <summary>A quick finger finds the identity service still starting, and waits for it.</summary>
    public void SignIn() => _signIn ??= core.StartRoutine(OpenOverlay());

    public void OnTembricInOverlayClosed()
    {
        if (TembricId.CurrentAccount is { IsRegistered: true })
        {
            PrivacyPolicyShowed();
        }
        else
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.PrivacyPolicyPopup);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.PRIVACY_POLICY_POPUP_ACTION, this, PrivacyPolicyShowed);
        Messages.Subscribe(MsgName.PRIVACY_POLICY_POPUP_SIGN_IN, this, SignIn);
        Messages.Subscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, OnTembricInOverlayClosed);
    }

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

    private IEnumerator<Wait> OpenOverlay()
    {
        yield return Wait.Until(() => TembricId.IsInitialized);
        // While this is set, SignIn ignores further clicks. It is cleared before the overlay
        // opens, so that a popup that comes back can start a new sign-in.
        _signIn = null;
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.PrivacyPolicyPopup);
        TembricId.OpenOverlay();
    }
}
