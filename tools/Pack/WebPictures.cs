/*
 * Makes one PNG for each XML recipe below the content's "web" folder, using SVG files from
 * "builtin/art". Write goes through the recipes one after the other: ArtOf loads the layers, the
 * cache is asked by a key of recipe and artwork, and Compose is handed over to draw the picture.
 * The PNG is written to the same relative path under the output's "web" folder.
 */
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack.Art;

namespace Velmora.Pack;

/// <summary>Pictures that a browser shows beside a shared text, put together from the game's own drawings.</summary>
internal static class WebPictures
{
    public static void Write(string contentFolder, string outFolder, BuildCache cache)
    {
        var folder = Path.Combine(contentFolder, "web");
        // Without a "web" folder the loop runs over an empty list and writes nothing.
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories) : [])
        {
            var recipe = SvgSource.Load(file);
            var layers = recipe.Elements("draw").Select(draw => (Draw: draw, Art: ArtOf(contentFolder, file, draw))).ToArray();
            var png = cache.Get(
                BuildCache.Key([recipe.ToString(), .. layers.Select(layer => layer.Art.Root.ToString())]),
                () => Compose(file, recipe, layers));
            var path = Path.ChangeExtension(Path.Combine(outFolder, "web", Path.GetRelativePath(folder, file)), ".png");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, png);
        }
    }

    private static SvgSource ArtOf(string contentFolder, string file, XElement draw)
    {
        var art = Path.Combine(contentFolder, "builtin", "art", (string?)draw.Attribute("art") + ".svg");
        // The fault names the recipe, since that is where the wrong name stands.
        return File.Exists(art) ? new SvgSource(art) : throw new ContentException(file, $"there is no drawing \"{(string?)draw.Attribute("art")}\"");
    }

    private static byte[] Compose(string file, XElement recipe, (XElement Draw, SvgSource Art)[] layers)
    {
        using var picture = SKSurface.Create(new SKImageInfo((int)Numbers(file, recipe, "width", 1)[0], (int)Numbers(file, recipe, "height", 1)[0]));
        foreach (var (draw, art) in layers)
        {
            var (at, width) = (Numbers(file, draw, "at", 2), Numbers(file, draw, "width", 1)[0]);
            // The layer keeps its proportions: art of 200 by 100 at width 50 becomes 25 high,
            // drawn at scale 0.25.
            var height = width * art.Height / art.Width;
            using var drawn = art.Draw(art.Root.ToString(SaveOptions.DisableFormatting), width / art.Width);
            // "at" gives the centre, so half the size is taken off to reach the top left corner.
            picture.Canvas.DrawBitmap(drawn, at[0] - (width / 2), at[1] - (height / 2), new SKSamplingOptions(SKFilterMode.Linear));
        }

        using var image = picture.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static float[] Numbers(string file, XElement element, string name, int count)
    {
        var parts = ((string?)element.Attribute(name) ?? "").Split(' ');
        float[] numbers = [.. parts.Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)];
        // Too few or too many values, unreadable text (NaN by now) and infinity all end in the
        // same fault.
        return numbers.Length == count && Array.TrueForAll(numbers, float.IsFinite)
            ? numbers
            : throw new ContentException(file, $"<{element.Name.LocalName}> needs {count} numbers as {name}");
    }
}
