using System.Globalization;
using SkiaSharp;

namespace Velmora.Pack.Art;

/// <summary>A drawn picture without the empty space around it.</summary>
/// <param name="OffsetX">Pixels cut away at the left.</param>
/// <param name="OffsetY">Pixels cut away at the top.</param>
/// <param name="Width">Of the whole picture, in canvas units.</param>
/// <param name="Height">Of the whole picture, in canvas units.</param>
/// <param name="Slice">Left, top, right and bottom borders that do not stretch, in canvas units.</param>
public sealed record Picture(string Name, SKBitmap Pixels, int OffsetX, int OffsetY, float Width, float Height, float[]? Slice)
{
    public static Picture Draw(string path, string name, float scale)
    {
        var source = new SvgSource(path);
        var whole = source.Draw(scale);
        var slice = ReadSlice(path, source);
        var area = Bounds(whole) ?? throw new ContentException(path, "draws nothing visible");
        // A stretching picture stays whole, so that its borders can be counted from its edges.
        if (slice is not null)
            area = whole.Info.Rect;
        return new Picture(name, Cut(whole, area), area.Left, area.Top, source.Width, source.Height, slice);
    }

    /// <summary>The visible pixels and one clear pixel around them, which keeps the edge soft when drawn between pixels.</summary>
    public static unsafe SKRectI? Bounds(SKBitmap bitmap)
    {
        int left = int.MaxValue, top = int.MaxValue, right = -1, bottom = -1;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = (uint*)(bitmap.GetPixels() + y * bitmap.RowBytes);
            for (var x = 0; x < bitmap.Width; x++)
            {
                if (row[x] >> 24 == 0)
                    continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x);
                top = Math.Min(top, y);
                bottom = y;
            }
        }
        return right < 0 ? null : new SKRectI(Math.Max(0, left - 1), Math.Max(0, top - 1),
            Math.Min(bitmap.Width, right + 2), Math.Min(bitmap.Height, bottom + 2));
    }

    public static SKBitmap Cut(SKBitmap whole, SKRectI area)
    {
        if (area == whole.Info.Rect)
            return whole;
        using (whole)
        using (var part = new SKBitmap())
        {
            whole.ExtractSubset(part, area);
            return part.Copy();
        }
    }

    private static float[]? ReadSlice(string path, SvgSource source)
    {
        var file = Path.ChangeExtension(path, ".slice");
        if (!File.Exists(file))
            return null;
        var borders = File.ReadAllText(file).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(t => float.TryParse(t, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) ? v : -1).ToArray();
        if (borders.Length != 4 || borders.Any(b => b < 0))
            throw new ContentException(file, "must hold four numbers: left top right bottom");
        if (borders[0] + borders[2] > source.Width || borders[1] + borders[3] > source.Height)
            throw new ContentException(file, $"the borders are wider than the picture ({source.Width} x {source.Height})");
        return borders;
    }
}
