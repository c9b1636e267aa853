/*
 * Reads an SVG file, refuses what would go missing when drawn, and renders it to bitmaps. Both
 * constructors end in the same checks: the root's name, then the references, then the size, so an
 * instance that exists has passed them. Draw takes its SVG text from the caller and uses the
 * instance only for the size and for the file to name in errors. Bad content is reported as
 * ContentException.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Velmora.Pack.Art;

/// <summary>A checked SVG file that can be drawn whole or in parts.</summary>
public sealed partial class SvgSource
{
    public SvgSource(string path)
        : this(path, Load(path))
    {
    }

    /// <param name="path">The file to blame.</param>
    /// <param name="root">A picture composed from it.</param>
    public SvgSource(string path, XElement root)
    {
        File = path;
        Root = root;
        if (Root.Name.LocalName != "svg")
        {
            throw new ContentException(path, $"the root element is <{Root.Name.LocalName}>, not <svg>");
        }

        CheckReferences();
        (Width, Height) = ReadSize();
    }

    public string File { get; }

    public XElement Root { get; }

    /// <summary>In canvas units.</summary>
    public float Width { get; }

    public float Height { get; }

    /// <summary>Draws the file's text, or another arrangement of its elements, at so many pixels for a unit.</summary>
    public SKBitmap Draw(string text, float scale)
    {
        using var svg = new SKSvg();
        SKPicture? picture;
        try
        {
            picture = svg.FromSvg(text);
        }
        catch (Exception e)
        {
            throw new ContentException(File, $"cannot be drawn: {e.Message}", e);
        }
        if (picture is null || picture.CullRect.IsEmpty)
        {
            throw new ContentException(File, "has nothing to draw");
        }

        // Sizes are rounded up and at least one pixel: 10 units at a scale of 1.25 give 13 pixels.
        // The caller owns the bitmap and has to dispose of it.
        var bitmap = new SKBitmap(Math.Max(1, (int)MathF.Ceiling(Width * scale)), Math.Max(1, (int)MathF.Ceiling(Height * scale)),
            Drawing.Format.ColorType, Drawing.Format.AlphaType);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        // The picture's own bounds are stretched to the declared size, and the translation below
        // brings their corner to 0, 0. With a Width of 10, a scale of 2 and bounds 40 wide, the
        // factor is 0.5.
        canvas.Scale(Width * scale / picture.CullRect.Width, Height * scale / picture.CullRect.Height);
        canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    public static XElement Load(string path)
    {
        try
        {
            // SetLineInfo is what lets Fault name the line of an element.
            return XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentException(path, e.Message, e);
        }
    }

    private (float, float) ReadSize()
    {
        // The third and fourth numbers of the viewBox stand in for a missing width or height: "0 0
        // 64 32" gives 64 by 32. An attribute that is there but unreadable does not fall back to
        // the viewBox.
        var viewBox = ((string?)Root.Attribute("viewBox"))?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var width = Number((string?)Root.Attribute("width") ?? viewBox?.ElementAtOrDefault(2));
        var height = Number((string?)Root.Attribute("height") ?? viewBox?.ElementAtOrDefault(3));
        return width is > 0 and <= 4096 && height is > 0 and <= 4096
            ? (width.Value, height.Value)
            : throw new ContentException(File, "needs a width and height, or a viewBox, between 0 and 4096 units");
    }

    /// <summary>
    /// "64px" gives 64; null, "50%" or another unit gives null, which ReadSize refuses.
    /// </summary>
    private static float? Number(string? text) =>
        float.TryParse(text?.Replace("px", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>What a browser or the drawing library would pass over in silence.</summary>
    private void CheckReferences()
    {
        var ids = Root.DescendantsAndSelf().Attributes("id").Select(a => a.Value).ToHashSet();
        foreach (var element in Root.Descendants())
        {
            if (element.Name.LocalName is "text" or "image")
            {
                throw Fault(element, $"<{element.Name.LocalName}> is not allowed: draw shapes, and leave words to the game's texts");
            }

            foreach (var attribute in element.Attributes())
            {
                // An href in any namespace counts as an id, so a link to another file fails too,
                // because its address is not among the ids. Other attributes are searched for
                // url(#...).
                var wanted = attribute.Name.LocalName == "href" ? [attribute.Value.TrimStart('#')]
                    : Reference().Matches(attribute.Value).Select(m => m.Groups[1].Value);
                foreach (var id in wanted.Where(id => !ids.Contains(id)))
                {
                    throw Fault(element, $"<{element.Name.LocalName}> refers to \"{id}\", which is not in the file");
                }
            }
        }
    }

    /// <summary>
    /// Elements composed in code carry no line information, and then the message stands without a
    /// line.
    /// </summary>
    private ContentException Fault(XElement element, string message) =>
        new(File, element is IXmlLineInfo line && line.HasLineInfo() ? $"line {line.LineNumber}: {message}" : message);

    [GeneratedRegex("""url\(['"]?#([^)'"]+)""")]
    private static partial Regex Reference();
}
