using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A behaviour that draws something in its object's rectangle.</summary>
public abstract class Visual : Behaviour
{
    private SKColor _color = SKColors.White;

    /// <summary>Rises with every change of its looks.</summary>
    internal int LookVersion { get; private set; }

    internal ShownState LastShown;

    /// <summary>It was drawn before.</summary>
    internal bool IsPrepared { get; set; }

    /// <summary>Tint, multiplied with what is drawn.</summary>
    public virtual SKColor Color
    {
        get => _color;
        set
        {
            if (_color != value)
            {
                _color = value;
                Changed();
            }
        }
    }

    /// <summary>Whether a pointer over the rectangle meets this, rather than what lies below.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>True: <see cref="Draw"/> gets a canvas whose origin is the upper left corner of the rectangle, Y down.</summary>
    protected internal virtual bool DrawsDown => false;

    /// <summary>How far the drawing may reach beyond the rectangle, in its units. What is known to lie off the screen is not drawn.</summary>
    protected internal virtual float Overflow => float.PositiveInfinity;

    /// <summary>Whether its light is added to what lies below, instead of covering it.</summary>
    internal virtual bool Glows => false;

    /// <summary>How far from each edge of its rectangle it begins to hide all that lies below; null when everything shines through.</summary>
    internal virtual SKRect? Core => null;

    /// <summary>Whether its looks change so gently that a few steps more or less go unseen.</summary>
    internal virtual bool IsCalm => false;

    /// <summary>Draws into a canvas whose origin is the lower left corner of the rectangle, Y up, in the object's units.</summary>
    protected internal abstract void Draw(in DrawContext context);

    /// <summary>Whether a point, counted from the lower left corner, meets this visual.</summary>
    protected internal virtual bool IsHit(Vector2 point)
    {
        var size = Object.Size;
        return point.X >= 0 && point.Y >= 0 && point.X <= size.X && point.Y <= size.Y;
    }

    /// <summary>Says that this will look different in the next frame. Only what says so is painted anew.</summary>
    protected void Changed()
    {
        LookVersion++;
        Object?.Stage.Invalidate();
    }
}

/// <summary>What a visual needs to know while it draws.</summary>
/// <param name="Canvas">Already moved and turned to the object.</param>
/// <param name="Alpha">Opacity of the groups above, 0 to 1.</param>
/// <param name="Scale">Pixels of the screen for one unit.</param>
public readonly record struct DrawContext(SKCanvas Canvas, float Alpha, float Scale);
