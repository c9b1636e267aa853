using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// One piece of the picture that its parent's rectangle is cut into: flat in its colour, or showing its part of a picture.
/// The rows need not have as many pieces as their neighbours, like bricks in a wall.
/// </summary>
public sealed class JigsawPiece : Visual
{
    /// <summary>A border shorter than this part of the width gets no knob.</summary>
    private const float ShortestWithKnob = 0.09f;

    private const float Knob = 0.032f;

    private readonly SKPaint _line = new() { IsAntialias = true, IsStroke = true, StrokeJoin = SKStrokeJoin.Round };
    private SKPath? _outline;
    private SKRect _cell;
    private Vector2 _whole;

    /// <summary>The whole picture; nothing for a flat piece.</summary>
    public Sprite? Sprite
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    protected internal override bool DrawsDown => true;

    protected internal override float Overflow => _whole.X * Knob * 2;

    /// <summary>Takes the place of a piece, counted from the upper left.</summary>
    /// <param name="whole">Size of the picture, which lies about the middle of the parent.</param>
    /// <param name="rows">How many pieces each row has.</param>
    public void Cut(Vector2 whole, ReadOnlySpan<int> rows, int piece)
    {
        var row = 0;
        while (piece >= rows[row])
        {
            piece -= rows[row++];
        }

        var size = new Vector2(whole.X / rows[row], whole.Y / rows.Length);
        _whole = whole;
        _cell = SKRect.Create(piece * size.X, row * size.Y, size.X, size.Y);
        _outline?.Dispose();
        _outline = Outline(_cell, whole, rows, row, piece);
        Object.Size = size;
        Object.LocalPosition = new Vector2(_cell.MidX - whole.X / 2, whole.Y / 2 - _cell.MidY);
        Changed();
    }

    protected internal override void Draw(in DrawContext context)
    {
        if (_outline is null)
        {
            return;
        }

        var canvas = context.Canvas;
        var paint = Stage.Renderer.Paint;
        var alpha = (byte)(255 * context.Alpha + 0.5f);
        canvas.Save();
        canvas.Translate(-_cell.Left, -_cell.Top);
        canvas.Save();
        canvas.ClipPath(_outline, SKClipOperation.Intersect, antialias: true);
        if (Sprite is { } sprite && Stage.Renderer.Pages.Find(sprite.Page) is { } page)
        {
            paint.Color = SKColors.White.WithAlpha(alpha);
            page.Draw(canvas, sprite, sprite.Source, sprite.PlaceIn(SKRect.Create(_whole.X, _whole.Y)), context.Scale, paint);
        }
        else
        {
            paint.Color = Color.WithAlpha((byte)(Color.Alpha * context.Alpha + 0.5f));
            canvas.DrawPaint(paint);
        }

        // A cut edge: light from the upper left, shade at the lower right.
        _line.StrokeWidth = 7;
        Edge(canvas, SKColors.White.WithAlpha((byte)(alpha * 0.3f)), 3);
        Edge(canvas, new SKColor(0x2B, 0x12, 0x38, (byte)(alpha * 0.4f)), -3);
        canvas.Restore();
        _line.StrokeWidth = 4;
        _line.Color = new SKColor(0x2B, 0x12, 0x38, alpha);
        canvas.DrawPath(_outline, _line);
        canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        _outline?.Dispose();
        _outline = null;
        _line.Dispose();
    }

    private void Edge(SKCanvas canvas, SKColor color, float by)
    {
        _line.Color = color;
        canvas.Translate(by, by);
        canvas.DrawPath(_outline!, _line);
        canvas.Translate(-by, -by);
    }

    private static SKPath Outline(SKRect cell, Vector2 whole, ReadOnlySpan<int> rows, int row, int piece)
    {
        var path = new SKPathBuilder();
        path.MoveTo(cell.Left, cell.Top);
        Along(path, cell, whole, rows, row, isDown: false);
        Side(path, new(cell.Right, cell.Top), new(cell.Right, cell.Bottom), new((row + piece) % 2 == 0 ? 1 : -1, 0), whole.X, piece < rows[row] - 1);
        Along(path, cell, whole, rows, row + 1, isDown: true);
        Side(path, new(cell.Left, cell.Bottom), new(cell.Left, cell.Top), new((row + piece) % 2 == 0 ? -1 : 1, 0), whole.X, piece > 0);
        path.Close();
        using (path)
        {
            return path.Detach();
        }
    }

    /// <summary>The upper border from the left, or the lower one from the right, in steps as long as it has one neighbour.</summary>
    private static void Along(SKPathBuilder path, SKRect cell, Vector2 whole, ReadOnlySpan<int> rows, int border, bool isDown)
    {
        var isInside = border > 0 && border < rows.Length;
        var neighbours = isInside ? rows[isDown ? border : border - 1] : 1;
        List<float> corners = [cell.Left, cell.Right];
        for (var i = 1; i < neighbours; i++)
        {
            var x = whole.X * i / neighbours;
            if (x > cell.Left + 1 && x < cell.Right - 1)
            {
                corners.Add(x);
            }
        }

        corners.Sort();
        if (isDown)
        {
            corners.Reverse();
        }

        var y = isDown ? cell.Bottom : cell.Top;
        for (var i = 1; i < corners.Count; i++)
        {
            // Both neighbours must find the same side for the knob.
            var middle = (int)((corners[i - 1] + corners[i]) / 2 / whole.X * 16);
            var hasKnob = isInside && MathF.Abs(corners[i] - corners[i - 1]) > whole.X * ShortestWithKnob;
            Side(path, new(corners[i - 1], y), new(corners[i], y), new(0, (middle + border) % 2 == 0 ? 1 : -1), whole.X, hasKnob);
        }
    }

    private static void Side(SKPathBuilder path, Vector2 from, Vector2 to, Vector2 bulge, float width, bool hasKnob)
    {
        if (hasKnob)
        {
            var r = width * Knob;
            var along = Vector2.Normalize(to - from) * r;
            var middle = (from + to) / 2;
            var tip = middle + bulge * r * 1.5f;
            bulge *= r;
            path.LineTo(Point(middle - along * 0.5f));
            path.CubicTo(Point(middle - along * 0.2f + bulge * 0.35f), Point(middle - along + bulge * 0.3f), Point(middle - along * 0.85f + bulge * 0.9f));
            path.CubicTo(Point(middle - along * 0.75f + bulge * 1.3f), Point(tip - along * 0.45f), Point(tip));
            path.CubicTo(Point(tip + along * 0.45f), Point(middle + along * 0.75f + bulge * 1.3f), Point(middle + along * 0.85f + bulge * 0.9f));
            path.CubicTo(Point(middle + along + bulge * 0.3f), Point(middle + along * 0.2f + bulge * 0.35f), Point(middle + along * 0.5f));
        }

        path.LineTo(Point(to));
    }

    private static SKPoint Point(Vector2 at) => new(at.X, at.Y);
}
