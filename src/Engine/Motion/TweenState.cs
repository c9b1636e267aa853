using System.Numerics;

namespace Velmora.Engine;

/// <summary>What happens after the last frame of a tween's way.</summary>
public enum Loop
{
    /// <summary>From the start again.</summary>
    Restart,

    /// <summary>Back and forth.</summary>
    Yoyo,

    /// <summary>The same way again from where it ended.</summary>
    Incremental,
}

/// <summary>A tween at work. It is used again for others when it is over, so only <see cref="Tween"/> may hold one.</summary>
internal sealed class TweenState
{
    // Steps are summed as fractions: a little slack keeps "one second" at sixty frames.
    private const double Slack = 0.0005;

    private TweenValue _start;
    private TweenValue _end;

    public enum Shape
    {
        Way,
        Punch,
        Path,
    }

    public int Version { get; private set; }

    public object Target { get; set; } = null!;

    /// <summary>The tween ends with this object.</summary>
    public SceneObject? Owner { get; set; }

    public TweenProperty Property { get; set; } = TweenProperty.Nothing;

    public Shape Form { get; set; }

    public TweenValue? From { get; set; }

    /// <summary>Where it goes; for a punch or shake, how strong.</summary>
    public TweenValue To { get; set; }

    public bool IsRelative { get; set; }

    public TweenPath? Path { get; set; }

    public double Duration { get; set; }

    public double Delay { get; set; }

    public int Loops { get; set; } = 1;

    public Loop LoopKind { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    public float Overshoot { get; set; } = Easing.Overshoot;

    /// <summary>Swings of a punch or shake a second.</summary>
    public int Vibrato { get; set; }

    /// <summary>How much of a punch goes beyond the rest on the way back.</summary>
    public float Elasticity { get; set; }

    public bool RealTime { get; set; }

    /// <summary>Moves only in frames whose number this divides.</summary>
    public int Every { get; set; } = 1;

    public bool Kept { get; set; }

    public string? Id { get; set; }

    public Action? Started { get; set; }

    public Action? Updated { get; set; }

    public Action? Completed { get; set; }

    public bool IsAlive { get; private set; }

    public bool IsPlaying { get; private set; }

    private double Elapsed { get; set; }

    private bool HasStarted { get; set; }

    private double Total => Loops < 0 ? double.PositiveInfinity : Duration * Loops;

    public void Begin()
    {
        IsAlive = true;
        IsPlaying = true;
    }

    public void Advance(Clock clock)
    {
        if (!IsPlaying)
        {
            return;
        }

        if (Owner is { IsDestroyed: true })
        {
            Kill();
            return;
        }

        var version = Version;
        Elapsed += RealTime ? clock.RealDelta : clock.Delta;
        var time = Elapsed - Delay;
        if (time + Slack < 0)
        {
            return;
        }

        Start(callbacks: true);
        if (Version != version || !IsPlaying)
        {
            return;
        }

        if (time + Slack >= Total)
        {
            Finish(callbacks: true);
            return;
        }

        if (clock.Frame % Every == 0)
        {
            Place(Math.Max(0, time));
            Call(Updated);
        }
    }

    public void Restart()
    {
        // Back to where the first run began, so runs that were cut off leave no trace.
        if (HasStarted)
        {
            Property.Write(Target, _start);
        }

        Elapsed = 0;
        IsPlaying = true;
    }

    public void Complete(bool callbacks)
    {
        if (IsPlaying && Loops >= 0)
        {
            Start(callbacks);
            if (IsPlaying)
            {
                Finish(callbacks);
            }
        }
    }

    public void Kill()
    {
        IsAlive = false;
        IsPlaying = false;
        Version++;
    }

    /// <summary>Forgets everything, for the next user.</summary>
    public void Clear()
    {
        Target = null!;
        Owner = null;
        Property = TweenProperty.Nothing;
        Form = Shape.Way;
        From = null;
        IsRelative = false;
        Path = null;
        Delay = 0;
        Loops = 1;
        LoopKind = Loop.Restart;
        Ease = Ease.OutQuad;
        Overshoot = Easing.Overshoot;
        RealTime = false;
        Every = 1;
        Kept = false;
        Id = null;
        Started = Updated = Completed = null;
        Elapsed = 0;
        HasStarted = false;
    }

    private void Start(bool callbacks)
    {
        if (HasStarted)
        {
            return;
        }

        HasStarted = true;
        _start = From ?? Property.Read(Target);
        _end = IsRelative ? _start + To : To;
        if (callbacks)
        {
            Call(Started);
        }
    }

    private void Finish(bool callbacks)
    {
        Place(Total);
        IsPlaying = false;
        var (updated, completed) = (Updated, Completed);
        var version = Version;
        if (callbacks)
        {
            Call(updated);
            Call(completed);
        }

        // A callback may have killed or restarted this.
        if (Version == version && !IsPlaying && !Kept)
        {
            Kill();
        }
    }

    private void Place(double time)
    {
        var loop = 0;
        var t = 1.0;
        if (Duration > 0)
        {
            var passed = time / Duration;
            loop = (int)passed;
            t = passed - loop;
        }

        if (Loops >= 0 && (loop >= Loops || Duration <= 0))
        {
            loop = Math.Max(0, Loops - 1);
            t = 1;
        }

        if (LoopKind == Loop.Yoyo && loop % 2 == 1)
        {
            t = 1 - t;
        }

        try
        {
            Property.Write(Target, At((float)t, loop));
        }
        catch (Exception error)
        {
            Log.Exception(error, $"A tween of {Owner?.Path ?? "a value"} ended");
            Kill();
        }
    }

    private TweenValue At(float t, int loop)
    {
        switch (Form)
        {
            case Shape.Punch:
                return _start + To * Swing(t);
            case Shape.Path:
                return Path!.At(Math.Clamp(Eased(t), 0, 1));
            default:
                var way = _end - _start;
                var from = LoopKind == Loop.Incremental ? _start + way * loop : _start;

                // The end is written as given: numbers on a counter must not miss by a rounding.
                var done = Eased(t);
                return done == 1 && loop == 0 ? _end : from + way * done;
        }
    }

    private float Eased(float t) => Easing.At(Ease, t, Overshoot);

    private int Swings => Math.Max(2, (int)Math.Round(Vibrato * Duration));

    /// <summary>Out, back beyond the rest by the elasticity, and so on, each swing weaker, to rest.</summary>
    private double Swing(float t)
    {
        var swings = Swings;
        var at = Math.Min(t * swings, swings - 0.0001f);
        var part = (int)at;
        var between = part == 0 ? Easing.At(Ease.OutQuad, at) : Easing.At(Ease.InOutSine, at - part);
        return t >= 1 ? 0 : double.Lerp(Peak(part - 1), Peak(part), between);

        double Peak(int index) =>
            index < 0 || index >= swings - 1 ? 0 : (1 - index / (double)swings) * (index % 2 == 0 ? 1 : -Elasticity);
    }

    private void Call(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"A callback of a tween of {Owner?.Path ?? "a value"} failed");
        }
    }
}
