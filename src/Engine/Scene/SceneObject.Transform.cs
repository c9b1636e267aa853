using System.Numerics;

namespace Velmora.Engine;

/// <summary>Where something stands in the world: position, rotation in degrees, scale.</summary>
public readonly record struct Pose(Vector2 Position, float Rotation, Vector2 Scale);

/// <summary>
/// The object's place. Y points up. An object has a rectangle: its anchors are fractions of the parent's
/// rectangle, its pivot is the point of its own rectangle that the position names and rotation turns about.
/// </summary>
public sealed partial class SceneObject
{
    private static readonly Vector2 Half = new(0.5f, 0.5f);

    private Vector2 _anchorMin = Half;
    private Vector2 _anchorMax = Half;
    private Vector2 _pivot = Half;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta;
    private Vector2 _scale = Vector2.One;
    private float _rotation;

    private bool _dirty = true;
    private Vector2 _size;
    private Vector2 _anchorPoint;
    private Matrix3x2 _world = Matrix3x2.Identity;

    /// <summary>Lower left anchor, as a fraction of the parent's rectangle.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Change(ref _anchorMin, value); }

    /// <summary>Upper right anchor.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Change(ref _anchorMax, value); }

    public Vector2 Pivot { get => _pivot; set => Change(ref _pivot, value); }

    /// <summary>Position of the pivot from the anchors.</summary>
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Change(ref _anchoredPosition, value); }

    /// <summary>Size beyond the distance of the anchors; with both anchors in one place, the size itself.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Change(ref _sizeDelta, value); }

    public Vector2 LocalScale { get => _scale; set => Change(ref _scale, value); }

    /// <summary>Degrees, counter-clockwise; may pass 360.</summary>
    public float LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation != value)
            {
                _rotation = value;
                MarkMoved();
            }
        }
    }

    /// <summary>The size of the object's rectangle. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            Refresh();
            return _size;
        }

        set => SizeDelta = value - (_anchorMax - _anchorMin) * (Parent?.Size ?? Vector2.Zero);
    }

    /// <summary>Position of the pivot from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Refresh();
            return _anchorPoint + _anchoredPosition;
        }

        set
        {
            Refresh();
            AnchoredPosition = value - _anchorPoint;
        }
    }

    public Vector2 WorldPosition
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    /// <summary>From this object's own space to the world.</summary>
    public Matrix3x2 WorldMatrix
    {
        get
        {
            Refresh();
            return _world;
        }
    }

    /// <summary>Position, rotation and scale in the world. Skew, which uneven scales above can cause, is not kept.</summary>
    public Pose WorldPose
    {
        get
        {
            var m = WorldMatrix;
            var scaleX = MathF.Sqrt(m.M11 * m.M11 + m.M12 * m.M12);
            var scaleY = scaleX == 0 ? 0 : m.GetDeterminant() / scaleX;
            return new Pose(m.Translation, MathF.Atan2(m.M12, m.M11) * 180f / MathF.PI, new Vector2(scaleX, scaleY));
        }

        set
        {
            var parent = Parent?.WorldPose ?? new Pose(Vector2.Zero, 0, Vector2.One);
            WorldPosition = value.Position;
            LocalRotation = value.Rotation - parent.Rotation;
            LocalScale = new Vector2(
                parent.Scale.X == 0 ? 0 : value.Scale.X / parent.Scale.X,
                parent.Scale.Y == 0 ? 0 : value.Scale.Y / parent.Scale.Y);
        }
    }

    /// <summary>Lower left corner of the rectangle in the object's own space, whose origin is the pivot.</summary>
    public Vector2 RectMin => -_pivot * Size;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, WorldMatrix);

    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(world, inverse) : Vector2.Zero;

    /// <summary>Whether a world point lies in the rectangle.</summary>
    public bool Contains(Vector2 world)
    {
        var p = ToLocal(world) - RectMin;
        return p.X >= 0 && p.Y >= 0 && p.X <= Size.X && p.Y <= Size.Y;
    }

    /// <summary>Fills the parent's rectangle, less a margin on each side.</summary>
    public void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new Vector2(-left - right, -top - bottom);
        AnchoredPosition = new Vector2(
            left * (1 - _pivot.X) - right * _pivot.X,
            bottom * (1 - _pivot.Y) - top * _pivot.Y);
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field != value)
        {
            field = value;
            MarkMoved();
        }
    }

    private void MarkMoved()
    {
        Stage.Invalidate();
        MarkDirty();
    }

    private void MarkDirty()
    {
        // Below a dirty object everything is dirty already: reading a child refreshes its parents first.
        if (_dirty)
        {
            return;
        }

        _dirty = true;
        foreach (var child in _children)
        {
            child.MarkDirty();
        }
    }

    private void Refresh()
    {
        if (!_dirty)
        {
            return;
        }

        var parentSize = Vector2.Zero;
        var parentWorld = Matrix3x2.Identity;
        var parentPivot = Vector2.Zero;
        if (Parent is { } parent)
        {
            parent.Refresh();
            parentSize = parent._size;
            parentWorld = parent._world;
            parentPivot = parent._pivot;
        }

        _size = (_anchorMax - _anchorMin) * parentSize + _sizeDelta;
        _anchorPoint = (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parentPivot) * parentSize;
        var position = _anchorPoint + _anchoredPosition;
        var (sin, cos) = _rotation == 0 ? (0f, 1f) : MathF.SinCos(_rotation * MathF.PI / 180f);
        var local = new Matrix3x2(
            cos * _scale.X, sin * _scale.X,
            -sin * _scale.Y, cos * _scale.Y,
            position.X, position.Y);
        _world = local * parentWorld;
        _dirty = false;
    }
}
