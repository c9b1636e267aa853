using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// A jointed character with named animations: <c>&lt;Puppet character="professor" animation="idle"/&gt;</c>.
/// It breathes, blinks and lets its loose parts swing by itself. It stands on the lower edge of its rectangle.
/// </summary>
public sealed partial class Puppet : Visual
{
    private PuppetModel? _model;
    private PuppetPose _pose = new(0);
    private PuppetPose _before = new(0);
    private PuppetAnimation? _animation;
    private (string Name, bool Loop)? _next;
    private bool _loops;
    private double _time;
    private float _blendTime;
    private float _blendLength;
    private string _character = "";
    private string _start = "";
    private bool _mirrored;

    /// <summary>An event of an animation, by its name.</summary>
    public event Action<string>? Happened;

    /// <summary>An animation that does not loop came to its end.</summary>
    public event Action<string>? Ended;

    public string Character
    {
        get => _character;
        set
        {
            _character = value;
            _model = PuppetModel.Load(value, Stage.Assets);
            var parts = _model?.Parts.Length ?? 0;
            _pose = new PuppetPose(parts);
            _before = new PuppetPose(parts);
            _animation = null;
            PrepareBody();
            if (IsLive)
            {
                Begin();
            }

            Changed();
        }
    }

    /// <summary>Plays as soon as the character shows.</summary>
    public string Animation
    {
        get => _animation?.Name ?? _start;
        set => _start = value;
    }

    public float Speed { get; set; } = 1;

    public bool Mirrored
    {
        get => _mirrored;
        set
        {
            _mirrored = value;
            Changed();
        }
    }

    /// <summary>Breathes, blinks, looks about.</summary>
    public bool Alive { get; set; } = true;

    /// <summary>False once an animation that does not loop has ended; its last pose stays.</summary>
    public bool IsPlaying => _animation is { } playing && (_loops || _time < playing.Length);

    /// <summary>Plays an animation from its start.</summary>
    /// <param name="loop">When not given, as the animation says.</param>
    /// <param name="blend">Seconds to get there from the present pose.</param>
    public void Play(string name, bool? loop = null, float blend = 0.15f)
    {
        if (_model is null || !_model.Animations.TryGetValue(name, out var animation))
        {
            Log.Error($"{this}: \"{_character}\" has no animation \"{name}\".");
            return;
        }

        _before.CopyFrom(_pose);
        _blendTime = 0;
        _blendLength = _animation is null ? 0 : blend;
        _animation = animation;
        _loops = loop ?? animation.Loops;
        _time = 0;
        _next = null;
        _isFresh = true;
    }

    /// <summary>Plays an animation when the present one has ended.</summary>
    public void Then(string name, bool? loop = null)
    {
        if (IsPlaying && !_loops)
        {
            _next = (name, loop ?? _model?.Animations.GetValueOrDefault(name)?.Loops ?? false);
        }
        else
        {
            Play(name, loop);
        }
    }

    /// <summary>Seconds an animation takes; 0 when there is none of that name.</summary>
    public float Duration(string name) => _model?.Animations.GetValueOrDefault(name)?.Length ?? 0;

    /// <summary>Turns eyes and head to a point of the world.</summary>
    public void LookAt(Vector2 world) => _lookAt = world;

    public void LookAhead() => _lookAt = null;

    /// <summary>Where the joint of a part is in the world, for things that follow it.</summary>
    public Vector2 PointOf(string part)
    {
        var index = _model is null ? -1 : Array.FindIndex(_model.Parts, p => p.Name == part);
        return index < 0
            ? Object.WorldPosition
            : Object.ToWorld(Object.RectMin + Upward(Vector2.Transform(_model!.Parts[index].Pivot, _places[index] * ToRectangle())));
    }

    /// <summary>Degrees a part stands turned in the figure.</summary>
    internal float TurnOf(string part)
    {
        var place = _places[Array.FindIndex(_model!.Parts, p => p.Name == part)];
        return -MathF.Atan2(place.M12, place.M11) * 180 / MathF.PI;
    }

    protected override void OnEnabled() => Begin();

    private void Begin()
    {
        if (_model is not null && Object.Size == Vector2.Zero)
        {
            Object.Size = _model.Size;
        }

        _isFresh = true;
        if (_start.Length > 0 && _animation is null)
        {
            Play(_start);
        }
    }

    protected override void OnLateUpdate()
    {
        if (_model is null || Clock.Delta <= 0)
        {
            return;
        }

        // A pose asked for in this frame shows its first moment, not its second.
        var seconds = Clock.Delta * Speed;
        if (_isFresh)
        {
            seconds = 0;
            _isFresh = false;
        }

        Advance(seconds);
        _pose.Sample(_animation, _loops && _animation is { Length: > 0 } a ? _time % a.Length : _time);
        _blendTime += seconds;
        if (_blendTime < _blendLength)
        {
            _pose.BlendFrom(_before, Easing.At(Ease.InOutSine, _blendTime / _blendLength));
        }

        Move(Clock.Delta);
        Changed();
    }

    private void Advance(float seconds)
    {
        if (_animation is not { } animation)
        {
            return;
        }

        var before = _time;
        _time += seconds;
        foreach (var (at, name) in animation.Events)
        {
            if (Passed(before, _time, at, animation.Length))
            {
                Happened?.Invoke(name);
            }
        }

        if (!_loops && before < animation.Length && _time >= animation.Length && _animation == animation)
        {
            var next = _next;
            Ended?.Invoke(animation.Name);
            if (next is var (name, loop) && _animation == animation)
            {
                Play(name, loop);
            }
        }
    }

    private bool Passed(double before, double now, float at, float length) =>
        _loops && length > 0
            ? Math.Floor((now - at) / length) > Math.Floor((before - at) / length) && now >= at
            : before <= at && at < now;
}
