using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What keeps a screen busy, for tools that measure it.</summary>
internal sealed class PaintNotes
{
    public int Frames { get; private set; }

    public long Pixels { get; private set; }

    /// <summary>Pictures that the drawing library was too slow for.</summary>
    public int Quick { get; set; }

    /// <summary>Whose motion was the reason to paint, and how often.</summary>
    public Dictionary<string, int> Reasons { get; } = [];

    /// <summary>Pixels that each has drawn, and not copied as they were.</summary>
    public Dictionary<string, long> Drawn { get; } = [];

    public void NoteReason(Visual visual) => Reasons[Name(visual)] = Reasons.GetValueOrDefault(Name(visual)) + 1;

    public void NoteDrawn(Visual visual, SKRect pixels, SKRect hole) => Drawn[Name(visual)] = Drawn.GetValueOrDefault(Name(visual)) + (long)((pixels.Width * pixels.Height) - (hole.Width * hole.Height));

    public void NoteFrame(IReadOnlyList<SKRectI> parts)
    {
        Frames++;
        Pixels += parts.Sum(Area);
    }

    private static long Area(SKRectI part) => (long)part.Width * part.Height;

    private static string Name(Visual visual) => $"{string.Join('/', visual.Object.Path.Split('/').TakeLast(3))}:{visual.GetType().Name}";
}
