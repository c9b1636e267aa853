namespace Velmora.Game;

/// <summary>Shows a popup when it starts, and ends when the popup's answer arrives, if it has one.</summary>
public abstract class NoticeTask : AppTaskBase
{
    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            Show();
        }
    }

    protected abstract void Show();

    protected static void Show(ErrorState notice) =>
        Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = notice });
}
