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

    protected override void OnCreated() => Stage.MainCamera ??= this;

    protected override void OnDestroyed()
    {
        if (Stage.MainCamera == this)
        {
            Stage.MainCamera = null;
        }
    }
}
