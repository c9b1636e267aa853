using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Text
{
    private SKShader? _gradient;
    private (SKColor, SKColor, float) _gradientFor;

    protected internal override bool DrawsDown => true;

    protected internal override float Overflow => Size + Look.Outline + Look.Shadow.Length();

    protected internal override void Draw(in DrawContext context)
    {
        var color = Color;
        var alpha = context.Alpha * color.Alpha / 255f;
        if (_value.Length == 0 || alpha < 0.002f)
        {
            return;
        }

        Lay();
        if (IsGrowing(context.Scale))
        {
            DrawStill(context, alpha);
        }
        else
        {
            DrawAll(context, color, alpha);
        }
    }

    private void DrawAll(in DrawContext context, SKColor color, float alpha)
    {
        var canvas = context.Canvas;
        var paint = Stage.Renderer.Paint;
        var look = Look;
        var origin = Origin;
        canvas.Translate(origin.X, origin.Y);
        if (_scale != 1)
        {
            canvas.Scale(_scale);
        }

        // Letters and their outline overlap: they fade as one.
        var fadesAsOne = alpha < 0.998f && (look.Outline > 0 || look.Shadow != default);
        if (fadesAsOne)
        {
            paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
            var reach = Overflow;
            canvas.SaveLayer(new SKRect(-reach, -reach, _laidFor.X / _scale + reach, _layout.Size.Y + reach), paint);
            alpha = 1;
        }

        if (look.Shadow != default)
        {
            paint.Color = Faded(look.ShadowColor, alpha);
            DrawAround(canvas, paint, look.Shadow.X, look.Shadow.Y, look.Outline);
        }

        if (look.Outline > 0)
        {
            paint.Color = Faded(look.OutlineColor, alpha);
            DrawAround(canvas, paint, 0, 0, look.Outline);
        }

        DrawLetters(canvas, paint, look, color.WithAlpha(255), alpha);
        DrawPictures(context, paint, alpha);
        if (fadesAsOne)
        {
            canvas.Restore();
        }
    }

    private static SKColor Faded(SKColor color, float alpha) => color.WithAlpha((byte)(color.Alpha * alpha + 0.5f));

    private void DrawAround(SKCanvas canvas, SKPaint paint, float x, float y, float outline)
    {
        if (outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeJoin = SKStrokeJoin.Round;
            paint.StrokeWidth = outline * 2;
        }

        foreach (var run in _layout.Runs)
        {
            canvas.DrawText(run.Glyphs, x, y, paint);
        }

        paint.Style = SKPaintStyle.Fill;
    }

    private void DrawLetters(SKCanvas canvas, SKPaint paint, TextStyle look, SKColor color, float alpha)
    {
        foreach (var run in _layout.Runs)
        {
            paint.Color = Faded(run.Color ?? color, alpha);
            if (run.Color is null && look.ColorBelow is { } below && color == look.Color)
            {
                paint.Shader = Gradient(color, below);
            }

            canvas.DrawText(run.Glyphs, 0, 0, paint);
            paint.Shader = null;
        }

        foreach (var link in _layout.Links)
        {
            paint.Color = Faded(color, alpha);
            canvas.DrawRect(link.Place.Left, link.Place.Bottom - Size * 0.14f, link.Place.Width, Size * 0.05f, paint);
        }
    }

    private void DrawPictures(in DrawContext context, SKPaint paint, float alpha)
    {
        foreach (var picture in _layout.Pictures)
        {
            if (Stage.Renderer.Pages.Find(picture.Sprite.Page) is { } page)
            {
                paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
                page.Draw(context.Canvas, picture.Sprite.Source, picture.Sprite.PlaceIn(picture.Place), context.Scale * _scale, paint);
            }
        }
    }

    /// <summary>From the top of the capitals to their foot, again on every line.</summary>
    private SKShader Gradient(SKColor top, SKColor below)
    {
        if (_gradient is null || _gradientFor != (top, below, _layout.LineHeight))
        {
            _gradient?.Dispose();
            _gradientFor = (top, below, _layout.LineHeight);
            _gradient = SKShader.CreateLinearGradient(
                SKPoint.Empty,
                new SKPoint(0, _layout.LineHeight),
                [top, top, below, below],
                [0, 0.25f, 0.78f, 1],
                SKShaderTileMode.Repeat);
        }

        return _gradient;
    }
}
