namespace Velmora.Game;

/// <summary>Signing in could not even begin.</summary>
public sealed class AuthorizeFailTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.AUTHORIZE_FAIL_POPUP_ACTION, nameof(AuthorizeFailPopupAction));

    public void AuthorizeFailPopupAction() => state = State.ended;

    protected override void Show() => Show(new AuthorizeFailState());
}
