using System.Collections.Concurrent;
using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Everything that one running program shows and does: the scene, its clock, and the services behind it.
/// The window (or a test) steps it sixty times a second and draws it.
/// </summary>
public sealed class Stage : IDisposable
{
    private readonly List<SceneObject> _buried = [];
    private readonly List<Behaviour> _buriedBehaviours = [];
    private readonly List<IStageSystem> _systems = [];
    private readonly StageContext _context = new();
    private Vector2 _screenSize = new(1080, 1920);
    private volatile bool _isPaused;

    public Stage()
    {
        Routines = new Routines(Clock);
        Root = new SceneObject(this, "Root", isRoot: true);
        Assets = new Assets(this);
        Texts = new Texts(this);
        Renderer = new Renderer(this);
        Input = new PointerInput(this);
        Sound = new SoundPlayer(this);
        Device = new Device(this);
        Web = new Web(this);
        Bundles = new BundleCache(this);
        Current = this;
    }

    /// <summary>The stage made last: the one that code without a scene object of its own talks to.</summary>
    public static Stage Current { get; private set; } = null!;

    public Clock Clock { get; } = new();

    public SceneObject Root { get; }

    public Assets Assets { get; }

    public Texts Texts { get; }

    public Renderer Renderer { get; }

    public PointerInput Input { get; }

    public SoundPlayer Sound { get; }

    public Device Device { get; }

    public Web Web { get; }

    public BundleCache Bundles { get; }

    public Background Background { get; } = new();

    /// <summary>The camera through which objects outside any canvas are seen.</summary>
    public Camera? MainCamera { get; set; }

    /// <summary>Size of what is drawn on, in pixels.</summary>
    public Vector2 ScreenSize
    {
        get => _screenSize;
        set
        {
            if (_screenSize != value && value is { X: > 0, Y: > 0 })
            {
                _screenSize = value;
                Invalidate();
                ScreenChanged?.Invoke();
            }
        }
    }

    /// <summary>Width over height.</summary>
    public float Aspect => _screenSize.X / _screenSize.Y;

    /// <summary>Rises with every change that may show; a drawn frame stays right while it stands still.</summary>
    public long Version { get; private set; }

    public event Action? ScreenChanged;

    /// <summary>The player pressed Escape (the back button of a phone), and nothing on the screen takes it.</summary>
    public event Action? BackPressed;

    /// <summary>The player pressed F12, and nothing on the screen takes it.</summary>
    public event Action? DebugPressed;

    /// <summary>Raised by <see cref="Rest"/>, for what must go on while the program is minimised.</summary>
    public event Action? Resting;

    public bool IsCloseRequested { get; private set; }

    /// <summary>The player has the program out of his sight. Any thread may ask.</summary>
    public bool IsPaused => _isPaused;

    /// <summary>Takes the back button while the system shows something of its own.</summary>
    internal Action? BackTaker { get; set; }

    internal Routines Routines { get; }

    internal BehaviourList Behaviours { get; } = new();

    public void Invalidate() => Version++;

    /// <summary>The system of a type, made on first use.</summary>
    public T System<T>()
        where T : class, IStageSystem, new()
    {
        foreach (var system in _systems)
        {
            if (system is T found)
            {
                return found;
            }
        }

        var made = new T();
        _systems.Add(made);
        return made;
    }

    /// <summary>Runs an action on the main thread in the next step. May be called from any thread.</summary>
    public void Post(Action action) => _context.Post(static state => ((Action)state!)(), action);

    /// <summary>What the calling thread awaits from now on continues in the steps of this stage. Disposing the result ends that.</summary>
    public MainThread MakeThisTheMainThread() => new(_context);

    /// <summary>One step of a sixtieth of a second.</summary>
    public void Step()
    {
        // What a step awaits goes on in a later one, whoever makes the steps.
        using var main = MakeThisTheMainThread();
        RunStep();
    }

    /// <summary>The game wants the program to end; the window closes after this step.</summary>
    public void RequestClose() => IsCloseRequested = true;

    public void Pause(bool paused)
    {
        _isPaused = paused;
        Behaviours.Tell(b => b.RunPause(paused));
    }

    /// <summary>Takes the place of steps while the program is minimised, some times a second.</summary>
    public void Rest()
    {
        Device.Update();
        Resting?.Invoke();
    }

    public void Focus(bool focused) => Behaviours.Tell(b => b.RunFocus(focused));

    public void Quit() => Behaviours.Tell(static b => b.RunQuit());

    public void LowMemory() => Behaviours.Tell(static b => b.RunLowMemory());

    /// <summary>Calls a method by name on whoever carries it at an object of this name: how the platform's libraries answer.</summary>
    public void SendMessage(string objectName, string method, string? value = null)
    {
        var isTaken = false;
        foreach (var behaviour in Root.Find(objectName)?.Behaviours.ToArray() ?? [])
        {
            isTaken |= NamedCall.Run(behaviour, method, value, objectName);
        }

        if (!isTaken)
        {
            Log.Warning($"Nobody takes the message {method} to {objectName}.");
        }
    }

    public void PressBack()
    {
        if (BackTaker is { } taker)
        {
            taker();
            return;
        }

        Input.Press(ShortcutKey.Back);
        Input.Release(ShortcutKey.Back);
    }

    /// <summary>A key for which there is nothing on the screen.</summary>
    internal void PassOn(ShortcutKey key)
    {
        switch (key)
        {
            case ShortcutKey.Back:
                BackPressed?.Invoke();
                break;
            case ShortcutKey.Debug:
                DebugPressed?.Invoke();
                break;
        }
    }

    public void Dispose()
    {
        foreach (var child in Root.Children.ToArray())
        {
            child.Destroy();
        }

        RemoveBuried();
        Renderer.Dispose();
        Assets.Dispose();
        Web.Dispose();
        Device.Dispose();
        if (SynchronizationContext.Current == _context)
        {
            SynchronizationContext.SetSynchronizationContext(null);
        }
    }

    internal void Bury(SceneObject removed) => _buried.Add(removed);

    internal void BuryBehaviour(Behaviour removed) => _buriedBehaviours.Add(removed);

    private void RunStep()
    {
        Clock.Advance(Clock.Step);
        _context.Run();
        Input.Update();
        Behaviours.Update();
        Routines.Update(endOfFrame: false);
        for (var i = 0; i < _systems.Count; i++)
        {
            _systems[i].Update(Clock);
        }

        Behaviours.LateUpdate();
        Routines.Update(endOfFrame: true);
        Sound.Update();
        Device.Update();
        RemoveBuried();
    }

    private void RemoveBuried()
    {
        for (var i = 0; i < _buried.Count; i++)
        {
            _buried[i].RemoveNow();
        }

        for (var i = 0; i < _buriedBehaviours.Count; i++)
        {
            _buriedBehaviours[i].Object.Forget(_buriedBehaviours[i]);
        }

        _buried.Clear();
        _buriedBehaviours.Clear();
    }

    public readonly struct MainThread : IDisposable
    {
        private readonly SynchronizationContext? _outside = SynchronizationContext.Current;

        internal MainThread(SynchronizationContext inside) => SynchronizationContext.SetSynchronizationContext(inside);

        public void Dispose() => SynchronizationContext.SetSynchronizationContext(_outside);
    }

    /// <summary>Brings what other threads post, and what awaits, into the steps.</summary>
    private sealed class StageContext : SynchronizationContext
    {
        private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> _posted = new();

        public override void Post(SendOrPostCallback d, object? state) => _posted.Enqueue((d, state));

        public void Run()
        {
            // What is posted while this runs waits for the next step, so a chain cannot hold the frame.
            for (var left = _posted.Count; left > 0 && _posted.TryDequeue(out var next); left--)
            {
                try
                {
                    next.Call(next.State);
                }
                catch (Exception error)
                {
                    Log.Exception(error, "Posted work failed");
                }
            }
        }
    }
}

/// <summary>Works every frame after updates and routines, before late updates: tweens, animations, particles.</summary>
public interface IStageSystem
{
    void Update(Clock clock);
}
