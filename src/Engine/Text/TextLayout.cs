using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Glyphs of one colour, in place; no colour means the text's own.</summary>
internal readonly record struct GlyphRun(SKTextBlob Glyphs, SKColor? Color);

internal readonly record struct InlinePicture(Sprite Sprite, SKRect Place);

internal readonly record struct LinkArea(SKRect Place, string Link);

/// <summary>A text whose glyphs have found their places. The origin is the upper left corner, Y down.</summary>
internal sealed class TextLayout : IDisposable
{
    public List<GlyphRun> Runs { get; } = [];

    public List<InlinePicture> Pictures { get; } = [];

    public List<LinkArea> Links { get; } = [];

    public Vector2 Size { get; set; }

    public int Lines { get; set; }

    /// <summary>A word or number was too long for a line and goes on in the next.</summary>
    public bool BreaksWord { get; set; }

    /// <summary>It had more lines than it may have.</summary>
    public bool IsCut { get; set; }

    /// <summary>Distance from one line to the next, of the first line at least.</summary>
    public float LineHeight { get; set; }

    public void Clear()
    {
        foreach (var run in Runs)
        {
            run.Glyphs.Dispose();
        }

        Runs.Clear();
        Pictures.Clear();
        Links.Clear();
        Size = Vector2.Zero;
        Lines = 0;
        (BreaksWord, IsCut) = (false, false);
    }

    public void Dispose() => Clear();
}
