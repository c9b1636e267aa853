/*
 * Draws a window through an OpenGL context that SDL makes and Skia paints with. Prepare has to run
 * before the window is created, since SDL reads these attributes then; TryMake makes the context
 * for that window and either hands it on to a new canvas or destroys it and returns null. For each
 * frame Begin gives the surface, which is kept until the size changes, and Present sends the
 * drawing to the card and swaps the buffers. Dispose frees the surface and both contexts, but not
 * the window.
 */
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Paints a window with the graphics card.</summary>
internal sealed unsafe class GlCanvas : IWindowCanvas
{
    private const uint Rgba8 = 0x8058;

    /// <summary>Room on the card for the atlases of a whole screen.</summary>
    private const long CardMemory = 512L << 20;

    private static readonly string[] SoftwareRenderers = ["llvmpipe", "softpipe", "swrast", "swiftshader", "software"];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _gl;
    private readonly GRContext _context;
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;

    private GlCanvas(SDL_Window* window, SDL_GLContextState* gl, GRContext context)
    {
        _window = window;
        _gl = gl;
        _context = context;
        _context.SetResourceCacheLimit(CardMemory);
        // Swaps wait for the monitor's refresh, so Present can hold the calling thread for up to a
        // frame.
        SDL_GL_SetSwapInterval(1);
    }

    /// <summary>Asks for a context before the window exists; the window is made for it.</summary>
    public static void Prepare()
    {
        // Clears whatever an earlier attempt has set, so that only the values below count.
        SDL_GL_ResetAttributes();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Null, with the reason logged, when the window cannot be painted this way.</summary>
    /// <param name="evenPlayed">Also takes a card that the processor plays, which draws slower than the processor itself.</param>
    public static GlCanvas? TryMake(SDL_Window* window, bool evenPlayed)
    {
        var gl = SDL_GL_CreateContext(window);
        if (gl is null)
        {
            Log.Info($"No graphics card to draw with: {SDL_GetError()}.");
            return null;
        }

        if (!evenPlayed && IsPlayed())
        {
            SDL_GL_DestroyContext(gl);
            return null;
        }

        using var entry = GRGlInterface.Create(name => SDL_GL_GetProcAddress(name));
        if (entry is not null && GRContext.CreateGl(entry) is { } context)
        {
            return new GlCanvas(window, gl, context);
        }

        Log.Info("The graphics card lacks what drawing needs.");
        SDL_GL_DestroyContext(gl);
        return null;
    }

    /// <summary>
    /// Compares the name that the driver gives its renderer with the known software ones, ignoring
    /// case. It needs the current context that TryMake has just made. Without a name the text is
    /// empty, nothing matches, and the card counts as real.
    /// </summary>
    private static bool IsPlayed()
    {
        const uint Renderer = 0x1F01;
        var getString = (delegate* unmanaged[Cdecl]<uint, byte*>)SDL_GL_GetProcAddress("glGetString"u8);
        var name = getString is null ? "" : Marshal.PtrToStringUTF8((nint)getString(Renderer)) ?? "";
        return SoftwareRenderers.Any(known => name.Contains(known, StringComparison.OrdinalIgnoreCase));
    }

    public SKSurface Begin(int width, int height)
    {
        if (_surface is not null && _target is { } target && target.Width == width && target.Height == height)
        {
            return _surface;
        }

        // The surface draws into the target, so it goes first.
        _surface?.Dispose();
        _target?.Dispose();
        // Framebuffer 0 is the window's own; the 8 stencil bits match what Prepare asks for.
        // OpenGL counts its rows from the bottom, hence the BottomLeft origin below.
        _target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        _surface = SKSurface.Create(_context, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"The window's {width}x{height} surface cannot be drawn on.");
        return _surface;
    }

    public void Present(IReadOnlyList<SKRectI> parts)
    {
        // Skia only queues its drawing; without the flush the swap could show an unfinished frame.
        // The whole buffer is swapped, whichever parts have changed.
        _context.Flush();
        SDL_GL_SwapWindow(_window);
    }

    public void Dispose()
    {
        _surface?.Dispose();
        _target?.Dispose();
        // Skia frees its objects on the card through the OpenGL context, which therefore has to go
        // last.
        _context.Dispose();
        SDL_GL_DestroyContext(_gl);
    }
}
