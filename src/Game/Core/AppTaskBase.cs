namespace Velmora.Game;

/// <summary>A unit of work that lives for the run or for one phase. Entering <see cref="State.inProgress"/> starts its work.</summary>
public abstract class AppTaskBase : StateBase
{
    protected AppTaskBase() => Init();

    public static Core core => Core.Instance;

    /// <summary>What went wrong last.</summary>
    public string error { get; set; } = "";

    /// <summary>When the work was last started, in milliseconds; only kept while tasks are timed.</summary>
    public long executeTime { get; private set; }

    /// <summary>Runs inside the constructor: fields set by a subclass' own constructor are not there yet.</summary>
    protected virtual void Init()
    {
    }

    protected override void ChangeState(State value)
    {
        Store(value);
        Messages.Send(MsgName.CHANGE_TASK_STATUS);
        if (core.environmentSettings.IsAdvancedAnalytics)
        {
            Time(value);
        }
    }

    /// <summary>The current phase when it is of this type.</summary>
    protected static T? CurrentPhase<T>()
        where T : AppPhaseBase => core.CurrentPhase as T;

    private void Time(State value)
    {
        var now = DateTimeUtils.GetCurrentTimeInMs();

        // Some tasks end without having had anything to do.
        var actionTime = executeTime > 0 && value is State.fail or State.ended ? now - executeTime : 0;
        if (value is State.inProgress or State.init)
        {
            executeTime = value == State.inProgress ? now : 0;
        }

        var phase = core.CurrentPhase?.GetType().Name ?? nameof(OpenAppPhase);
        core.AnalyticsController?.AnalyticsGameStart(GetType().Name, phase, value, actionTime, GameManager.account is { } account ? (long)account.dbid : -1);
        if (core.environmentSettings.debugMask.HasFlag(DebugMask.PhasesTasksLog))
        {
            Log.Info($"taskName: {GetType().Name} || phazeName: {phase} || state: {(int)value} || actionTime: {actionTime}");
        }
    }
}
