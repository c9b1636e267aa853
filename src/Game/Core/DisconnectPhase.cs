/*
 * Chooses one notice task by the sub-state in which the last game phase was left and shows it to
 * the player. Init registers a notice for each known reason and subscribes Process to task status
 * changes. Process starts the chosen notice while it is in its init state and ends the phase once
 * that notice has ended. With a sub-state that has no notice here, Process does nothing.
 */
namespace Velmora.Game;

/// <summary>Tells the player why the session ended, and ends when the notice is answered.</summary>
public sealed class DisconnectPhase : AppPhaseBase
{
    private Dictionary<SubState, NoticeTask> _notices = null!;

    public override void Process()
    {
        if (!_notices.TryGetValue(core.lastGamePhaseSubState, out var notice))
        {
            return;
        }

        if (notice.state == State.ended && state != State.ended)
        {
            state = State.ended;
        }
        else if (notice.state == State.init)
        {
            core.CharacterAnimationTask?.RunFromInitState();
            if (core.lastGamePhaseSubState == SubState.disconnect)
            {
                Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
            }

            notice.RunFromInitState();
        }
    }

    public override void Close()
    {
        // The character animation stays, because core holds it; GamePhase has it removed when the
        // next game opens.
        foreach (var notice in _notices.Values)
        {
            DelTask(notice);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, Process);
        _notices = [];
        _notices[SubState.disconnect] = AddTask(new DisconnectTask());
        _notices[SubState.otherClient] = AddTask(new KickTask());

        // One that is still there belongs to a session that failed before it opened, and plays on.
        core.CharacterAnimationTask ??= AddTask(new CharacterAnimationTask());
        _notices[SubState.hardUpdate] = AddTask(new HardUpdateTask());
        _notices[SubState.somethingWentWrong] = AddTask(new SomethingWentWrongTask());
        _notices[SubState.authorizationProblem] = AddTask(new AuthorizationProblemTask());
        _notices[SubState.authorizeFail] = AddTask(new AuthorizeFailTask());
        _notices[SubState.updateGameSettings] = AddTask(new UpdateGameSettingsTask());
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        // Called directly, so the notice starts without waiting for a task to change its status.
        Process();
    }
}
