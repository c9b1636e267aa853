/*
 * Draws into a bitmap in main memory and copies it to the window's own surface. Begin keeps one
 * bitmap, with a Skia surface over the same pixels, until the size changes; Present copies either
 * the whole of it or only the changed parts. The picture therefore outlives a frame, and a caller
 * may repaint just what has changed.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Paints a window with the processor, for machines whose graphics card cannot be used.</summary>
internal sealed unsafe class MemoryCanvas : IWindowCanvas
{
    private readonly SDL_Window* _window;
    private SDL_Surface* _memory;
    private SKSurface? _surface;

    public MemoryCanvas(SDL_Window* window)
    {
        _window = window;
        if (!OperatingSystem.IsMacOS())
        {
            // Else the window is made anew for the very graphics card that is not to be used.
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        }
    }

    public SKSurface Begin(int width, int height)
    {
        // A surface exists only together with its memory, so the first test also guards the
        // pointer.
        if (_surface is not null && _memory->w == width && _memory->h == height)
        {
            return _surface;
        }

        Release();
        _memory = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        if (_memory is null)
        {
            throw new InvalidOperationException($"No memory for a {width}x{height} window: {SDL_GetError()}");
        }

        // XRGB8888 is a packed 32-bit value, whose bytes lie as B, G, R, X on a little-endian
        // machine; that is Skia's Bgra8888, with the last byte ignored as opaque.
        var form = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        _surface = SKSurface.Create(form, _memory->pixels, _memory->pitch);
        return _surface;
    }

    public void Present(IReadOnlyList<SKRectI> parts)
    {
        // The window's own surface is made anew with every change of its size.
        var shown = SDL_GetWindowSurface(_window);
        if (shown is null || _memory is null)
        {
            return;
        }

        if (parts.Count == 0)
        {
            SDL_BlitSurface(_memory, null, shown, null);
            SDL_UpdateWindowSurface(_window);
            return;
        }

        var changed = stackalloc SDL_Rect[parts.Count];
        for (var i = 0; i < parts.Count; i++)
        {
            // Both surfaces use the window's coordinates, so each part lands where it was taken
            // from.
            changed[i] = new SDL_Rect { x = parts[i].Left, y = parts[i].Top, w = parts[i].Width, h = parts[i].Height };
            var target = changed[i];
            SDL_BlitSurface(_memory, &changed[i], shown, &target);
        }

        SDL_UpdateWindowSurfaceRects(_window, changed, parts.Count);
    }

    public void Dispose() => Release();

    private void Release()
    {
        // Skia's surface points into the memory freed below, so it goes first. Clearing both
        // fields lets Release run twice.
        _surface?.Dispose();
        _surface = null;
        if (_memory is not null)
        {
            SDL_DestroySurface(_memory);
            _memory = null;
        }
    }
}
