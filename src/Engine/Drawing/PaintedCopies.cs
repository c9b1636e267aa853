using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Finished pixels of visuals that stand still, for painting with the processor: when something moves over them,
/// copying is ten times as fast as scaling, filling and shaping them again.
/// </summary>
internal sealed class PaintedCopies : IDisposable
{
    private const long MostBytes = 96 << 20;

    /// <summary>A screen that comes to rest all at once gets its copies over some frames, or it would stutter at that moment.</summary>
    private const long MostNewPixels = 300_000;

    private readonly Dictionary<Visual, Copy> _copies = [];
    private long _bytes;
    private long _frame;
    private long _newPixels;

    public void BeginFrame()
    {
        _newPixels = 0;

        // What was not shown for a second goes.
        if (++_frame % 60 == 0)
        {
            foreach (var (visual, copy) in _copies)
            {
                if (copy.Used < _frame - 60)
                {
                    Drop(visual);
                }
            }
        }
    }

    /// <summary>Draws the copy, which is made if the visual has stood still for a moment; false leaves the drawing to the caller.</summary>
    public bool Draw(SKCanvas canvas, in DrawItem item, in DrawContext context, SKRectI pixels)
    {
        var visual = item.Visual;
        ref readonly var state = ref visual.LastShown;
        if (!state.IsAtRest || !visual.CanBeCopied)
        {
            return false;
        }

        if (!_copies.TryGetValue(visual, out var copy) || !copy.State.IsSame(state) || !copy.Pixels.Contains(pixels))
        {
            Drop(visual);
            if (pixels.Width <= 0 || pixels.Height <= 0 || _bytes + Bytes(pixels) > MostBytes || _newPixels > MostNewPixels)
            {
                return false;
            }

            copy = new Copy(Paint(item, context, pixels), pixels, state);
            _copies[visual] = copy;
            _bytes += Bytes(pixels);
            _newPixels += (long)pixels.Width * pixels.Height;
        }

        copy.Used = _frame;
        canvas.ResetMatrix();
        canvas.DrawImage(copy.Image, copy.Pixels.Left, copy.Pixels.Top, new SKSamplingOptions(SKFilterMode.Nearest));
        return true;
    }

    public void Dispose()
    {
        foreach (var visual in _copies.Keys)
        {
            Drop(visual);
        }
    }

    private static long Bytes(SKRectI pixels) => 4L * pixels.Width * pixels.Height;

    private static SKImage Paint(in DrawItem item, in DrawContext context, SKRectI pixels)
    {
        using var surface = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.SetMatrix(Renderer.ToSkia(item.ToPixels * Matrix3x2.CreateTranslation(-pixels.Left, -pixels.Top)));
        item.Visual.Draw(context with { Canvas = canvas });
        return surface.Snapshot();
    }

    private void Drop(Visual visual)
    {
        if (_copies.Remove(visual, out var copy))
        {
            _bytes -= Bytes(copy.Pixels);
            copy.Image.Dispose();
        }
    }

    private sealed record Copy(SKImage Image, SKRectI Pixels, ShownState State)
    {
        public long Used { get; set; }
    }
}
