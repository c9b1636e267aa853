using System.Text.Json.Nodes;
using SkiaSharp;

namespace Velmora.Pack.Art;

/// <summary>Pictures laid out on common pages, which lie in the cache.</summary>
public sealed record Atlas(IReadOnlyList<(string File, string Key)> Pages, JsonObject Index)
{
    private const int PageSize = 2048;

    // Larger pictures would waste most of a shared page.
    private const int Large = 1000;

    // Of pixels: smaller ones hide too little of a screen to leave out what lies below.
    private const int Covering = 1_000_000;

    // The pixels around a picture repeat its edge. Places are multiples of this too, so that neighbours stay apart
    // in copies of the page a quarter as large.
    private const int Border = 4;

    private sealed record Placed(Picture Picture, int X, int Y);

    /// <param name="pictures">What to lay out.</param>
    /// <param name="isSmall">A third of the size for a loss that no eye finds, but slower to decode: for what is not needed at the start.</param>
    /// <param name="withHalves">Adds every page at half its size too: a small window shows little else, and gets it in a quarter of the time and memory.</param>
    /// <param name="cache">Keeps the pages.</param>
    public static Atlas Build(IEnumerable<Picture> pictures, bool isSmall, bool withHalves, BuildCache cache)
    {
        var pages = new List<(SkylinePage? Shared, List<Placed> Placed)>();
        foreach (var picture in pictures.OrderByDescending(p => p.Pixels.Height).ThenBy(p => p.Name, StringComparer.Ordinal))
        {
            if (picture.Pixels.Width > Large || picture.Pixels.Height > Large)
            {
                pages.Add((null, [new Placed(picture, Border, Border)]));
            }
            else
            {
                Place(picture, pages);
            }
        }

        var sprites = pages.SelectMany((page, number) => page.Placed.Select(p => (number, p)))
            .OrderBy(s => s.p.Picture.Name, StringComparer.Ordinal)
            .Select(s => KeyValuePair.Create(s.p.Picture.Name, (JsonNode?)Describe(s.p, s.number)));
        var files = pages.Select((p, i) => (Page: p, File: $"{i}.{(isSmall ? "webp" : "png")}")).AsParallel().AsOrdered()
            .Select(p =>
            {
                var key = Key(p.Page.Placed, isSmall);
                cache.Open(key, () => Encode(p.Page.Placed, isSmall)).Dispose();
                return (p.File, key);
            }).ToList();
        var halves = !withHalves ? [] : files.AsParallel().AsOrdered()
            .Select(p =>
            {
                var key = BuildCache.Key("half", p.key);
                cache.Open(key, () => EncodeHalf(cache.Open(p.key), isSmall)).Dispose();
                return (File: $"half/{p.File}", key);
            }).ToList();
        return new Atlas([.. files, .. halves], new JsonObject
        {
            ["pages"] = new JsonArray([.. files.Select(f => (JsonNode)f.File)]),
            ["sprites"] = new JsonObject(sprites),
        });
    }

    private static void Place(Picture picture, List<(SkylinePage? Shared, List<Placed> Placed)> pages)
    {
        var (width, height) = (Room(picture.Pixels.Width), Room(picture.Pixels.Height));
        foreach (var (shared, placed) in pages)
        {
            if (shared?.Add(width, height) is not { } spot)
            {
                continue;
            }

            placed.Add(new Placed(picture, spot.X + Border, spot.Y + Border));
            return;
        }
        var page = new SkylinePage(PageSize);
        var first = page.Add(width, height)!.Value;
        pages.Add((page, [new Placed(picture, first.X + Border, first.Y + Border)]));
    }

    private static int Room(int pixels) => (pixels + 3 * Border - 1) / Border * Border;

    private static JsonObject Describe(Placed placed, int page)
    {
        var picture = placed.Picture;
        var sprite = new JsonObject
        {
            ["page"] = page,
            ["x"] = placed.X,
            ["y"] = placed.Y,
            ["w"] = picture.Pixels.Width,
            ["h"] = picture.Pixels.Height,
            ["ox"] = picture.Pixels.Area.Left,
            ["oy"] = picture.Pixels.Area.Top,
            ["width"] = picture.Width,
            ["height"] = picture.Height,
        };
        if (picture.Pixels.Width * picture.Pixels.Height >= Covering && picture.Pixels.IsOpaque)
        {
            sprite["opaque"] = true;
        }

        if (picture.Slice is { } slice)
        {
            sprite["slice"] = new JsonArray([.. slice.Select(s => (JsonNode)s)]);
        }

        return sprite;
    }

    private static string Key(List<Placed> placed, bool isSmall) => BuildCache.Key([isSmall.ToString(), .. placed.Select(p => $"{p.Picture.Pixels.Key} {p.X} {p.Y}")]);

    private static byte[] Encode(List<Placed> placed, bool isSmall)
    {
        var width = placed.Max(p => p.X + p.Picture.Pixels.Width + Border);
        var height = placed.Max(p => p.Y + p.Picture.Pixels.Height + Border);
        using var page = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(page))
        using (var paint = new SKPaint { BlendMode = SKBlendMode.Src })
        {
            canvas.Clear(SKColors.Transparent);
            foreach (var (picture, x, y) in placed)
            {
                var (w, h) = (picture.Pixels.Width, picture.Pixels.Height);
                using var image = SKImage.FromPixelCopy(Drawing.Format.WithSize(w, h), picture.Pixels.Read(), w * 4);
                // From the farthest shift to the exact place on top: what shows around it is the repeated edge.
                for (var far = Border; far > 0; far--)
                {
                    foreach (var (dx, dy) in new[] { (-1, -1), (1, -1), (-1, 1), (1, 1), (-1, 0), (1, 0), (0, -1), (0, 1) })
                    {
                        canvas.DrawImage(image, x + dx * far, y + dy * far, new SKSamplingOptions(SKFilterMode.Nearest), paint);
                    }
                }

                canvas.DrawImage(image, x, y, new SKSamplingOptions(SKFilterMode.Nearest), paint);
            }
        }
        return Encode(page, isSmall);
    }

    private static byte[] EncodeHalf(Stream page, bool isSmall)
    {
        using (page)
        using (var whole = SKImage.FromEncodedData(page))
        using (var half = new SKBitmap((whole.Width + 1) / 2, (whole.Height + 1) / 2, SKColorType.Rgba8888, SKAlphaType.Premul))
        {
            using (var canvas = new SKCanvas(half))
            {
                canvas.Clear(SKColors.Transparent);
                canvas.Scale(0.5f);
                canvas.DrawImage(whole, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
            }
            return Encode(half, isSmall);
        }
    }

    private static byte[] Encode(SKBitmap page, bool isSmall)
    {
        using var pixels = page.PeekPixels();
        using var encoded = (isSmall
            ? pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 92))
            : pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub | SKPngEncoderFilterFlags.Up, 4)))
            ?? throw new InvalidOperationException($"a page of {page.Width} x {page.Height} pixels could not be written");
        return encoded.ToArray();
    }
}
