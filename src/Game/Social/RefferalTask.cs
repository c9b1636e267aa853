/*
 * Passes straight through: once its state becomes inProgress it sets it to ended, and opening and
 * closing do no work.
 */
namespace Velmora.Game;

/// <summary>Rewards who invited the player.</summary>
public sealed class RefferalTask : AppTaskBase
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
