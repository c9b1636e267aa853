using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Moves a larger content behind its own rectangle, by dragging, wheel and inertia. Add a mask to cut off what lies outside.
/// </summary>
public sealed class ScrollView : Behaviour, IDragged, IScrolled, IPointerDown
{
    private const float StopSpeed = 5f;

    private Vector2 _velocity;
    private Vector2 _pulled;
    private Vector2 _lastNormalized = new(float.NaN);
    private bool _dragging;

    /// <summary>The position changed; 0 to 1 on each axis.</summary>
    public event Action<Vector2>? ValueChanged;

    [FromTemplate] public SceneObject Content { get; set; } = null!;

    /// <summary>Makes the object as tall as its content, up to this; 0 leaves its size alone.</summary>
    public float Tallest { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public bool Inertia { get; set; } = true;

    /// <summary>Share of the speed that is left after a second of gliding.</summary>
    public float Deceleration { get; set; } = 0.1f;

    /// <summary>Units for one notch of the wheel.</summary>
    public float WheelStep { get; set; } = 160f;

    /// <summary>Where the visible part lies: (0, 0) shows the content's lower left end, (1, 1) the upper right one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (low, high) = Limits();
            var offset = Offset();
            return new Vector2(Part(offset.X, low.X, high.X), Part(offset.Y, low.Y, high.Y));
        }

        set
        {
            var (low, high) = Limits();
            _velocity = Vector2.Zero;
            MoveTo(high + (low - high) * Vector2.Clamp(value, Vector2.Zero, Vector2.One));
        }
    }

    public void OnPointerDown(PointerEvent pointer) => _velocity = Vector2.Zero;

    public void OnDragStarted(PointerEvent pointer) => _dragging = true;

    public void OnDragged(PointerEvent pointer)
    {
        var delta = Axes(Object.ToLocal(pointer.Position) - Object.ToLocal(pointer.Position - pointer.Delta));
        var over = Overshoot();
        if (over.X != 0)
        {
            delta.X *= Resistance(over.X, Object.Size.X);
        }

        if (over.Y != 0)
        {
            delta.Y *= Resistance(over.Y, Object.Size.Y);
        }

        MoveTo(Offset() + delta);
        _pulled += delta;
    }

    public void OnDragEnded(PointerEvent pointer)
    {
        _dragging = false;
        if (_pulled != Vector2.Zero)
        {
            FollowHand();
        }

        if (!Inertia)
        {
            _velocity = Vector2.Zero;
        }
    }

    public void OnScrolled(PointerEvent pointer, Vector2 notches)
    {
        // The wheel pulls the content the other way; over a row it moves the row.
        var way = Vertical ? new Vector2(notches.X, -notches.Y) : new Vector2(notches.Y != 0 ? notches.Y : notches.X, 0);
        var (low, high) = Limits();
        _velocity = Vector2.Zero;
        MoveTo(Vector2.Clamp(Offset() + Axes(way * WheelStep), low, high));
    }

    protected override void OnDisabled()
    {
        _dragging = false;
        _velocity = _pulled = Vector2.Zero;
    }

    protected override void OnLateUpdate()
    {
        if (Tallest > 0)
        {
            Object.Size = Object.Size with { Y = Math.Min(Content.Size.Y * Content.LocalScale.Y, Tallest) };
        }

        if (_dragging)
        {
            FollowHand();
        }
        else
        {
            Glide(Clock.RealDelta);
        }

        var now = NormalizedPosition;
        if (now != _lastNormalized)
        {
            _lastNormalized = now;
            ValueChanged?.Invoke(now);
        }
    }

    private static float Part(float offset, float low, float high) => high - low < 0.5f ? 1 : (high - offset) / (high - low);

    private static float Resistance(float over, float size) => size <= 0 ? 1 : Math.Max(0.08f, 0.55f - Math.Abs(over) / size);

    private Vector2 Axes(Vector2 delta) => new(Horizontal ? delta.X : 0, Vertical ? delta.Y : 0);

    /// <summary>A mouse reports many small moves in a frame, and none while it is held still.</summary>
    private void FollowHand()
    {
        _velocity = Vector2.Lerp(_velocity, _pulled / Clock.Step, 0.5f);
        _pulled = Vector2.Zero;
    }

    private void Glide(float seconds)
    {
        var over = Overshoot();
        if (over == Vector2.Zero && _velocity == Vector2.Zero)
        {
            return;
        }

        _velocity = new Vector2(GlideAxis(_velocity.X, over.X, seconds), GlideAxis(_velocity.Y, over.Y, seconds));
        var moved = Offset() + _velocity * seconds;

        // Near the edge the spring ends exactly on it.
        var (low, high) = Limits();
        if (Math.Abs(over.X) < 0.5f && Math.Abs(_velocity.X) < StopSpeed)
        {
            (_velocity.X, moved.X) = (0, Math.Clamp(moved.X, low.X, high.X));
        }

        if (Math.Abs(over.Y) < 0.5f && Math.Abs(_velocity.Y) < StopSpeed)
        {
            (_velocity.Y, moved.Y) = (0, Math.Clamp(moved.Y, low.Y, high.Y));
        }

        MoveTo(moved);
    }

    private float GlideAxis(float speed, float over, float seconds)
    {
        if (over == 0)
        {
            return Math.Abs(speed) < StopSpeed ? 0 : speed * MathF.Pow(Deceleration, seconds);
        }

        // A critically damped spring back to the edge.
        const float Stiffness = 16f;
        return speed + (-Stiffness * Stiffness * over - 2 * Stiffness * speed) * seconds;
    }

    /// <summary>Lower left corner of the content from that of the view.</summary>
    private Vector2 Offset() => Content.LocalPosition - Content.Pivot * Content.Size * Content.LocalScale - ViewMin();

    private Vector2 ViewMin() => Content.Parent == Object ? Object.RectMin : Content.Parent!.RectMin;

    /// <summary>Where it does not scroll, the content stays as its layout has placed it.</summary>
    private void MoveTo(Vector2 offset) => Content.LocalPosition += Axes(offset - Offset());

    /// <summary>Content that fits lies at the left and at the top.</summary>
    private (Vector2 Low, Vector2 High) Limits()
    {
        var room = Object.Size - Content.Size * Content.LocalScale;
        return (new Vector2(Math.Min(room.X, 0), room.Y), new Vector2(0, Math.Max(room.Y, 0)));
    }

    private Vector2 Overshoot()
    {
        var (low, high) = Limits();
        var offset = Offset();
        return Axes(offset - Vector2.Clamp(offset, low, high));
    }
}
