namespace Velmora.Game;

/// <summary>Holds the state of a task or phase and announces its changes.</summary>
public abstract class StateBase : IAppHooks, IOwner
{
    private State _state;

    public Lifetime Lifetime { get; } = new();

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

    /// <summary>Closes and hears nothing more.</summary>
    public void Retire()
    {
        Lifetime.Dispose();
        Close();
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

    public virtual void OnDestroy() => Retire();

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
