namespace Velmora.Game;

/// <summary>Holds the state of a task or phase and announces its changes.</summary>
public abstract class StateBase : IAppHooks
{
    private State _state;

    public State state { get => _state; set => ChangeState(value); }

    /// <summary>Not announced: set it before the state that goes with it is read.</summary>
    public SubState subState { get; set; }

    protected abstract void ChangeState(State value);

    /// <summary>Starts, also after an end or a failure.</summary>
    public virtual void Run()
    {
        if (state != State.inProgress)
        {
            state = State.inProgress;
        }
    }

    /// <summary>Starts only what has not been started yet.</summary>
    public virtual void RunFromInitState()
    {
        if (state == State.init)
        {
            state = State.inProgress;
        }
    }

    public virtual void Close()
    {
    }

    public virtual void OnStart()
    {
    }

    public virtual void OnEnable()
    {
    }

    public virtual void OnFrame()
    {
    }

    public virtual void OnDestroy() => Close();

    public virtual void OnPause(bool paused)
    {
    }

    public virtual void OnQuit()
    {
    }

    public virtual void OnFocus(bool focused)
    {
    }

    public virtual void OnLowMemory()
    {
    }

    protected void Store(State value) => _state = value;
}
