using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A value on its way to another: <c>Tween.Move(chest, to, 0.4f).Ease(Ease.OutBack).Delay(0.1f).OnComplete(Open)</c>.
/// It ends with its object. An ended tween (and <c>default</c>) answers every call by doing nothing.
/// </summary>
/// <remarks>In a routine: <c>yield return tween.Ended;</c></remarks>
public readonly partial record struct Tween
{
    private readonly TweenState? _state;
    private readonly int _version;

    private Tween(TweenState state)
    {
        _state = state;
        _version = state.Version;
    }

    /// <summary>Neither ended nor paused; the delay counts as playing.</summary>
    public bool IsPlaying => Live is { IsPlaying: true };

    /// <summary>Can still be played: running, paused, or kept after its end.</summary>
    public bool IsAlive => Live is not null;

    private TweenState? Live => _state is { IsAlive: true } && _state.Version == _version ? _state : null;

    /// <summary>To a world position.</summary>
    public static Tween Move(SceneObject target, Vector2 to, float seconds) => To(target, target, TweenProperty.World, to, seconds);

    public static Tween MoveLocal(SceneObject target, Vector2 to, float seconds) => To(target, target, TweenProperty.Local, to, seconds);

    public static Tween MoveAnchored(SceneObject target, Vector2 to, float seconds) => To(target, target, TweenProperty.Anchored, to, seconds);

    public static Tween Scale(SceneObject target, float to, float seconds) => Scale(target, new Vector2(to), seconds);

    public static Tween Scale(SceneObject target, Vector2 to, float seconds) => To(target, target, TweenProperty.Scale, to, seconds);

    /// <summary>To an angle in degrees; angles beyond 360 turn more than once.</summary>
    public static Tween Rotate(SceneObject target, float to, float seconds) => To(target, target, TweenProperty.Rotation, new(to), seconds);

    /// <summary>To an opacity of the object's group with all below it, else of its own visual; makes a group when it has neither.</summary>
    public static Tween Fade(SceneObject target, float to, float seconds) =>
        target.Get<CanvasGroup>() is null && target.Get<Visual>() is { } visual
            ? Fade(visual, to, seconds)
            : Fade(target.Get<CanvasGroup>() ?? target.Add<CanvasGroup>(), to, seconds);

    public static Tween Fade(CanvasGroup group, float to, float seconds) => To(group.Object, group, TweenProperty.GroupAlpha, new(to), seconds);

    public static Tween Fade(Visual visual, float to, float seconds) => To(visual.Object, visual, TweenProperty.Alpha, new(to), seconds);

    public static Tween Color(Visual visual, SKColor to, float seconds) => To(visual.Object, visual, TweenProperty.Color, to, seconds);

    /// <summary>To a fill amount of the object's picture.</summary>
    public static Tween Fill<T>(T picture, float to, float seconds)
        where T : Visual, IFillable =>
        To(picture.Object, picture, TweenProperty.Fill, new(to), seconds);

    /// <summary>A number handed to an action every frame; it ends with the owner.</summary>
    public static Tween Value(SceneObject owner, float from, float to, float seconds, Action<float> set) =>
        To(owner, set, TweenProperty.Float, new(to), seconds).From(from);

    /// <summary>A whole number, for counters.</summary>
    public static Tween Number(SceneObject owner, long from, long to, float seconds, Action<long> set)
    {
        var tween = To(owner, set, TweenProperty.Long, new(to), seconds);
        tween._state!.From = new TweenValue(from);
        return tween;
    }

    /// <summary>Nothing but time: for a delayed <see cref="OnComplete"/>.</summary>
    public static Tween Nothing(SceneObject owner, float seconds) => To(owner, owner, TweenProperty.Nothing, default, seconds);

    /// <summary>Along world points, from where the object is; the line through them is curved unless told otherwise.</summary>
    public static Tween Path(SceneObject target, ReadOnlySpan<Vector2> points, float seconds, bool curved = true)
    {
        var tween = To(target, target, TweenProperty.World, default, seconds);
        tween._state!.Form = TweenState.Shape.Path;
        tween._state.Path = new TweenPath([target.WorldPosition, .. points], curved);
        return tween;
    }

    /// <summary>Knocks the object out of place by an offset; it swings back to where it was.</summary>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="elasticity">0 never swings beyond its place on the way back, 1 as far as it went out.</param>
    public static Tween PunchPosition(SceneObject target, Vector2 by, float seconds, int vibrato = 10, float elasticity = 1) =>
        Punch(target, TweenProperty.Anchored, by, seconds, vibrato, elasticity);

    public static Tween PunchScale(SceneObject target, float by, float seconds, int vibrato = 10, float elasticity = 1) =>
        PunchScale(target, new Vector2(by), seconds, vibrato, elasticity);

    public static Tween PunchScale(SceneObject target, Vector2 by, float seconds, int vibrato = 10, float elasticity = 1) =>
        Punch(target, TweenProperty.Scale, by, seconds, vibrato, elasticity);

    public static Tween PunchRotation(SceneObject target, float degrees, float seconds, int vibrato = 10, float elasticity = 1) =>
        Punch(target, TweenProperty.Rotation, new(degrees), seconds, vibrato, elasticity);

    internal static Tween To(SceneObject owner, object target, TweenProperty property, TweenValue to, float seconds)
    {
        var state = owner.Stage.System<Tweens>().Take();
        state.Owner = owner;
        state.Target = target;
        state.Property = property;
        state.To = to;
        state.Duration = Math.Max(0, seconds);
        return new Tween(state);
    }

    private static Tween Punch(SceneObject target, TweenProperty property, TweenValue by, float seconds, int vibrato, float elasticity)
    {
        var tween = To(target, target, property, by, seconds);
        tween._state!.Form = TweenState.Shape.Punch;
        tween._state.Vibrato = vibrato;
        tween._state.Elasticity = elasticity;
        return tween;
    }
}
