/*
 * A task that passes straight from inProgress to ended in ChangeState, with empty bodies for Init
 * and Close.
 */
namespace Velmora.Game;

/// <summary>Purchases.</summary>
public sealed class IAPController : AppTaskBase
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
