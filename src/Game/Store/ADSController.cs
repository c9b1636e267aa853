namespace Velmora.Game;

/// <summary>Rewarded videos.</summary>
public sealed class ADSController : AppTaskBase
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
