using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Picture
{
    /// <summary>Draws nine parts whose corners keep their size.</summary>
    private void DrawSliced(in DrawContext context, AtlasPage page, Sprite sprite, SKRect slice, SKRect bounds, SKPaint paint)
    {
        var canvas = context.Canvas;
        var isCut = _fillAmount < 1 && _fillMode is FillMode.Radial or FillMode.RadialBack;
        var shown = isCut ? bounds : Shown(bounds);
        Span<float> x = stackalloc float[4];
        Span<float> y = stackalloc float[4];
        Span<float> u = stackalloc float[4];
        Span<float> v = stackalloc float[4];
        Cut(sprite.Offset.X, sprite.Source.Width, sprite.Size.X, slice.Left, slice.Right, shown.Width, sprite.Scale, x, u);
        Cut(sprite.Offset.Y, sprite.Source.Height, sprite.Size.Y, slice.Top, slice.Bottom, shown.Height, sprite.Scale, y, v);
        if (isCut)
        {
            canvas.Save();
            ClipSector(canvas, bounds);
        }

        // Smoothed edges would let the ground shine through between the parts.
        paint.IsAntialias = false;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var target = new SKRect(x[column], y[row], x[column + 1], y[row + 1]);
                var source = new SKRect(u[column], v[row], u[column + 1], v[row + 1]);
                if (target.Width > 0 && target.Height > 0 && source.Width > 0 && source.Height > 0)
                {
                    target.Offset(shown.Left, shown.Top);
                    source.Offset(sprite.Source.Left, sprite.Source.Top);
                    page.DrawSized(canvas, sprite, source, target, context.Scale / sprite.Scale, paint);
                }
            }
        }

        paint.IsAntialias = true;
        if (isCut)
        {
            canvas.Restore();
        }
    }

    /// <summary>The four cuts along one side: places in the rectangle, and pixels of the trimmed picture.</summary>
    private static void Cut(float trimmed, float pixels, float full, float near, float far, float length, float scale, Span<float> place, Span<float> pixel)
    {
        // The trimmed border takes its place in the kept border; a rectangle too small for both squeezes them.
        var border = near + far;
        var squeeze = border > length && border > 0 ? length / border : 1;
        var start = trimmed / scale;
        var end = (trimmed + pixels) / scale;
        place[0] = start * squeeze;
        place[1] = near * squeeze;
        place[2] = length - far * squeeze;
        place[3] = length - (full - end) * squeeze;
        pixel[0] = 0;
        pixel[1] = near * scale - trimmed;
        pixel[2] = (full - far) * scale - trimmed;
        pixel[3] = pixels;
    }
}
