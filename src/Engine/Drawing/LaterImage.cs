using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A drawing that another thread paints into a picture of its own.</summary>
/// <param name="toPixels">From the drawing to the picture.</param>
internal sealed class LaterImage(SKPicture drawing, SKSizeI size, SKMatrix toPixels) : IDisposable
{
    /// <summary>Between them a frame may go first.</summary>
    private const int RowsAtOnce = 96;

    private static readonly SpareThreads Painters = new("Copies", Math.Clamp(Environment.ProcessorCount - 1, 1, 7));

    private SKImage? _image;
    private volatile bool _isDropped;

    /// <summary>Null until it is painted.</summary>
    public SKImage? Image => Volatile.Read(ref _image);

    public void PaintLater() => Painters.Run(Paint);

    public void Paint()
    {
        if (!_isDropped && SKSurface.Create(new SKImageInfo(size.Width, size.Height)) is { } surface)
        {
            var canvas = surface.Canvas;
            for (var y = 0; y < size.Height && !_isDropped; y += RowsAtOnce)
            {
                SpareThreads.Pause();
                canvas.Save();
                canvas.ClipRect(SKRect.Create(0, y, size.Width, RowsAtOnce));
                canvas.Concat(toPixels);
                canvas.DrawPicture(drawing);
                canvas.Restore();
            }

            Interlocked.Exchange(ref _image, surface.Snapshot());
            surface.Dispose();
            if (_isDropped)
            {
                Dispose();
            }
        }

        drawing.Dispose();
    }

    /// <summary>Waits for nobody: it may be in the making.</summary>
    public void Dispose()
    {
        _isDropped = true;
        Interlocked.Exchange(ref _image, null)?.Dispose();
    }
}
