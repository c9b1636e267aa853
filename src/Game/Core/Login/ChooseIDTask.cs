/*
 * Opens the choice popup when the task goes into progress and then waits for messages. The guest
 * choice ends the task at once; the account choice only opens the overlay, and the outcome is
 * decided when that overlay closes.
 */
namespace Velmora.Game;

/// <summary>Ends once the player is a guest by choice or has a registered account.</summary>
public sealed class ChooseIDTask : AppTaskBase
{
    public void OnTembricClick() => TembricId.OpenOverlay();

    public void OnTembricInOverlayClosed()
    {
        // The pattern fails on a null account too, so both no account and an unregistered one
        // bring the popup back and the player can choose again.
        if (TembricId.CurrentAccount is { IsRegistered: true })
        {
            state = State.ended;
        }
        else
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ChooseIDPopup);
        }
    }

    public void OnGuesClick() => state = State.ended;

    public void OnPrivacyPolicyClick() => core.Stage.Device.OpenLink(core.Stage.Texts.Get("PrivacyPolicy.URL"));

    public override void Close() => Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ChooseIDPopup);

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHOOSE_ID_POPUP_TEMBRIC, this, OnTembricClick);
        Messages.Subscribe(MsgName.CHOOSE_ID_POPUP_GUEST, this, OnGuesClick);
        Messages.Subscribe(MsgName.CHOOSE_ID_POPUP_PP, this, OnPrivacyPolicyClick);
        Messages.Subscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, OnTembricInOverlayClosed);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ChooseIDPopup);
        }
    }
}
