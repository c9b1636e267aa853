namespace Velmora.Game;

/// <summary>The player's account needs attention: the notice leads to the account overlay.</summary>
public sealed class AuthorizationProblemTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer =>
        (MsgName.AUTHORIZATION_PROBLEM_POPUP_ACTION, nameof(AuthorizationProblemPopupAction));

    public void AuthorizationProblemPopupAction()
    {
        TembricId.OpenOverlay();
        state = State.ended;
    }

    public void OnTembricInOverlayClosed()
    {
        if (TembricId.CurrentAccount is { IsRegistered: true } account && core.localStorage is { } storage)
        {
            core.isSwichAuthorizeType = storage.IsSwitchTo(account);
        }

        state = State.ended;
    }

    public override void Close()
    {
        base.Close();
        Messages.Unsubscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, nameof(OnTembricInOverlayClosed));
    }

    protected override void Init()
    {
        base.Init();
        Messages.Subscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, nameof(OnTembricInOverlayClosed));
    }

    protected override void Show() => Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.AuthorizationProblemPopup);
}
