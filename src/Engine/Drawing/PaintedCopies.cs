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

    /// <summary>A screen that comes to rest all at once gets its copies over some frames, or they would take the processors from the frame.</summary>
    private const long MostNewPixels = 300_000;

    private static readonly SKSamplingOptions Exact = new(SKFilterMode.Nearest);

    private readonly Dictionary<Visual, Copy> _copies = [];
    private readonly List<Copy> _toPaint = [];
    private readonly SKPictureRecorder _recorder = new();
    private readonly SKPaint _joining = new() { BlendMode = SKBlendMode.Plus };
    private long _frame;
    private long _newPixels;

    public long Bytes { get; private set; }

    /// <summary>None is still in the making.</summary>
    public bool ArePainted => _copies.Values.All(static copy => copy.Painted.Image is not null);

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

    /// <summary>The frame is painted: the processors are free for copies until the next.</summary>
    public void EndFrame()
    {
        foreach (var copy in _toPaint)
        {
            copy.Painted.PaintLater();
        }

        _toPaint.Clear();
    }

    /// <summary>The visual stands as it was, and nothing has moved over it.</summary>
    public void Keep(Visual visual)
    {
        if (_copies.TryGetValue(visual, out var copy))
        {
            copy.Used = _frame;
        }
    }

    /// <summary>Draws the copy, which is made in the background once the visual has stood still for a moment; false leaves the drawing to the caller.</summary>
    public bool Draw(SKCanvas canvas, in DrawItem item, in DrawContext context)
    {
        if (Find(item, context) is not { Painted.Image: { } image } copy)
        {
            return false;
        }

        canvas.ResetMatrix();
        canvas.DrawImage(image, copy.Pixels.Left, copy.Pixels.Top, Exact, item.Visual.Glows ? _joining : null);
        return true;
    }

    /// <summary>Makes the copy ahead of the frame that shows it. What glows is mostly painted anew each time.</summary>
    public void Prepare(in DrawItem item, in DrawContext context)
    {
        if (!item.Visual.Glows)
        {
            Find(item, context);
        }
    }

    /// <summary>Gives away the finished pixels of what looks the same but for its size and place; null when there are none.</summary>
    /// <param name="needed">What they must hold at least, in the visual's own units.</param>
    /// <param name="area">What they hold.</param>
    public LaterImage? Take(Visual visual, SKRect needed, out SKRect area)
    {
        area = default;
        if (!_copies.TryGetValue(visual, out var copy) || copy.Painted.Image is null || copy.State is not { Alpha: >= 1, ToPixels: { M11: > 0, M12: 0, M21: 0, M22: > 0 } at } || copy.State.Look != visual.LookVersion || copy.State.Size != visual.Object.Size)
        {
            return null;
        }

        area = SKRect.Create((copy.Pixels.Left - at.M31) / at.M11, (copy.Pixels.Top - at.M32) / at.M22, copy.Pixels.Width / at.M11, copy.Pixels.Height / at.M22);
        if (!area.Contains(needed))
        {
            return null;
        }

        Forget(visual, copy);
        return copy.Painted;
    }

    public void Dispose()
    {
        foreach (var visual in _copies.Keys)
        {
            Drop(visual);
        }

        _recorder.Dispose();
        _joining.Dispose();
    }

    /// <summary>Null while there is none, and not all is there to make one.</summary>
    private Copy? Find(in DrawItem item, in DrawContext context)
    {
        var visual = item.Visual;
        ref readonly var state = ref visual.LastShown;
        if (!state.IsAtRest)
        {
            return null;
        }

        var pixels = state.Pixels;
        if (!_copies.TryGetValue(visual, out var copy) || !copy.State.IsSame(state) || !copy.Pixels.Contains(pixels))
        {
            Drop(visual);
            if (pixels.Width <= 0 || pixels.Height <= 0 || Bytes + SizeOf(pixels) > MostBytes || _newPixels > MostNewPixels)
            {
                return null;
            }

            // What still waits for its pictures is drawn again when they come; all copies are sharp.
            var pages = visual.Stage.Renderer.Pages;
            pages.HasMissed = false;
            var drawing = Record(item, context, pixels);
            if (pages.HasMissed)
            {
                drawing.Dispose();
                return null;
            }

            copy = new Copy(drawing, pixels, state);
            _copies[visual] = copy;
            Bytes += SizeOf(pixels);
            _newPixels += (long)pixels.Width * pixels.Height;
            _toPaint.Add(copy);
        }

        copy.Used = _frame;
        return copy;
    }

    private static long SizeOf(SKRectI pixels) => 4L * pixels.Width * pixels.Height;

    private SKPicture Record(in DrawItem item, in DrawContext context, SKRectI pixels)
    {
        var canvas = _recorder.BeginRecording(SKRect.Create(pixels.Width, pixels.Height));
        canvas.SetMatrix(Renderer.ToSkia(item.ToPixels * Matrix3x2.CreateTranslation(-pixels.Left, -pixels.Top)));
        item.Visual.Draw(context with { Canvas = canvas });
        return _recorder.EndRecording();
    }

    private void Drop(Visual visual)
    {
        if (_copies.TryGetValue(visual, out var copy))
        {
            Forget(visual, copy);
            copy.Painted.Dispose();
        }
    }

    private void Forget(Visual visual, Copy copy)
    {
        _copies.Remove(visual);
        Bytes -= SizeOf(copy.Pixels);
    }

    private sealed class Copy(SKPicture drawing, SKRectI pixels, in ShownState state)
    {
        public LaterImage Painted { get; } = new(drawing, pixels.Size, SKMatrix.Identity);

        public SKRectI Pixels { get; } = pixels;

        public ShownState State { get; } = state;

        public long Used { get; set; }
    }
}
