namespace Velmora.Game;

/// <summary>Notifications of the device.</summary>
public sealed class PushNotificationTask : AppTaskBase
{
    public override void Close()
    {
    }

    protected override void Init()
    {
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            state = State.ended;
        }
    }
}
