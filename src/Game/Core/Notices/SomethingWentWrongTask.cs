/*
 * Shows the server failure notice when it starts and ends when the message from that notice's
 * button is delivered.
 */
namespace Velmora.Game;

/// <summary>The servers are at fault.</summary>
public sealed class SomethingWentWrongTask : NoticeTask
{
    public void SomethingWentWrongPopupAction() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.SOMETHING_WENT_WRONG_POPUP_ACTION, this, SomethingWentWrongPopupAction);

    protected override void Show() => Show(new SomethingWentWrongState());
}
