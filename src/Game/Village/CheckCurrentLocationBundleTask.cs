namespace Velmora.Game;

/// <summary>Brings the bundle of the current location.</summary>
public sealed class CheckCurrentLocationBundleTask : AppTaskBase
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
