using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Velmora.Pack.Art;

/// <summary>A drawn picture without the empty space around it.</summary>
/// <param name="Pixels">What to place on a page.</param>
/// <param name="Width">Of the whole picture, in canvas units.</param>
/// <param name="Height">Of the whole picture, in canvas units.</param>
/// <param name="Slice">Left, top, right and bottom borders that do not stretch, in canvas units.</param>
public sealed record Picture(string Name, Drawing Pixels, float Width, float Height, float[]? Slice)
{
    /// <summary>
    /// A file's picture. If it has shapes of the class "middle" or "beside", there is a second one for both sides of it in wide windows:
    /// the picture itself lacks those of "beside", the second one those of "middle".
    /// </summary>
    public static Picture[] DrawAll(string path, string name, float scale, BuildCache cache)
    {
        var source = new SvgSource(path);
        if (!source.Root.Descendants().Any(e => (string?)e.Attribute("class") is "beside" or "middle"))
        {
            return [Draw(path, name, scale, cache)];
        }

        return [Draw(Without("beside"), name, scale, cache), Draw(Without("middle"), name + "_beside", scale, cache)];

        SvgSource Without(string kind)
        {
            var root = new XElement(source.Root);
            root.Descendants().Where(e => (string?)e.Attribute("class") == kind).Remove();
            return new SvgSource(path, root);
        }
    }

    public static Picture Draw(string path, string name, float scale, BuildCache cache)
    {
        var source = new SvgSource(path);
        var slice = ReadSlice(path, source);
        // A stretching picture stays whole, so that its borders can be counted from its edges.
        var drawing = Drawing.Of(source, source.Root, scale, trim: slice is null, cache) ?? throw new ContentException(path, "draws nothing visible");
        return new Picture(name, drawing, source.Width, source.Height, slice);
    }

    /// <param name="source">Composed of parts.</param>
    public static Picture Draw(SvgSource source, string name, float scale, BuildCache cache)
    {
        var drawing = Drawing.Of(source, source.Root, scale, trim: true, cache) ?? throw new ContentException(source.File, $"{name} draws nothing visible");
        return new Picture(name, drawing, source.Width, source.Height, null);
    }

    private static float[]? ReadSlice(string path, SvgSource source)
    {
        var file = Path.ChangeExtension(path, ".slice");
        if (!File.Exists(file))
        {
            return null;
        }

        var borders = File.ReadAllText(file).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(t => float.TryParse(t, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) ? v : -1).ToArray();
        if (borders.Length != 4 || borders.Any(b => b < 0))
        {
            throw new ContentException(file, "must hold four numbers: left top right bottom");
        }

        if (borders[0] + borders[2] > source.Width || borders[1] + borders[3] > source.Height)
        {
            throw new ContentException(file, $"the borders are wider than the picture ({source.Width} x {source.Height})");
        }

        return borders;
    }
}
