/*
 * Draws the live particles with one call for each different sprite, and measures how far they
 * reach outside the object. Draw makes room in the arrays, moves the canvas into the particles'
 * space, then lets Fill write corners, picture points and tints for one sprite. The arrays are
 * shared by all sprites, so each batch must be drawn before the next Fill overwrites it. The size,
 * alpha and colour curves run over age divided by life, and a missing curve changes nothing.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Particles
{
    /// <summary>Units a second.</summary>
    private const float CalmSpeed = 60;

    private ClipKeys? _sizes;
    private ClipKeys? _alphas;
    private ClipKeys? _colors;

    // Four corners a particle; all are drawn at once. Unused ones lie in one point and show nothing.
    private SKPoint[] _corners = [];
    private SKPoint[] _pixels = [];
    private SKColor[] _tints = [];
    private ushort[] _triangles = [];
    /// <summary>
    /// Corners the last Fill wrote. If it wrote 40 and the next writes 12, corners 12 to 39 are
    /// cleared, otherwise old particles would show with the new sprite.
    /// </summary>
    private int _filled;

    internal override bool Glows => Glow;

    /// <summary>Sparkles that come and go on the spot.</summary>
    internal override bool IsCalm => Target is null && Gravity == 0 && Math.Max(MathF.Abs(Speed.X), MathF.Abs(Speed.Y)) <= CalmSpeed;

    protected internal override float Overflow
    {
        get
        {
            // Starting at 0 keeps the result from going negative when all particles are well
            // inside.
            var reach = 0f;
            var hasBack = Matrix3x2.Invert(Object.WorldMatrix, out var back);
            var half = Object.Size / 2;
            var centre = Object.RectMin + half;
            for (var i = 0; i < _live.Count; i++)
            {
                var p = _live[i];
                var position = World && hasBack ? Vector2.Transform(p.Position, back) : p.Position;
                var size = p.Size * (float)(_sizes?.At(p.Age / p.Life).A ?? 1) * (1 + Stretch * p.Speed.Length() / 1000);
                // The sum is never less than the true scale of the X axis: at 45 degrees without
                // scaling it is 1.41, so turning errs towards too much room.
                size *= World && hasBack ? MathF.Abs(back.M11) + MathF.Abs(back.M12) : 1;
                // Positive only outside the rectangle: with a half width of 50, a particle 70 from
                // the centre gives 20.
                var beyond = Vector2.Abs(position - centre) - half;
                reach = MathF.Max(reach, MathF.Max(beyond.X, beyond.Y) + size * 1.2f);
            }

            return reach;
        }
    }

    protected internal override void Draw(in DrawContext context)
    {
        if (_live.Count == 0 || Sprites.Length == 0)
        {
            return;
        }

        MakeRoom(_live.Count);
        var canvas = context.Canvas;
        var start = canvas.Save();
        var pixelsPerUnit = context.Scale;
        // The canvas has its origin at RectMin, so world positions go back through the object's
        // matrix and that offset. If the matrix cannot be inverted, the positions are drawn as
        // local ones.
        if (World && Matrix3x2.Invert(Matrix3x2.CreateTranslation(Object.RectMin) * Object.WorldMatrix, out var back))
        {
            canvas.Concat(Renderer.ToSkia(back));
            // The root of the determinant is the mean scale: an object at twice the size gives
            // 0.25, so a world unit covers half as many pixels.
            pixelsPerUnit *= MathF.Sqrt(MathF.Abs(back.GetDeterminant()));
        }
        else
        {
            canvas.Translate(-Object.RectMin.X, -Object.RectMin.Y);
        }

        var paint = Stage.Renderer.Paint;
        paint.Color = SKColors.White;
        paint.BlendMode = Glow ? SKBlendMode.Plus : SKBlendMode.SrcOver;

        for (var first = 0; first < Sprites.Length; first++)
        {
            var sprite = Sprites[first];
            // Fill gathers the particles of all equal sprites, so a repeated entry would draw them
            // twice. It returns 0 when no particle uses the sprite, and nothing is drawn.
            if (IsNew(first) && Stage.Renderer.Pages.Find(sprite.Page) is { } page
                && Fill(sprite, context.Alpha) is > 0 and var largest && page.Shader(sprite, largest * pixelsPerUnit) is { } shader)
            {
                paint.Shader = shader;
                canvas.DrawVertices(SKVertexMode.Triangles, _corners, _pixels, _tints, SKBlendMode.Modulate, _triangles, paint);
            }
        }

        // The paint belongs to the renderer and is used again, so shader and blend mode must not
        // stay behind.
        paint.Shader = null;
        paint.BlendMode = SKBlendMode.SrcOver;
        canvas.RestoreToCount(start);
    }

    private bool IsNew(int index)
    {
        for (var i = 0; i < index; i++)
        {
            if (ReferenceEquals(Sprites[i], Sprites[index]))
            {
                return false;
            }
        }

        return true;
    }

    /// <returns>How large a pixel of the picture becomes at most, in units.</returns>
    private float Fill(Sprite sprite, float alpha)
    {
        var largest = 0f;
        var at = 0;
        for (var i = 0; i < _live.Count; i++)
        {
            var p = _live[i];
            // Sprites may have become shorter since the particle was thrown; the remainder keeps
            // the index valid. Index 4 of 3 sprites shows sprite 1.
            if (ReferenceEquals(Sprites[p.Sprite % Sprites.Length], sprite))
            {
                largest = MathF.Max(largest, Fill(p, sprite, alpha, at));
                at += 4;
            }
        }

        // Only what the last drawing used and this one does not needs hiding.
        if (_filled > at)
        {
            Array.Clear(_corners, at, _filled - at);
        }

        _filled = at;
        return largest;
    }

    private float Fill(in Particle p, Sprite sprite, float alpha, int at)
    {
        var t = p.Age / p.Life;
        var height = p.Size * (float)(_sizes?.At(t).A ?? 1);
        var scale = height / sprite.Size.Y;
        var place = sprite.PlaceIn(SKRect.Create(-sprite.Size.X / 2, -sprite.Size.Y / 2, sprite.Size.X, sprite.Size.Y));
        var angle = p.Rotation * MathF.PI / 180;
        var wide = scale;
        var tall = scale;
        if (p.TumbleSpeed != 0)
        {
            // The cosine flattens the picture and turns it over: full height at 0, none at a
            // quarter turn, upside down at a half.
            tall *= MathF.Cos(p.Tumble * 2 * MathF.PI);
        }

        if (Stretch > 0)
        {
            // The direction of flight replaces the particle's own rotation. With a Stretch of 0.5,
            // a speed of 2000 doubles the length.
            angle = MathF.Atan2(p.Speed.Y, p.Speed.X);
            wide *= 1 + Stretch * p.Speed.Length() / 1000;
        }

        var (sin, cos) = MathF.SinCos(angle);
        var right = new Vector2(cos, sin) * wide;
        // Particle space has Y up, so at angle 0 "down" is (0, -1), while the picture's own
        // rectangle counts downwards.
        var down = new Vector2(sin, -cos) * tall;
        _corners[at] = Corner(p.Position, right, down, place.Left, place.Top);
        _corners[at + 1] = Corner(p.Position, right, down, place.Right, place.Top);
        _corners[at + 2] = Corner(p.Position, right, down, place.Right, place.Bottom);
        _corners[at + 3] = Corner(p.Position, right, down, place.Left, place.Bottom);

        var source = sprite.Source;
        _pixels[at] = new SKPoint(source.Left, source.Top);
        _pixels[at + 1] = new SKPoint(source.Right, source.Top);
        _pixels[at + 2] = new SKPoint(source.Right, source.Bottom);
        _pixels[at + 3] = new SKPoint(source.Left, source.Bottom);

        _tints.AsSpan(at, 4).Fill(Tint(p, t, alpha));
        return scale / sprite.Scale;
    }

    private SKColor Tint(in Particle p, float t, float alpha)
    {
        // White stands in when Colors is empty or has become shorter since the throw.
        TweenValue tint = p.Color < Colors.Length ? Colors[p.Color] : SKColors.White;
        if (_colors is not null)
        {
            tint = Times(tint, _colors.At(t));
        }

        tint = Times(tint, Color);
        return (tint with { D = tint.D * alpha * (_alphas?.At(t).A ?? 1) }).ToColor();
    }

    /// <summary>
    /// Channels run from 0 to 255, so 255 leaves the other value as it is, and 128 times 128 gives
    /// about 64.
    /// </summary>
    private static TweenValue Times(TweenValue a, TweenValue b) => new(a.A * b.A / 255, a.B * b.B / 255, a.C * b.C / 255, a.D * b.D / 255);

    private static SKPoint Corner(Vector2 centre, Vector2 right, Vector2 down, float x, float y)
    {
        var corner = centre + right * x + down * y;
        return new SKPoint(corner.X, corner.Y);
    }

    private void MakeRoom(int particles)
    {
        if (_corners.Length >= particles * 4)
        {
            return;
        }

        // Doubles the need so that a growing burst does not allocate each frame: 30 particles make
        // room for 60, but 150 with a Most of 200 only for 200. The limit of 16383 comes from the
        // ushort indices, whose last corner is then 65531.
        var room = Math.Min(ushort.MaxValue / 4, Math.Max(particles, Math.Min(Most, 2 * particles)));
        _corners = new SKPoint[room * 4];
        _pixels = new SKPoint[room * 4];
        _tints = new SKColor[room * 4];
        _triangles = new ushort[room * 6];
        _filled = 0;
        for (var i = 0; i < room; i++)
        {
            ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
            for (var k = 0; k < 6; k++)
            {
                // Two triangles share the diagonal from corner 0 to 2; particle 1 gets 4, 5, 6 and
                // 4, 6, 7. This never depends on the particles, so it is written only when the
                // arrays grow.
                _triangles[i * 6 + k] = (ushort)(i * 4 + order[k]);
            }
        }
    }
}
