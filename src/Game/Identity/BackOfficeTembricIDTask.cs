namespace Velmora.Game;

/// <summary>Starts the identity service.</summary>
public sealed class BackOfficeTembricIDTask : AppTaskBase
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
