using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Picture
{
    private static readonly ushort[] Corners = MakeCorners();

    private SKVertices? _mesh;
    private bool _meshIsOld = true;
    private Vector2 _meshSize;

    /// <summary>Draws nine parts as one mesh: no seams, whatever the scale and rotation.</summary>
    private void DrawSliced(SKCanvas canvas, PageTexture page, Sprite sprite, SKRect slice, SKRect bounds, SKPaint paint)
    {
        var isCut = _fillAmount < 1 && _fillMode is FillMode.Radial or FillMode.RadialBack;
        var shown = isCut ? bounds : Shown(bounds);
        var size = new Vector2(shown.Width, shown.Height);
        if (_meshIsOld || _mesh is null || _meshSize != size)
        {
            _mesh?.Dispose();
            _mesh = MakeMesh(sprite, slice, size);
            _meshSize = size;
            _meshIsOld = false;
        }

        var isMoved = shown.Left != 0 || shown.Top != 0 || isCut;
        if (isMoved)
        {
            canvas.Save();
            if (isCut)
            {
                ClipSector(canvas, bounds);
            }

            canvas.Translate(shown.Left, shown.Top);
        }

        paint.Shader = page.Shader;
        canvas.DrawVertices(_mesh, SKBlendMode.Modulate, paint);
        paint.Shader = null;
        if (isMoved)
        {
            canvas.Restore();
        }
    }

    private SKVertices MakeMesh(Sprite sprite, SKRect slice, Vector2 size)
    {
        Span<float> x = stackalloc float[4];
        Span<float> y = stackalloc float[4];
        Span<float> u = stackalloc float[4];
        Span<float> v = stackalloc float[4];
        Cut(sprite.Offset.X, sprite.Source.Width, sprite.Size.X, slice.Left, slice.Right, size.X, sprite.Scale, x, u);
        Cut(sprite.Offset.Y, sprite.Source.Height, sprite.Size.Y, slice.Top, slice.Bottom, size.Y, sprite.Scale, y, v);
        var places = new SKPoint[16];
        var pixels = new SKPoint[16];
        for (var i = 0; i < 16; i++)
        {
            places[i] = new SKPoint(x[i % 4], y[i / 4]);
            pixels[i] = new SKPoint(sprite.Source.Left + u[i % 4], sprite.Source.Top + v[i / 4]);
        }

        return SKVertices.CreateCopy(SKVertexMode.Triangles, places, pixels, null, Corners);
    }

    /// <summary>The four cuts along one side: places in the rectangle, and pixels of the trimmed picture.</summary>
    private void Cut(float trimmed, float pixels, float full, float near, float far, float length, float scale, Span<float> place, Span<float> pixel)
    {
        // The trimmed border takes its place in the kept border; a rectangle too small for both squeezes them.
        var border = (near + far) * _sliceScale;
        var squeeze = border > length && border > 0 ? length / border * _sliceScale : _sliceScale;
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

    private static ushort[] MakeCorners()
    {
        var corners = new List<ushort>();
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var at = row * 4 + column;
                corners.AddRange([(ushort)at, (ushort)(at + 1), (ushort)(at + 4), (ushort)(at + 1), (ushort)(at + 5), (ushort)(at + 4)]);
            }
        }

        return [.. corners];
    }
}
