namespace Velmora.Game;

/// <summary>The servers are at fault.</summary>
public sealed class SomethingWentWrongTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.SOMETHING_WENT_WRONG_POPUP_ACTION, nameof(SomethingWentWrongPopupAction));

    public void SomethingWentWrongPopupAction() => state = State.ended;

    protected override void Show() => Show(new SomethingWentWrongState());
}
