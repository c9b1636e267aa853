using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What a window is painted on: the graphics card, or memory.</summary>
internal interface IWindowCanvas : IDisposable
{
    /// <summary>The surface to draw on, made anew when the size has changed.</summary>
    SKSurface Begin(int width, int height);

    void Present();
}
