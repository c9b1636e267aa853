using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Shows what is on and below its object only inside a shape: the rectangle, with round corners if wanted, or a picture.</summary>
public sealed class Mask : Behaviour
{
    private readonly SKRoundRect _round = new();
    private float _radius;
    private Sprite? _sprite;
    private bool _inverted;

    /// <summary>Rises with every change of its shape.</summary>
    internal int Look { get; private set; }

    /// <summary>Radius of the corners.</summary>
    public float Radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>A picture whose opaque parts are the shape, stretched over the rectangle.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set => Set(ref _sprite, value);
    }

    /// <summary>Shows only what lies outside the shape: a hole.</summary>
    public bool Inverted
    {
        get => _inverted;
        set => Set(ref _inverted, value);
    }

    /// <summary>Narrows the canvas, whose origin is the upper left corner with Y down.</summary>
    internal void Begin(SKCanvas canvas)
    {
        var rectangle = SKRect.Create(Object.Size.X, Object.Size.Y);
        if (_sprite is not null)
        {
            // What lies below gathers in a layer, and the shape is cut out of it at the end.
            if (_inverted)
            {
                canvas.SaveLayer();
            }
            else
            {
                canvas.SaveLayer(rectangle, null);
            }

            return;
        }

        canvas.Save();
        var operation = _inverted ? SKClipOperation.Difference : SKClipOperation.Intersect;
        if (_radius > 0)
        {
            _round.SetRect(rectangle, _radius, _radius);
            canvas.ClipRoundRect(_round, operation, antialias: true);
        }
        else
        {
            canvas.ClipRect(rectangle, operation, antialias: true);
        }
    }

    internal void End(SKCanvas canvas, SKPaint paint, float pixelsPerUnit)
    {
        if (_sprite is { } sprite && Stage.Renderer.Pages.Find(sprite.Page) is { } page)
        {
            var size = Object.Size;
            var target = sprite.PlaceIn(SKRect.Create(size.X, size.Y));
            paint.BlendMode = _inverted ? SKBlendMode.DstOut : SKBlendMode.DstIn;
            if (!_inverted)
            {
                canvas.SaveLayer(paint);
                page.Draw(canvas, sprite, sprite.Source, target, pixelsPerUnit, null);
                canvas.Restore();
            }
            else
            {
                page.Draw(canvas, sprite, sprite.Source, target, pixelsPerUnit, paint);
            }
        }

        canvas.Restore();
    }

    /// <summary>Whether a point, counted from the upper left corner, lies where the mask lets through.</summary>
    internal bool Shows(Vector2 point)
    {
        var size = Object.Size;
        var isInside = point.X >= 0 && point.Y >= 0 && point.X <= size.X && point.Y <= size.Y;
        return isInside != _inverted;
    }

    protected override void OnDestroyed() => _round.Dispose();

    private void Set<T>(ref T field, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
        {
            field = value;
            Look++;
            Object?.Stage.Invalidate();
        }
    }
}
