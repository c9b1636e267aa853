using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What a window is painted on: the graphics card, or memory.</summary>
internal interface IWindowCanvas : IDisposable
{
    /// <summary>The surface to draw on, made anew when the size has changed.</summary>
    SKSurface Begin(int width, int height);

    /// <param name="parts">What has changed since the last time; nothing given stands for everything.</param>
    void Present(IReadOnlyList<SKRectI> parts);
}
