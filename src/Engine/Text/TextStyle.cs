using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>How a kind of text looks. The kinds are listed in the table "text_styles".</summary>
public sealed record TextStyle
{
    public static readonly TextStyle Plain = new();

    /// <summary>Family of the typeface.</summary>
    public string Font { get; init; } = "Inter";

    public float Size { get; init; } = 40;

    public int Weight { get; init; } = 600;

    /// <summary>Weight of what stands between &lt;b&gt; and &lt;/b&gt;.</summary>
    public int BoldWeight { get; init; } = 800;

    public SKColor Color { get; init; } = SKColors.White;

    /// <summary>Colour at the foot of the letters, when they run from one colour to another.</summary>
    public SKColor? ColorBelow { get; init; }

    /// <summary>How far the letters' lower edge shows: they look as thick as that. Their upper edge then catches the light.</summary>
    public float Edge { get; init; }

    /// <summary>The lower edge's colour; a darker shade of the letters' unless set.</summary>
    public SKColor? EdgeColor { get; init; }

    /// <summary>Width of the line round the letters.</summary>
    public float Outline { get; init; }

    public SKColor OutlineColor { get; init; } = new(0x3B, 0x1B, 0x52);

    /// <summary>How far right and down the shadow falls.</summary>
    public Vector2 Shadow { get; init; }

    public SKColor ShadowColor { get; init; } = new(0x3B, 0x1B, 0x52);

    /// <summary>Units between letters.</summary>
    public float Spacing { get; init; }

    /// <summary>Distance of lines as a multiple of the font's own.</summary>
    public float LineHeight { get; init; } = 1;

    public bool Wrap { get; init; } = true;

    /// <summary>Gives all digits one width, so that a counter does not shake as it runs.</summary>
    public bool EvenDigits { get; init; }

    /// <summary>The same look, larger or smaller.</summary>
    public TextStyle InSize(float size)
    {
        var scale = size / Size;
        return this with { Size = size, Outline = Outline * scale, Shadow = Shadow * scale, Edge = Edge * scale, Spacing = Spacing * scale };
    }
}
