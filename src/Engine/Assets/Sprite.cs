using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A picture on an atlas page.</summary>
/// <param name="Source">Its pixels on the page, without the transparent border that was trimmed off.</param>
/// <param name="Offset">Pixels trimmed at the left and at the top.</param>
/// <param name="Size">Full size in canvas units.</param>
/// <param name="Scale">Pixels for one unit.</param>
/// <param name="Slice">Borders for stretching in nine parts, in units: left, top, right, bottom.</param>
public sealed record Sprite(string Name, AtlasPage Page, SKRect Source, Vector2 Offset, Vector2 Size, float Scale, SKRect? Slice)
{
    /// <summary>Known of large pictures only: whether they hide all that lies below.</summary>
    internal bool IsOpaque { get; init; }

    /// <summary>Of a stretching picture: how far from its edges, in units, it begins to hide all that lies below.</summary>
    internal SKRect? Core { get; init; }

    public override string ToString() => Name;

    /// <summary>The picture by itself, as the bytes of a PNG file.</summary>
    public byte[] ToPng()
    {
        var (width, height) = ((int)MathF.Ceiling(Size.X * Scale), (int)MathF.Ceiling(Size.Y * Scale));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.DrawImage(Page.Image, Source, PlaceIn(SKRect.Create(width, height)), Picture.Smooth);
        using var picture = surface.Snapshot();
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    /// <summary>Where the trimmed pixels go when the whole picture fills a rectangle (Y down).</summary>
    internal SKRect PlaceIn(SKRect whole)
    {
        var scaleX = whole.Width / (Size.X * Scale);
        var scaleY = whole.Height / (Size.Y * Scale);
        return SKRect.Create(
            whole.Left + (Offset.X * scaleX),
            whole.Top + (Offset.Y * scaleY),
            Source.Width * scaleX,
            Source.Height * scaleY);
    }
}
