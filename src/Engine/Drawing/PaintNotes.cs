using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What keeps a screen busy, for tools that measure it.</summary>
internal sealed class PaintNotes
{
    public int Frames { get; private set; }

    public long Pixels { get; private set; }

    /// <summary>Whose motion was the reason to paint, and how often.</summary>
    public Dictionary<string, int> Reasons { get; } = [];

    /// <summary>Whose places were painted anew, in pixels.</summary>
    public Dictionary<string, long> Changes { get; } = [];

    public void NoteReason(Visual visual) => Reasons[Name(visual)] = Reasons.GetValueOrDefault(Name(visual)) + 1;

    public void NoteChange(Visual visual, SKRectI pixels) => Changes[Name(visual)] = Changes.GetValueOrDefault(Name(visual)) + Area(pixels);

    public void NoteFrame(IReadOnlyList<SKRectI> parts)
    {
        Frames++;
        Pixels += parts.Sum(Area);
    }

    private static long Area(SKRectI part) => (long)part.Width * part.Height;

    private static string Name(Visual visual) => $"{string.Join('/', visual.Object.Path.Split('/').TakeLast(3))}:{visual.GetType().Name}";
}
