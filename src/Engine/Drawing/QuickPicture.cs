using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// One picture that the processor paints by itself. The drawing library is quick with what stands straight and covers what lies
/// below; turned, tinted and glowing pictures take it five times as long as this. Beams and halos are such, and the largest of all.
/// </summary>
internal readonly unsafe struct QuickPicture
{
    /// <summary>Fixed point: fractions of a pixel of the source have 16 bits.</summary>
    private const int One = 1 << 16;

    /// <summary>Pixels that rounding may lead astray.</summary>
    private const float Safe = 1 / 16f;

    /// <summary>Pixels of a row that are left out together.</summary>
    private const int Stretch = 16;

    private readonly SKImage _image;
    private readonly EmptyParts? _empty;
    private readonly byte* _source;
    private readonly nint _stride;
    private readonly SKRect _part;
    private readonly SKPointI _last;
    private readonly Matrix3x2 _toSource;
    private readonly Vector128<ushort> _tint;
    private readonly bool _glows;
    private readonly SKRectI _pixels;

    /// <param name="image">Must be <see cref="CanPaint"/>.</param>
    /// <param name="part">Of the image.</param>
    /// <param name="toPixels">From the part's pixels to the screen.</param>
    /// <param name="tint">Multiplied with each pixel, its alpha with all.</param>
    /// <param name="glows">Adds its light instead of covering.</param>
    /// <param name="pixels">The part of the screen that it may touch.</param>
    public QuickPicture(SKImage image, SKRect part, in Matrix3x2 toPixels, SKColor tint, float alpha, bool glows, SKRectI pixels)
    {
        using var memory = image.PeekPixels();
        _source = (byte*)memory.GetPixels();
        (_image, _stride, _empty) = (image, memory.RowBytes, EmptyParts.Of(image));
        (_part, _glows, _pixels) = (part, glows, pixels);
        _last = new SKPointI(image.Width - 1, image.Height - 1);
        Matrix3x2.Invert(toPixels, out _toSource);
        alpha *= 256 / 255f;
        _tint = Vector128.Create(
            Vector64.Create((ushort)MathF.Round(tint.Blue * alpha), (ushort)MathF.Round(tint.Green * alpha), (ushort)MathF.Round(tint.Red * alpha), (ushort)MathF.Round(255 * alpha)));
    }

    /// <summary>Whether it is sooner done than the drawing library even with what stands straight.</summary>
    public static bool IsQuickest => Avx2.IsSupported;

    /// <summary>Whether this machine and the picture's pixels are of the kind known here.</summary>
    public static bool CanPaint(SKImage image) => Sse41.IsSupported && image is { ColorType: SKColorType.Bgra8888, AlphaType: not SKAlphaType.Unpremul, IsLazyGenerated: false, IsTextureBacked: false, Width: > 1, Height: > 1 };

    /// <summary>Paints a part of the screen.</summary>
    /// <param name="corner">Where the memory holds the screen's upper left pixel.</param>
    public void Paint(byte* corner, nint stride, SKRectI part)
    {
        part = SKRectI.Intersect(part, _pixels);
        var (du, dv) = (_toSource.M11, _toSource.M12);

        // Half a pixel of the screen, in pixels of the source: as far as the smoothed edge reaches to each side.
        var edge = new Vector2(new Vector2(_toSource.M11, _toSource.M21).Length(), new Vector2(_toSource.M12, _toSource.M22).Length()) / 2;
        var inside = Vector2.Max(edge, new Vector2(0.5f)) + new Vector2(Safe);
        for (var y = part.Top; y < part.Bottom; y++)
        {
            var first = Vector2.Transform(new Vector2(part.Left + 0.5f, y + 0.5f), _toSource);
            var (from, to) = Span(first, new Vector2(du, dv), -edge, part.Width);
            if (from >= to)
            {
                continue;
            }

            var (plain, end) = Span(first, new Vector2(du, dv), inside, part.Width);
            plain = Math.Clamp(plain, from, to);
            end = Math.Clamp(end, plain, to);
            end -= (end - plain) & 1;
            var row = corner + (stride * y) + (4 * (nint)part.Left);
            PaintEdge(row, first, from, plain, edge);
            if (Avx2.IsSupported)
            {
                var four = plain + ((end - plain) & ~3);
                PaintFilled(row, first, plain, four);
                plain = four;
            }

            PaintRow(row + (4 * (nint)plain), end - plain, first + (plain * new Vector2(du, dv)) - new Vector2(0.5f));
            PaintEdge(row, first, end, to, edge);
        }

        GC.KeepAlive(_image);
    }

    /// <summary>The steps along a row that lie within the picture's part, less a margin.</summary>
    private (int From, int To) Span(Vector2 first, Vector2 step, Vector2 margin, int width)
    {
        var (from, to) = (0f, (float)width);
        Narrow(first.X, step.X, _part.Left + margin.X, _part.Right - margin.X, ref from, ref to);
        Narrow(first.Y, step.Y, _part.Top + margin.Y, _part.Bottom - margin.Y, ref from, ref to);
        return from < to ? ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to)) : (0, 0);

        static void Narrow(float at, float step, float least, float most, ref float from, ref float to)
        {
            if (MathF.Abs(step) < 1e-6f)
            {
                to = at >= least && at < most ? to : from;
                return;
            }

            var (a, b) = ((least - at) / step, (most - at) / step);
            from = MathF.Max(from, MathF.Min(a, b));
            to = MathF.Min(to, MathF.Max(a, b));
        }
    }

    /// <summary>Leaves out where the picture is empty.</summary>
    private void PaintFilled(byte* row, Vector2 first, int from, int to)
    {
        var step = new Vector2(_toSource.M11, _toSource.M12);
        if (_empty is not null && step.Length() * Stretch / 2 < EmptyParts.Reach - 1)
        {
            for (var at = from; at < to; at += Stretch)
            {
                var middle = first + ((at + (Stretch / 2)) * step);
                if (_empty.IsClear(middle.X, middle.Y))
                {
                    PaintFours(row, first, from, at);
                    from = Math.Min(at + Stretch, to);
                }
            }
        }

        PaintFours(row, first, from, to);
    }

    /// <summary>Four pixels at a time, in twice the speed of <see cref="PaintRow"/>. Neighbours are mixed in 64 steps, which nobody sees.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void PaintFours(byte* row, Vector2 start, int from, int to)
    {
        var at = start + (from * new Vector2(_toSource.M11, _toSource.M12)) - new Vector2(0.5f);
        var target = row + (4 * (nint)from);
        var (du, dv) = ((int)(_toSource.M11 * One), (int)(_toSource.M12 * One));
        var places = Vector128.Create(0, 1, 2, 3);
        var across = Vector128.Create((int)((double)at.X * One)) + (places * du);
        var down = Vector128.Create((int)((double)at.Y * One)) + (places * dv);
        var (acrossStep, downStep) = (Vector128.Create(4 * du), Vector128.Create(4 * dv));
        var source = _source;
        var (stride, glows) = (Vector128.Create((int)_stride), _glows);
        var tint = Vector256.Create(_tint, _tint).AsInt16() << 1;
        var (half, full) = (Vector256.Create((short)128), Vector256.Create((short)255));
        for (; from < to; from += 4, target += 16, across += acrossStep, down += downStep)
        {
            // The first and third pixel in one, the others in the second: each with its neighbour, and the two below them.
            var offsets = ((down >> 16) * stride) + ((across >> 16) << 2);
            var odd = Neighbours(source + offsets[0], source + offsets[2]);
            var even = Neighbours(source + offsets[1], source + offsets[3]);

            // Left and right are mixed first, by a pair of bytes that add up to 64.
            var right = (across >>> 10) & Vector128.Create(63);
            var shares = (right << 8) + (Vector128.Create(64) - right);
            var both = Vector256.Create(shares, shares).AsSByte();
            var first = Avx2.MultiplyAddAdjacent(odd, Avx2.Shuffle(both, Vector256.Create(0x0100010001000100, 0x0100010001000100, 0x0908090809080908, 0x0908090809080908).AsSByte())).AsInt64();
            var second = Avx2.MultiplyAddAdjacent(even, Avx2.Shuffle(both, Vector256.Create(0x0504050405040504, 0x0504050405040504, 0x0D0C0D0C0D0C0D0C, 0x0D0C0D0C0D0C0D0C).AsSByte())).AsInt64();
            var above = Avx2.UnpackLow(first, second).AsInt16();
            var below = Avx2.UnpackHigh(first, second).AsInt16();
            var parts = (down & Vector128.Create(0xFFFF)) >>> 1;
            var part = Avx2.Shuffle(
                Vector256.Create(parts, parts).AsSByte(),
                Vector256.Create(0x0100010001000100, 0x0504050405040504, 0x0908090809080908, 0x0D0C0D0C0D0C0D0C).AsSByte()).AsInt16();
            var color = Avx2.MultiplyHighRoundScale(above + Avx2.MultiplyHighRoundScale(below - above, part), tint);
            if (color == Vector256<short>.Zero)
            {
                continue;
            }

            if (!glows)
            {
                var alpha = Avx2.ShuffleHigh(Avx2.ShuffleLow(color, 0xFF), 0xFF);
                var under = (Avx2.ConvertToVector256Int16(target) * (full - alpha)) + half;
                color += (under + (under >>> 8)) >>> 8;
            }

            var packed = Avx2.Permute4x64(Avx2.PackUnsignedSaturate(color, color).AsUInt64(), 0b1000).GetLower().AsByte();
            (glows ? Sse2.AddSaturate(packed, Vector128.Load(target)) : packed).Store(target);
        }
    }

    /// <summary>For two pixels the colors of four: left and right side by side, first the row above.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector256<byte> Neighbours(byte* first, byte* second)
    {
        var four = Vector256.Create(*(ulong*)first, *(ulong*)(first + _stride), *(ulong*)second, *(ulong*)(second + _stride)).AsByte();
        return Avx2.Shuffle(four, Vector256.Create(0x0703060205010400, 0x0F0B0E0A0D090C08, 0x0703060205010400, 0x0F0B0E0A0D090C08).AsByte());
    }

    /// <summary>Two pixels at a time; all that are mixed for them lie within the part.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void PaintRow(byte* target, int count, Vector2 at)
    {
        var (u, v) = ((int)((double)at.X * One), (int)((double)at.Y * One));
        var (du, dv) = ((int)(_toSource.M11 * One), (int)(_toSource.M12 * One));
        var source = _source;
        var (stride, tint, glows) = (_stride, _tint, _glows);
        var (half, full) = (Vector128.Create((ushort)128), Vector128.Create((ushort)255));
        var across = Vector128.Create(Vector64.Create((ushort)u), Vector64.Create((ushort)(u + du)));
        var acrossStep = Vector128.Create((ushort)(2 * du));
        var down = Vector128.Create((ushort)v);
        var downStep = Vector128.Create((ushort)dv);
        for (; count > 0; count -= 2, target += 8)
        {
            var first = MixDown(source + (stride * (v >> 16)) + (4 * (nint)(u >> 16)), stride, down);
            (u, v, down) = (u + du, v + dv, down + downStep);
            var second = MixDown(source + (stride * (v >> 16)) + (4 * (nint)(u >> 16)), stride, down);
            (u, v, down) = (u + du, v + dv, down + downStep);
            var left = Sse2.UnpackLow(first.AsUInt64(), second.AsUInt64()).AsUInt16();
            var right = Sse2.UnpackHigh(first.AsUInt64(), second.AsUInt64()).AsUInt16();
            var color = ((left << 8) + ((right - left) * (across >>> 8)) + half) >>> 8;
            across += acrossStep;
            color = ((color * tint) + half) >>> 8;
            var below = Load(target);
            if (!glows)
            {
                var alpha = Sse2.ShuffleHigh(Sse2.ShuffleLow(color, 0xFF), 0xFF);
                below = (below * (full - alpha)) + half;
                below = (below + (below >>> 8)) >>> 8;
            }

            color += below;
            Sse2.StoreLow((double*)target, Sse2.PackUnsignedSaturate(color.AsInt16(), color.AsInt16()).AsDouble());
        }
    }

    /// <summary>Two neighbours, each between its row and the next.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> MixDown(byte* at, nint stride, Vector128<ushort> part)
    {
        var (above, below) = (Load(at), Load(at + stride));
        return ((above << 8) + ((below - above) * (part >>> 8)) + Vector128.Create((ushort)128)) >>> 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Load(byte* two) => Sse41.ConvertToVector128Int16(two).AsUInt16();

    /// <summary>Pixels near the edge, which cover what lies below only in part.</summary>
    private void PaintEdge(byte* row, Vector2 first, int from, int to, Vector2 edge)
    {
        for (; from < to; from++)
        {
            var at = first + (from * new Vector2(_toSource.M11, _toSource.M12));
            var covered = Covered(at.X - _part.Left, edge.X) * Covered(_part.Right - at.X, edge.X) * Covered(at.Y - _part.Top, edge.Y) * Covered(_part.Bottom - at.Y, edge.Y);
            var (x, y) = (at.X - 0.5f, at.Y - 0.5f);
            var (left, top) = (MathF.Floor(x), MathF.Floor(y));
            var above = Vector4.Lerp(Pixel((int)left, (int)top), Pixel((int)left + 1, (int)top), x - left);
            var below = Vector4.Lerp(Pixel((int)left, (int)top + 1), Pixel((int)left + 1, (int)top + 1), x - left);
            var color = Vector4.Lerp(above, below, y - top) * new Vector4(_tint[0], _tint[1], _tint[2], _tint[3]) * (covered / 256);
            var target = row + (4 * (nint)from);
            color += new Vector4(target[0], target[1], target[2], target[3]) * (_glows ? 1 : 1 - (color.W / 255));
            for (var i = 0; i < 4; i++)
            {
                target[i] = (byte)MathF.Min(color[i] + 0.5f, 255);
            }
        }

        static float Covered(float inside, float edge) => Math.Clamp((inside / (2 * edge)) + 0.5f, 0, 1);
    }

    private Vector4 Pixel(int x, int y)
    {
        var at = _source + (_stride * Math.Clamp(y, 0, _last.Y)) + (4 * (nint)Math.Clamp(x, 0, _last.X));
        return new Vector4(at[0], at[1], at[2], at[3]);
    }
}
