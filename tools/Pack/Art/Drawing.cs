using System.Globalization;
using System.IO.Compression;
using System.Xml.Linq;
using SkiaSharp;

namespace Velmora.Pack.Art;

/// <summary>The visible pixels of an SVG and where they lie in the whole of it.</summary>
public sealed record Drawing(string Key, SKRectI Area, byte[] Pixels)
{
    private const int Header = 16;

    public static readonly SKImageInfo Format = new(0, 0, SKColorType.Rgba8888, SKAlphaType.Premul);

    public int Width => Area.Width;

    public int Height => Area.Height;

    /// <summary>Null when nothing is visible.</summary>
    public static Drawing? Of(SvgSource source, XElement arrangement, float scale, bool trim, BuildCache cache)
    {
        var svg = arrangement.ToString(SaveOptions.DisableFormatting);
        var key = BuildCache.Key(svg, scale.ToString(CultureInfo.InvariantCulture), trim.ToString());
        var stored = cache.Get(key, () => Store(source, svg, scale, trim));
        var area = new SKRectI(BitConverter.ToInt32(stored, 0), BitConverter.ToInt32(stored, 4), BitConverter.ToInt32(stored, 8), BitConverter.ToInt32(stored, 12));
        if (area.IsEmpty)
            return null;
        var pixels = new byte[area.Width * area.Height * 4];
        using var packed = new DeflateStream(new MemoryStream(stored, Header, stored.Length - Header), CompressionMode.Decompress);
        packed.ReadExactly(pixels);
        return new Drawing(key, area, pixels);
    }

    private static byte[] Store(SvgSource source, string svg, float scale, bool trim)
    {
        using var whole = source.Draw(svg, scale);
        var area = trim ? Bounds(whole) : whole.Info.Rect;
        var stored = new MemoryStream();
        foreach (var side in new[] { area.Left, area.Top, area.Right, area.Bottom })
            stored.Write(BitConverter.GetBytes(side));
        using (var packed = new DeflateStream(stored, CompressionLevel.Fastest))
            for (var y = area.Top; y < area.Bottom; y++)
                packed.Write(whole.GetPixelSpan().Slice(y * whole.RowBytes + area.Left * 4, area.Width * 4));
        return stored.ToArray();
    }

    /// <summary>The visible pixels and one clear pixel around them, which keeps the edge soft when drawn between pixels.</summary>
    private static SKRectI Bounds(SKBitmap bitmap)
    {
        int left = int.MaxValue, top = int.MaxValue, right = -1, bottom = -1;
        var pixels = bitmap.GetPixelSpan();
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes, bitmap.Width * 4);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
                continue;
            left = Math.Min(left, first / 4);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0) / 4);
            top = Math.Min(top, y);
            bottom = y;
        }
        return right < 0 ? SKRectI.Empty : new SKRectI(Math.Max(0, left - 1), Math.Max(0, top - 1),
            Math.Min(bitmap.Width, right + 2), Math.Min(bitmap.Height, bottom + 2));
    }
}
