namespace Velmora.Engine;

/// <summary>What gives a scene object its life: drawing, input, game logic. Made by <see cref="SceneObject.Add{T}"/> or a template.</summary>
public abstract class Behaviour : IOwner
{
    private bool _enabled = true;
    private Lifetime? _lifetime;

    /// <summary>The object that carries this behaviour.</summary>
    public SceneObject Object { get; private set; } = null!;

    public Stage Stage => Object.Stage;

    public Clock Clock => Object.Stage.Clock;

    public string Name => Object.Name;

    /// <summary>True from the removal on: such a behaviour counts as absent.</summary>
    public bool IsDestroyed { get; private set; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled != value)
            {
                _enabled = value;
                RefreshLive();
                Object.Stage.Invalidate();
            }
        }
    }

    /// <summary>Ends with the behaviour's destruction.</summary>
    public Lifetime Lifetime => _lifetime ??= new Lifetime();

    /// <summary>Enabled on an object that is active up to the root.</summary>
    public bool IsLive { get; private set; }

    internal bool WasCreated { get; private set; }

    internal bool WasStarted { get; set; }

    /// <summary>Once, when the object is first active in the scene; all fields of its template are set by then.</summary>
    protected virtual void OnCreated()
    {
    }

    protected virtual void OnEnabled()
    {
    }

    /// <summary>Once, in the first frame the behaviour lives through, before its first <see cref="OnUpdate"/>.</summary>
    protected virtual void OnStart()
    {
    }

    /// <summary>Every frame.</summary>
    protected virtual void OnUpdate()
    {
    }

    /// <summary>Every frame after all updates, routines and animations.</summary>
    protected virtual void OnLateUpdate()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    protected virtual void OnDestroyed()
    {
    }

    /// <summary>The program was minimised (true) or came back (false).</summary>
    protected virtual void OnPause(bool paused)
    {
    }

    protected virtual void OnFocus(bool focused)
    {
    }

    protected virtual void OnQuit()
    {
    }

    protected virtual void OnLowMemory()
    {
    }

    public Routine StartRoutine(IEnumerator<Wait> steps) => Stage.Routines.Start(this, steps);

    public void StopAllRoutines() => Stage.Routines.StopAll(this);

    /// <summary>Runs an action after some game seconds, unless this behaviour is gone by then.</summary>
    public Routine After(double seconds, Action action)
    {
        return StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    /// <summary>Removes this behaviour from its object at the end of the frame.</summary>
    public void Destroy() => Object.DestroyBehaviour(this);

    public override string ToString() => $"{GetType().Name} on {Object?.Path ?? "nothing"}";

    internal void Attach(SceneObject owner) => Object = owner;

    internal void RefreshLive()
    {
        var live = _enabled && !IsDestroyed && Object.IsActive;
        if (live == IsLive)
        {
            return;
        }

        IsLive = live;
        if (live)
        {
            if (!WasCreated)
            {
                WasCreated = true;
                Guard(OnCreated, nameof(OnCreated));
            }

            // Creation may have switched the object off again.
            if (IsLive)
            {
                Stage.Behaviours.Add(this);
                Guard(OnEnabled, nameof(OnEnabled));
            }
        }
        else
        {
            Stage.Behaviours.Remove(this);
            Guard(OnDisabled, nameof(OnDisabled));
        }
    }

    internal void RunDestroyed()
    {
        if (IsDestroyed)
        {
            return;
        }

        IsDestroyed = true;
        RefreshLive();
        Stage.Routines.StopAll(this);
        Lifetime.Dispose();
        if (WasCreated)
        {
            Guard(OnDestroyed, nameof(OnDestroyed));
        }
    }

    internal void RunStart()
    {
        WasStarted = true;
        Guard(OnStart, nameof(OnStart));
    }

    internal void RunUpdate()
    {
        try
        {
            OnUpdate();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{this}.{nameof(OnUpdate)}");
        }
    }

    internal void RunLateUpdate()
    {
        try
        {
            OnLateUpdate();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{this}.{nameof(OnLateUpdate)}");
        }
    }

    internal void RunPause(bool paused) => Guard(() => OnPause(paused), nameof(OnPause));

    internal void RunFocus(bool focused) => Guard(() => OnFocus(focused), nameof(OnFocus));

    internal void RunQuit() => Guard(OnQuit, nameof(OnQuit));

    internal void RunLowMemory() => Guard(OnLowMemory, nameof(OnLowMemory));

    private void Guard(Action hook, string name)
    {
        try
        {
            hook();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{this}.{name}");
        }
    }
}
