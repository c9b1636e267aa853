namespace Velmora.Game;

/// <summary>A stage of the program's life: owns tasks, starts them in its own order and ends or fails as a whole.</summary>
public abstract class AppPhaseBase : StateBase
{
    protected AppPhaseBase()
    {
        core = Core.Instance;
        Init();
    }

    public Core core { get; }

    /// <summary>Runs inside the constructor, before <see cref="Core.CurrentPhase"/> names this phase.</summary>
    protected virtual void Init()
    {
    }

    /// <summary>May run twice; the second time finds nothing left to do.</summary>
    public abstract override void Close();

    /// <summary>Looks at the tasks' states and takes the next step; runs after every change of a task.</summary>
    public virtual void Process()
    {
    }

    public virtual T AddTask<T>(T task)
        where T : AppTaskBase => core.AddTask(task);

    public virtual void DelTask(AppTaskBase? task) => core.DelTask(task);

    /// <summary>Makes tasks startable again.</summary>
    protected static void Reset(params ReadOnlySpan<AppTaskBase> tasks)
    {
        foreach (var task in tasks)
        {
            task.state = State.init;
        }
    }

    protected override void ChangeState(State value)
    {
        Store(value);
        Messages.Send(MsgName.CHANGE_PHASE_STATUS);
    }
}
