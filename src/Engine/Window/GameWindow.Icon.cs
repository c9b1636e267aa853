/*
 * Draws the sprite named in the options into a small square and hands it to SDL as the window's
 * icon; Step calls this once, when the step count reaches IconStep.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

public sealed unsafe partial class GameWindow
{
    private const int IconSize = 128;

    private void ShowIcon()
    {
        if (_options.Icon.Length == 0 || _stage.Assets.Sprite(_options.Icon) is not { } sprite)
        {
            return;
        }

        using var picture = new SKBitmap(new SKImageInfo(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using (var surface = SKSurface.Create(new SKImageInfo(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Premul)))
        {
            // The half-size page is drawn from, so the place on the full page is halved too: 200
            // becomes 100.
            var (at, size) = (sprite.Source.Location, sprite.Source.Size);
            surface.Canvas.DrawImage(
                sprite.Page.Half, SKRect.Create(at.X / 2, at.Y / 2, size.Width / 2, size.Height / 2), sprite.PlaceIn(SKRect.Create(IconSize, IconSize)), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            using var drawn = surface.Snapshot();
            drawn.ReadPixels(picture.Info, picture.GetPixels());
        }

        // Skia names the bytes in order, SDL from the highest bit, so both names mean the same
        // layout on little-endian machines. The surface borrows the picture's memory and must be
        // destroyed before it.
        var icon = SDL_CreateSurfaceFrom(IconSize, IconSize, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(), picture.RowBytes);
        if (icon is null || !SDL_SetWindowIcon(_window, icon))
        {
            Log.Info($"The window has no icon: {SDL_GetError()}");
        }

        SDL_DestroySurface(icon);
    }
}
