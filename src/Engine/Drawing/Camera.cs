using System.Numerics;

namespace Velmora.Engine;

/// <summary>An orthographic view of the world, centred on its object.</summary>
public sealed class Camera : Behaviour
{
    private float _orthographicSize = 10.24f;

    /// <summary>Half the height of what is seen, in world units.</summary>
    public float OrthographicSize
    {
        get => _orthographicSize;
        set
        {
            _orthographicSize = value;
            Stage?.Invalidate();
        }
    }

    public float Aspect => Stage.Aspect;

    /// <summary>A point of the world as a fraction of the view: (0, 0) lower left, (1, 1) upper right.</summary>
    public Vector2 WorldToViewport(Vector2 world)
    {
        var half = new Vector2(_orthographicSize * Aspect, _orthographicSize);
        return (world - Object.WorldPosition) / (2 * half) + new Vector2(0.5f);
    }

    public Vector2 ViewportToWorld(Vector2 viewport)
    {
        var half = new Vector2(_orthographicSize * Aspect, _orthographicSize);
        return (viewport - new Vector2(0.5f)) * 2 * half + Object.WorldPosition;
    }

    /// <summary>The world position, on an interface canvas, that lies over a point of the world.</summary>
    public Vector2 WorldToCanvas(Vector2 world, Canvas canvas) =>
        canvas.Object.ToWorld(canvas.Object.RectMin + WorldToViewport(world) * canvas.Object.Size);

    protected override void OnCreated() => Stage.MainCamera ??= this;

    protected override void OnDestroyed()
    {
        if (Stage.MainCamera == this)
        {
            Stage.MainCamera = null;
        }
    }
}
