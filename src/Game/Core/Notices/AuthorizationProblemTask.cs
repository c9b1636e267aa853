namespace Velmora.Game;

/// <summary>The player's account needs attention: the notice leads to the account overlay.</summary>
public sealed class AuthorizationProblemTask : NoticeTask
{
    /// <summary>The game waits for the overlay's end: below it, a guest would log in.</summary>
    public void AuthorizationProblemPopupAction() => TembricId.OpenOverlay();

    public void OnTembricInOverlayClosed() => state = State.ended;

    protected override void Init()
    {
        Messages.Subscribe(MsgName.AUTHORIZATION_PROBLEM_POPUP_ACTION, this, AuthorizationProblemPopupAction);
        Messages.Subscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, OnTembricInOverlayClosed);
    }

    protected override void Show() => Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.AuthorizationProblemPopup);
}
