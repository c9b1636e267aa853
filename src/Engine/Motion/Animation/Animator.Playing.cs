/*
 * Moves the animator's clock and turns the current state into property values. Advance runs events
 * first, then lets Next choose a state by rules, Enter switch to it and Apply write the values.
 * Bind links the tracks of a state to the objects below this one. The remembered template values
 * outlive the states, so whatever a new state leaves alone can be led back.
 */
namespace Velmora.Engine;

public sealed partial class Animator
{
    /// <summary>
    /// Keyed by object and property, so that states moving the same thing share one memory of its
    /// template value.
    /// </summary>
    private readonly Dictionary<(object, TweenProperty), AnimatedValue> _values = [];
    private readonly List<(ClipKeys Keys, AnimatedValue Value, float Delay)> _playing = [];
    private AnimatorState? _state;
    /// <summary>
    /// May exceed the state's own length, as staggered children add to it in Bind.
    /// </summary>
    private float _length;
    /// <summary>
    /// Clip seconds, scaled by both speeds and not wrapped in loops; the blend time below runs
    /// unscaled.
    /// </summary>
    private double _time;
    private float _blendTime;
    private float _blendLength;
    /// <summary>
    /// Set once a clip that does not loop has written its end; Advance then stops writing.
    /// </summary>
    private bool _rests;
    private bool _restoring;
    /// <summary>
    /// Counts entered states. A changed count tells callers that an event switched states, and it
    /// stamps the values in use; as the first entry is 1, 0 can mean "free".
    /// </summary>
    private int _entries;

    internal void Advance(float seconds)
    {
        if (_state is null)
        {
            return;
        }

        var before = _time;
        var entry = _entries;
        _time += seconds * Speed * _state.Speed;
        _blendTime += seconds;
        RunEvents(_state, before, _time);

        // An event may have started another state, or switched this off.
        if (entry != _entries || !IsLive)
        {
            return;
        }

        // Cleared after the events, so a trigger set by one of them is judged in this same frame.
        _hasNewTrigger = false;
        if (Next() is var (next, blend))
        {
            Enter(next, blend);
        }

        if (!_rests)
        {
            Apply();
        }
    }

    private (AnimatorState State, float Blend)? Next()
    {
        // Time is not wrapped, so a looping state counts as ended from its first full round on.
        var ended = _time >= _length;
        // The first rule that holds wins, so their order matters. A trigger that no rule takes
        // stays set for later frames.
        foreach (var rule in _model.Rules)
        {
            if ((rule.From is null || rule.From == _state!.Name)
                && (rule.Trigger is null || _triggers.Contains(rule.Trigger))
                && (rule.Flag is null || _flags.Contains(rule.Flag) == rule.FlagValue)
                && (!rule.AtEnd || ended)
                // Without a trigger the rule holds in every frame; its own state is not started over and over.
                && (rule.Trigger is not null || rule.To != _state!.Name)
                && _model.States.TryGetValue(rule.To, out var to))
            {
                if (rule.Trigger is not null)
                {
                    _triggers.Remove(rule.Trigger);
                }

                return (to, rule.Blend);
            }
        }

        return ended && _state!.Then is { } then && _model.States.TryGetValue(then, out var following)
            ? (following, _state.Blend)
            : null;
    }

    private void Enter(AnimatorState state, float blend)
    {
        _state = state;
        _entries++;
        _time = 0;
        _blendTime = 0;
        _blendLength = blend;
        _rests = false;
        _restoring = true;
        // Must come before the blend starts below: it may add values, and those need a starting
        // point as well.
        Bind(state);
        foreach (var (_, value, _) in _playing)
        {
            value.UsedBy = _entries;
        }

        if (blend > 0)
        {
            foreach (var value in _values.Values)
            {
                value.StartBlend();
            }
        }
    }

    private void Apply()
    {
        // Without a blend length IsInTransition is false, which also keeps this from dividing by
        // zero.
        var blend = IsInTransition ? Easing.At(Ease.InOutSine, _blendTime / _blendLength) : 1;
        var ended = _time >= _length;
        // With a length of 2, a looping state at 5 seconds reads its keys at 1.
        var time = _state!.Loops && _length > 0 ? _time % _length : _time;
        if (_restoring)
        {
            _restoring = blend < 1;
            foreach (var value in _values.Values)
            {
                // Values an earlier state moved and this one does not; after an interrupted blend
                // they may stem from several states.
                if (value.UsedBy != _entries && value.UsedBy != 0 && !value.Object.IsDestroyed)
                {
                    value.Restore(blend);
                    if (blend >= 1)
                    {
                        // From here on it is free for others to change.
                        value.UsedBy = 0;
                    }
                }
            }
        }

        foreach (var (keys, value, delay) in _playing)
        {
            if (!value.Object.IsDestroyed)
            {
                // Before its delay is over a child gets a negative time, for which the keys give
                // their first value.
                value.Write(keys.At(time - delay), blend);
            }
        }

        // A clip at its end has written its last keys: code may now move things.
        _rests = ended && !_state.Loops && blend >= 1;
    }

    /// <summary>Finds what the tracks of a state move. What the template lacks is left out: shared clips serve many.</summary>
    private void Bind(AnimatorState state)
    {
        _playing.Clear();
        _length = state.Length;
        foreach (var track in state.Tracks)
        {
            if (Target(track.On) is not { } target)
            {
                continue;
            }

            if (!track.EachChild)
            {
                Bind(track, target, 0);
                continue;
            }

            var index = 0;
            foreach (var child in target.Children)
            {
                // Only visible children take a number, so hidden ones leave no pause in the
                // stagger. Those that appear later are picked up when a state is next entered.
                if (child is { IsDestroyed: false, ActiveSelf: true })
                {
                    Bind(track, child, track.Stagger * Math.Min(index++, ClipTrack.MostStaggered));
                }
            }

            _length = Math.Max(_length, track.LengthFor(index));
        }
    }

    private void Bind(ClipTrack track, SceneObject target, float delay)
    {
        var (on, property) = Find(track, target);
        if (on is null || property is null)
        {
            return;
        }

        // Reusing the entry matters: a new one would take a half-animated value for the
        // template's.
        if (!_values.TryGetValue((on, property), out var value))
        {
            value = new AnimatedValue(on, property, track.Property);
            _values.Add((on, property), value);
        }

        _playing.Add((track.Keys, value, delay));
    }

    private SceneObject? Target(string name) => name.Length == 0 ? Object : Object.Find(name);

    private static (object? On, TweenProperty? Property) Find(ClipTrack track, SceneObject target)
    {
        switch (track.Property)
        {
            case ClipProperty.Move or ClipProperty.Pos:
                return (target, TweenProperty.Anchored);
            case ClipProperty.Scale:
                return (target, TweenProperty.Scale);
            case ClipProperty.Turn:
                return (target, TweenProperty.Rotation);
            case ClipProperty.Size:
                return (target, TweenProperty.Size);
            case ClipProperty.Active:
                return (target, TweenProperty.Active);
            case ClipProperty.Alpha:
                // Alpha creates the group it needs, while a missing visual or fillable gives null
                // and the track is skipped.
                return (target.GetOrAdd<CanvasGroup>(), TweenProperty.GroupAlpha);
            case ClipProperty.Color:
                return (target.Get<Visual>(), TweenProperty.Color);
            case ClipProperty.Fill:
                return (target.Get<IFillable>(), TweenProperty.Fill);
            default:
                // "Text.Size" looks for a behaviour whose type is named exactly Text, then for its
                // Size. Reading the clips lets only names with a dot get here.
                var dot = track.Field.IndexOf('.');
                var owner = target.Behaviours.FirstOrDefault(b => b.GetType().Name == track.Field[..dot]);
                return (owner, owner is null ? null : FieldProperty.Find(owner.GetType(), track.Field[(dot + 1)..]));
        }
    }
}
