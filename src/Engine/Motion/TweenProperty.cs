/*
 * Pairs a getter with a setter for one thing a tween can move, so that TweenState reads a start
 * and writes each step without knowing the target's type. The instances hold no target and are
 * shared; the target comes with each call. Of wraps typed functions in casts, so a target of the
 * wrong type throws when it is read or written.
 */
namespace Velmora.Engine;

/// <summary>How a tween reads and writes its target.</summary>
internal sealed class TweenProperty(Func<object, TweenValue>? get, Action<object, TweenValue> set)
{
    public static readonly TweenProperty World = Of<SceneObject>(o => o.WorldPosition, (o, v) => o.WorldPosition = v.ToVector());
    public static readonly TweenProperty Local = Of<SceneObject>(o => o.LocalPosition, (o, v) => o.LocalPosition = v.ToVector());
    public static readonly TweenProperty Anchored = Of<SceneObject>(o => o.AnchoredPosition, (o, v) => o.AnchoredPosition = v.ToVector());
    public static readonly TweenProperty Size = Of<SceneObject>(o => o.SizeDelta, (o, v) => o.SizeDelta = v.ToVector());
    public static readonly TweenProperty Scale = Of<SceneObject>(o => o.LocalScale, (o, v) => o.LocalScale = v.ToVector());
    public static readonly TweenProperty Rotation = Of<SceneObject>(o => new(o.LocalRotation), (o, v) => o.LocalRotation = (float)v.A);
    /// <summary>
    /// A switch has no middle: 0.49 is still off, 0.5 is on.
    /// </summary>
    public static readonly TweenProperty Active = Of<SceneObject>(o => new(o.ActiveSelf ? 1 : 0), (o, v) => o.SetActive(v.A >= 0.5));
    public static readonly TweenProperty GroupAlpha = Of<CanvasGroup>(g => new(g.Alpha), (g, v) => g.Alpha = (float)v.A);
    /// <summary>
    /// Opacity runs from 0 to 1 here but is stored as a byte: 0.5 becomes 127.5 and is written as
    /// 128. Red, green and blue stay as they are.
    /// </summary>
    public static readonly TweenProperty Alpha = Of<Visual>(o => new(o.Color.Alpha / 255.0), (o, v) => o.Color = o.Color.WithAlpha(TweenValue.Channel(v.A * 255)));
    public static readonly TweenProperty Color = Of<Visual>(o => o.Color, (o, v) => o.Color = v.ToColor());
    public static readonly TweenProperty Fill = Of<IFillable>(f => new(f.FillAmount), (f, v) => f.FillAmount = (float)v.A);

    // Given by the caller as a plain action; their start is given too.
    public static readonly TweenProperty Float = new(null, static (set, v) => ((Action<float>)set)((float)v.A));
    /// <summary>
    /// Rounds to the nearest whole number, a half to the even one: 2.5 gives 2.
    /// </summary>
    public static readonly TweenProperty Long = new(null, static (set, v) => ((Action<long>)set)((long)Math.Round(v.A)));
    public static readonly TweenProperty Nothing = new(static _ => default, static (_, _) => { });

    /// <summary>
    /// Float and Long have no getter, so their tweens need From set before the first step;
    /// TweenState.Start reads only when From is null.
    /// </summary>
    public TweenValue Read(object target) => get!(target);

    public void Write(object target, TweenValue value) => set(target, value);

    private static TweenProperty Of<T>(Func<T, TweenValue> get, Action<T, TweenValue> set)
        where T : class =>
        new(o => get((T)o), (o, v) => set((T)o, v));
}
