/*
 * Shows the sign-in failure notice when it starts and ends when the message from that notice's
 * button arrives.
 */
namespace Velmora.Game;

/// <summary>Signing in could not even begin.</summary>
public sealed class AuthorizeFailTask : NoticeTask
{
    public void AuthorizeFailPopupAction() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.AUTHORIZE_FAIL_POPUP_ACTION, this, AuthorizeFailPopupAction);

    protected override void Show() => Show(new AuthorizeFailState());
}
