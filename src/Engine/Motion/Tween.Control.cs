using System.Numerics;

namespace Velmora.Engine;

/// <summary>Settings of a tween, and its life once it runs.</summary>
public readonly partial record struct Tween
{
    /// <summary>Jumps to the end of all tweens of a target and id.</summary>
    /// <param name="callbacks">Whether what waits for their end is called.</param>
    public static void Complete(object? target, string? id = null, bool callbacks = true) => Each(target, id, t =>
    {
        t.Complete(callbacks);
        return true;
    });

    /// <summary>Stops tweens where they are, without callbacks.</summary>
    public static void Kill(object? target, string? id = null) => Each(target, id, static t =>
    {
        t.Kill();
        return true;
    });

    /// <summary>Whether a tween of the target and id plays.</summary>
    public static bool AnyPlaying(object? target, string? id = null) => Each(target, id, static t => t.IsPlaying);

    /// <summary>Starts from a value rather than from what the target has.</summary>
    public Tween From(float value) => Set(value, static (s, v) => s.From = s.To with { A = v, B = v });

    public Tween From(Vector2 value) => Set(value, static (s, v) => s.From = v);

    /// <summary>The goal counts from the start.</summary>
    public Tween Relative() => Set(true, static (s, v) => s.IsRelative = v);

    public Tween Ease(Ease ease, float overshoot = Easing.Overshoot) =>
        Set((ease, overshoot), static (s, v) => (s.Ease, s.Overshoot) = v);

    public Tween Delay(float seconds) => Set(seconds, static (s, v) => s.Delay = v);

    /// <summary>Plays a number of times; -1 is endless.</summary>
    public Tween Loops(int times, Loop kind = Loop.Restart) =>
        Set((times, kind), static (s, v) => (s.Loops, s.LoopKind) = (v.times == 0 ? 1 : v.times, v.kind));

    public Tween Id(string id) => Set(id, static (s, v) => s.Id = v);

    /// <summary>Runs on real time, whatever the game's time does.</summary>
    public Tween RealTime() => Set(true, static (s, v) => s.RealTime = v);

    /// <summary>Moves only in every so many frames.</summary>
    public Tween Every(int frames) => Set(Math.Max(1, frames), static (s, v) => s.Every = v);

    /// <summary>Stays after its end, to be restarted.</summary>
    public Tween Keep() => Set(true, static (s, v) => s.Kept = v);

    /// <summary>Called when the delay is over.</summary>
    public Tween OnStart(Action call) => Set(call, static (s, v) => s.Started += v);

    public Tween OnUpdate(Action call) => Set(call, static (s, v) => s.Updated += v);

    public Tween OnComplete(Action call) => Set(call, static (s, v) => s.Completed += v);

    public void Restart() => Live?.Restart();

    public void Complete(bool callbacks = true) => Live?.Complete(callbacks);

    public void Kill() => Live?.Kill();

    private static bool Each(object? target, string? id, Func<TweenState, bool> work)
    {
        var stage = target switch
        {
            SceneObject scene => scene.Stage,
            Behaviour behaviour => behaviour.Stage,
            _ => Stage.Current,
        };
        return stage.System<Tweens>().Each(target, id, work);
    }

    private Tween Set<T>(T value, Action<TweenState, T> set)
    {
        if (Live is { } state)
        {
            set(state, value);
        }

        return this;
    }
}
