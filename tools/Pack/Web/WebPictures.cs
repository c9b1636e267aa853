/*
 * Turns the XML recipes below the content's "web" folder into PNG files at matching places in the
 * output. Read expands a recipe into one write action, or one for each drawing that fits its
 * pattern, and the actions run in parallel. Each looks up its layers in WebDrawings, asks the
 * cache for the PNG by a key of recipe and versions, and passes Compose as the way to make it.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack.Art;

namespace Velmora.Pack.Web;

/// <summary>
/// Pictures that a browser shows beside a shared text, put together from the game's own drawings. A recipe makes one, or one for each
/// drawing whose name fits its pattern: what stood for the pattern's stars are the numbers {1} and {2} in the recipe, {1+1} the next.
/// </summary>
internal sealed partial class WebPictures(string outFolder, WebDrawings drawings, BuildCache cache)
{
    public static void Write(string contentFolder, string outFolder, Parts.Worlds worlds, BuildCache cache)
    {
        var folder = Path.Combine(contentFolder, "web");
        if (Directory.Exists(folder))
        {
            var pictures = new WebPictures(Path.Combine(outFolder, "web"), new WebDrawings(contentFolder, worlds, cache), cache);
            // An exception from an action reaches the caller inside an AggregateException, as the
            // actions run under PLINQ.
            Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories).SelectMany(file => pictures.Read(folder, file)).AsParallel().ForAll(write => write());
        }
    }

    private IEnumerable<Action> Read(string folder, string file)
    {
        var recipe = SvgSource.Load(file);
        var place = Path.GetRelativePath(folder, file);
        if ((string?)recipe.Attribute("each") is not { } pattern)
        {
            return [() => Write(file, recipe, Path.ChangeExtension(place, ".png"))];
        }

        var name = (string?)recipe.Attribute("name") ?? throw new ContentException(file, "makes many pictures and needs their name");
        var fitting = new Regex($"^{Regex.Escape(pattern).Replace("\\*", "([0-9]+)", StringComparison.Ordinal)}$");
        var matches = drawings.Names.Select(drawing => fitting.Match(drawing)).Where(match => match.Success).ToArray();
        // A pattern without a match is an error, so a misspelt one does not silently make nothing.
        return matches.Length == 0
            ? throw new ContentException(file, $"there is no drawing like \"{pattern}\"")
            : matches.Select(match => (Action)(() => Write(
                file, XElement.Parse(Fill(recipe.ToString(), match)), Path.Combine(Path.GetDirectoryName(place)!, Fill(name, match) + ".png"))));
    }

    /// <summary>
    /// For "w0l3/village", the text "w{1+1}-{2}" becomes "w1-3". The numbers are parsed and written
    /// anew, so leading zeros are lost.
    /// </summary>
    private static string Fill(string text, Match match) => Number().Replace(text, number =>
    {
        var value = int.Parse(match.Groups[int.Parse(number.Groups[1].Value, CultureInfo.InvariantCulture)].Value, CultureInfo.InvariantCulture);
        return (value + (number.Groups[2].Success ? 1 : 0)).ToString(CultureInfo.InvariantCulture);
    });

    private void Write(string file, XElement recipe, string place)
    {
        // Layers are looked up before the cache is asked, so a missing drawing is reported even if
        // nothing would have to be drawn.
        var layers = recipe.Elements("draw").Select(draw => (Draw: draw, Art: drawings.Find(file, (string?)draw.Attribute("art") ?? ""))).ToArray();
        // The recipe's text holds sizes and positions, the versions stand for the artwork; both
        // must be in the key, or a change would leave an old PNG in use.
        var png = cache.Get(BuildCache.KeyFor(typeof(WebPictures), [recipe.ToString(), .. layers.Select(layer => layer.Art.Version)]), () => Compose(file, recipe, layers));
        var path = Path.Combine(outFolder, place);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, png);
    }

    private static byte[] Compose(string file, XElement recipe, (XElement Draw, WebDrawing Art)[] layers)
    {
        using var picture = SKSurface.Create(new SKImageInfo((int)Numbers(file, recipe, "width", 1)[0], (int)Numbers(file, recipe, "height", 1)[0]));
        // Layers go on in the order of the recipe, later ones over earlier ones.
        foreach (var (draw, art) in layers)
        {
            var at = Numbers(file, draw, "at", 2);
            using var drawn = art.Draw(Numbers(file, draw, "width", 1)[0]);
            // "at" is the layer's centre: a bitmap of 40 by 20 at "100 50" starts at 80, 40. The
            // bitmap's real size is used, as it has whole pixels.
            picture.Canvas.DrawBitmap(drawn, at[0] - (drawn.Width / 2f), at[1] - (drawn.Height / 2f), new SKSamplingOptions(SKFilterMode.Linear));
        }

        using var image = picture.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static float[] Numbers(string file, XElement element, string name, int count)
    {
        var parts = ((string?)element.Attribute(name) ?? "").Split(' ');
        // What cannot be read becomes NaN and fails the check below, as does a missing attribute,
        // which splits into one empty part. A double space also fails, by adding a part.
        float[] numbers = [.. parts.Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)];
        return numbers.Length == count && Array.TrueForAll(numbers, float.IsFinite)
            ? numbers
            : throw new ContentException(file, $"<{element.Name.LocalName}> needs {count} numbers as {name}");
    }

    [GeneratedRegex(@"\{([12])(\+1)?\}")]
    private static partial Regex Number();
}
