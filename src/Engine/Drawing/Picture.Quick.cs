using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Picture
{
    /// <summary>Pixels of a plain picture that are worth a layer of their own.</summary>
    private const int LeastStraight = 200_000;

    /// <summary>What paints this picture sooner than the drawing library does; null when that is as quick, or draws what nothing else can.</summary>
    /// <param name="pixels">The part of the screen that shows it.</param>
    internal QuickPicture? FindQuick(in DrawItem item, float pixelsPerUnit, SKRectI pixels)
    {
        var isSlow = _glow || item.ToPixels is not { M12: 0, M21: 0 } || Color.WithAlpha(255) != SKColors.White
            || (QuickPicture.IsQuickest && pixels.Width * pixels.Height > LeastStraight);
        if (!isSlow || _sprite is not { } sprite || !IsInOnePiece || _silhouette || _grayscale
            || Object.Size is not { X: > 0, Y: > 0 } || item.ToPixels.GetDeterminant() == 0 || Stage.Renderer.Pages.Find(sprite.Page) is not { } page)
        {
            return null;
        }

        var target = sprite.PlaceIn(Fit(sprite, SKRect.Create(Object.Size.X, Object.Size.Y)));
        var source = sprite.Source;
        if (page.Find(sprite, ref source, target.Width * pixelsPerUnit / source.Width) is not { } image || !QuickPicture.CanPaint(image))
        {
            return null;
        }

        var toPixels = Matrix3x2.CreateTranslation(-source.Left, -source.Top)
            * Matrix3x2.CreateScale(target.Width / source.Width, target.Height / source.Height)
            * Matrix3x2.CreateTranslation(target.Left, target.Top)
            * item.ToPixels;
        return new QuickPicture(image, source, toPixels, Color, item.Alpha * Color.Alpha / 255, _glow, pixels);
    }
}
