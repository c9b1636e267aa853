/*
 * Runs a ChooseIDTask and ends once that task has ended. Process is called from Init and again on
 * CHANGE_TASK_STATUS, so the phase advances by looking at the states of its tasks. A cheat message
 * ends it without waiting for the choice.
 */
namespace Velmora.Game;

/// <summary>Lets a player without a registered account choose how to sign in.</summary>
public sealed class ChooseAuthorizeMethodPhase : AppPhaseBase
{
    private ChooseIDTask _choice = null!;

    /// <summary>The debug panel chooses for the player.</summary>
    public void CheatConnectType(AuthorizeType type)
    {
        core.cheatAuthorizeType = type;
        state = State.ended;
    }

    public override void Process()
    {
        if (_choice.state == State.ended && state != State.ended)
        {
            state = State.ended;
        }
        else if (_choice.state == State.init)
        {
            if (core.CharacterAnimationTask is null)
            {
                // Stored on core before Run, so that a Process call made during Run would find it
                // and not add a second one.
                core.CharacterAnimationTask = AddTask(new CharacterAnimationTask());
                core.CharacterAnimationTask.Run();
            }

            _choice.RunFromInitState();
        }
    }

    public override void Close() => DelTask(_choice);

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, Process);
        Messages.Subscribe(MsgName.CHEAT_CONNECT_TYPE, this, CheatConnectType);
        _choice = AddTask(new ChooseIDTask());
        Process();
    }
}
