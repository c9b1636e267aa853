using System.Numerics;

namespace Velmora.Engine;

/// <summary>Lets what is pressed give way and spring back, with a sound.</summary>
public sealed class Squash : Behaviour, IPointerDown, IPointerUp
{
    private const float Stiffness = 900;
    private const float Damping = 26;

    private Vector2 _restScale;
    private float _depth;
    private float _speed;
    private bool _isPressed;
    private bool _isMoving;

    /// <summary>What gives way; the object itself unless set.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Part of the size that is lost when pressed.</summary>
    public float Depth { get; set; } = 0.08f;

    /// <summary>Heard on the press; empty for none.</summary>
    public string Sound { get; set; } = "";

    public void OnPointerDown(PointerEvent pointer)
    {
        if (Object.Get<Widget>() is { CanAnswer: false })
        {
            return;
        }

        Begin();
        _isPressed = true;
        if (Sound.Length > 0)
        {
            Stage.Sound.PlayOnce(Sound);
        }
    }

    public void OnPointerUp(PointerEvent pointer) => _isPressed = false;

    protected override void OnUpdate()
    {
        if (!_isMoving)
        {
            return;
        }

        var seconds = Clock.RealDelta;
        var wanted = _isPressed ? Depth : 0;
        _speed += ((wanted - _depth) * Stiffness - _speed * Damping) * seconds;
        _depth += _speed * seconds;
        if (!_isPressed && MathF.Abs(_depth) < 0.001f && MathF.Abs(_speed) < 0.02f)
        {
            End();
            return;
        }

        // Flatter than narrow: it looks soft.
        (Target ?? Object).LocalScale = _restScale * new Vector2(1 - _depth * 0.8f, 1 - _depth * 1.2f);
    }

    protected override void OnDisabled()
    {
        if (_isMoving)
        {
            End();
        }
    }

    private void Begin()
    {
        if (!_isMoving)
        {
            _restScale = (Target ?? Object).LocalScale;
            _isMoving = true;
        }

        // The first frame shows it already.
        _speed = MathF.Max(_speed, Depth * 25);
    }

    private void End()
    {
        _isMoving = _isPressed = false;
        (_depth, _speed) = (0, 0);
        (Target ?? Object).LocalScale = _restScale;
    }
}
