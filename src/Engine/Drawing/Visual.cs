using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A behaviour that draws something in its object's rectangle.</summary>
public abstract class Visual : Behaviour
{
    private SKColor _color = SKColors.White;

    /// <summary>Tint, multiplied with what is drawn.</summary>
    public SKColor Color
    {
        get => _color;
        set
        {
            if (_color != value)
            {
                _color = value;
                Stage?.Invalidate();
            }
        }
    }

    /// <summary>Whether a pointer over the rectangle meets this, rather than what lies below.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>Draws into a canvas whose origin is the lower left corner of the rectangle, Y up, in the object's units.</summary>
    protected internal abstract void Draw(in DrawContext context);
}

/// <summary>What a visual needs to know while it draws.</summary>
/// <param name="Canvas">Already moved and turned to the object; Y points up, so pictures and glyphs are flipped by the helpers.</param>
/// <param name="Alpha">Opacity of the groups above, 0 to 1.</param>
public readonly record struct DrawContext(SKCanvas Canvas, float Alpha);
