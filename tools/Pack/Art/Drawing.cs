/*
 * Renders an SVG arrangement once and keeps its cropped pixels in the build cache, so that a
 * Drawing carries only the key, the area and an opacity flag. Of opens the cache entry, which
 * Store fills when needed, and reads just its header; Read later unpacks the pixels from the same
 * entry. Both depend on the exact layout that Store writes.
 */
using System.Globalization;
using System.IO.Compression;
using System.Xml.Linq;
using SkiaSharp;

namespace Velmora.Pack.Art;

/// <summary>The visible pixels of an SVG and where they lie in the whole of it. They stay in the cache until they are read: all at once would fill gigabytes.</summary>
public sealed record Drawing(string Key, SKRectI Area, bool IsOpaque, BuildCache Cache)
{
    /// <summary>
    /// Four integers of 4 bytes for the area and one byte for the opacity flag, which Read skips to
    /// reach the packed pixels.
    /// </summary>
    private const int Header = 17;

    /// <summary>
    /// Has no size of its own: users add one with WithSize.
    /// </summary>
    public static readonly SKImageInfo Format = new(0, 0, SKColorType.Rgba8888, SKAlphaType.Premul);

    public int Width => Area.Width;

    public int Height => Area.Height;

    /// <summary>Null when nothing is visible.</summary>
    public static Drawing? Of(SvgSource source, XElement arrangement, float scale, bool trim, BuildCache cache)
    {
        var svg = arrangement.ToString(SaveOptions.DisableFormatting);
        // The invariant culture keeps the key the same whatever the machine's language.
        var key = BuildCache.Key(svg, scale.ToString(CultureInfo.InvariantCulture), trim.ToString());
        using var stored = new BinaryReader(cache.Open(key, () => Store(source, svg, scale, trim)));
        // The order left, top, right, bottom and then the flag must match the one in Store.
        var area = new SKRectI(stored.ReadInt32(), stored.ReadInt32(), stored.ReadInt32(), stored.ReadInt32());
        return area.IsEmpty ? null : new Drawing(key, area, stored.ReadBoolean(), cache);
    }

    /// <summary>The whole picture as a file that any program can show.</summary>
    public static byte[] Png(SvgSource source, BuildCache cache)
    {
        var svg = source.Root.ToString(SaveOptions.DisableFormatting);
        return cache.Get(BuildCache.Key(svg, nameof(Png)), () =>
        {
            using var whole = source.Draw(svg, 1);
            using var png = whole.Encode(SKEncodedImageFormat.Png, 100);
            return png.ToArray();
        });
    }

    /// <summary>The pixels, row by row.</summary>
    public byte[] Read()
    {
        using var stored = Cache.Open(Key);
        stored.Position = Header;
        using var packed = new DeflateStream(stored, CompressionMode.Decompress);
        // Only the size of the area matters here, so a copy of the record with a moved area still
        // reads properly, but one of another size would not match the stored rows.
        var pixels = new byte[Area.Width * Area.Height * 4];
        packed.ReadExactly(pixels);
        return pixels;
    }

    private static byte[] Store(SvgSource source, string svg, float scale, bool trim)
    {
        using var whole = source.Draw(svg, scale);
        var area = trim ? Bounds(whole) : whole.Info.Rect;
        var stored = new MemoryStream();
        foreach (var side in new[] { area.Left, area.Top, area.Right, area.Bottom })
        {
            stored.Write(BitConverter.GetBytes(side));
        }

        stored.WriteByte(IsCovered(whole, area) ? (byte)1 : (byte)0);
        // The inner block closes the packer before ToArray, as its last bytes are written only
        // then. A closed MemoryStream can still give its array.
        using (var packed = new DeflateStream(stored, CompressionLevel.Fastest))
        {
            for (var y = area.Top; y < area.Bottom; y++)
            {
                // Copies row by row, because only the columns of the area are wanted and a row in
                // memory may be longer than its pixels.
                packed.Write(whole.GetPixelSpan().Slice(y * whole.RowBytes + area.Left * 4, area.Width * 4));
            }
        }

        return stored.ToArray();
    }

    /// <summary>
    /// Looks at the fourth byte of each pixel, its alpha, and stops at the first below 255. A clear
    /// margin left by Bounds is therefore enough to make a picture count as not opaque.
    /// </summary>
    private static bool IsCovered(SKBitmap bitmap, SKRectI area)
    {
        var pixels = bitmap.GetPixelSpan();
        for (var y = area.Top; y < area.Bottom; y++)
        {
            for (var x = area.Left; x < area.Right; x++)
            {
                if (pixels[y * bitmap.RowBytes + x * 4 + 3] < 255)
                {
                    return false;
                }
            }
        }

        return true;
    }

    /// <summary>The visible pixels and one clear pixel around them, which keeps the edge soft when drawn between pixels.</summary>
    private static SKRectI Bounds(SKBitmap bitmap)
    {
        int left = int.MaxValue, top = int.MaxValue, right = -1, bottom = -1;
        var pixels = bitmap.GetPixelSpan();
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes, bitmap.Width * 4);
            // Searches bytes, not pixels, so the result is divided by 4: byte 43 belongs to column
            // 10.
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
            {
                continue;
            }

            left = Math.Min(left, first / 4);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0) / 4);
            top = Math.Min(top, y);
            bottom = y;
        }
        // Right and bottom are exclusive, so they grow by 2: one to include the last pixel and one
        // for the clear margin. Columns 10 to 19 give 9 to 21, a width of 12. At the bitmap's edge
        // the margin is cut off.
        return right < 0 ? SKRectI.Empty : new SKRectI(Math.Max(0, left - 1), Math.Max(0, top - 1),
            Math.Min(bitmap.Width, right + 2), Math.Min(bitmap.Height, bottom + 2));
    }
}
