namespace Velmora.Game;

/// <summary>Shows a popup when it starts, and ends when the popup's answer arrives.</summary>
public abstract class NoticeTask : AppTaskBase
{
    /// <summary>The message that answers the notice; nothing for one that is never answered.</summary>
    protected abstract (MsgName Message, string Handler)? Answer { get; }

    public override void Close()
    {
        if (Answer is var (message, handler))
        {
            Messages.Unsubscribe(message, this, handler);
        }
    }

    protected override void Init()
    {
        if (Answer is var (message, handler))
        {
            Messages.Subscribe(message, this, handler);
        }
    }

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
