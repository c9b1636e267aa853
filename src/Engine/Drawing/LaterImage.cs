using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A drawing that another thread paints into a picture of its own.</summary>
/// <param name="toPixels">From the drawing to the picture.</param>
internal sealed class LaterImage(SKPicture drawing, SKSizeI size, SKMatrix toPixels) : IThreadPoolWorkItem, IDisposable
{
    private readonly Lock _lock = new();
    private bool _isDropped;

    /// <summary>Null until it is painted.</summary>
    public SKImage? Image { get; private set; }

    public void Execute()
    {
        lock (_lock)
        {
            if (!_isDropped && SKSurface.Create(new SKImageInfo(size.Width, size.Height)) is { } surface)
            {
                surface.Canvas.SetMatrix(toPixels);
                surface.Canvas.DrawPicture(drawing);
                Image = surface.Snapshot();
                surface.Dispose();
            }
        }

        drawing.Dispose();
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isDropped = true;
            Image?.Dispose();
            Image = null;
        }
    }
}
