/*
 * Entering inProgress sets the state to ended within the same call, so whoever runs this task does
 * not have to wait for it.
 */
namespace Velmora.Game;

/// <summary>The character intro below the loading screen.</summary>
public sealed class CharacterAnimationTask : AppTaskBase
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
