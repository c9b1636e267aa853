/*
 * Paints a text that Lay has put in place. Draw leaves out what could not be seen, has the layout
 * brought up to date, and then either stretches one picture of the letters while their scale
 * changes or calls DrawAll. DrawAll paints from back to front: shadow, outline, letters with their
 * edges and link lines, then inline pictures. These steps hand on one paint, so each sets its own
 * colour and puts style and shader back for the next.
 */
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Text
{
    /// <summary>How much darker the lower edge of letters is than their front, and how much lighter the upper one.</summary>
    private const float Shade = 0.35f;
    private const float Light = 0.8f;

    /// <summary>The upper edge's height as a part of the lower one's.</summary>
    private const float LitPart = 0.4f;

    private SKShader? _gradient;
    /// <summary>
    /// The two colours and the line height that _gradient was made from; if one differs, Gradient
    /// makes it anew.
    /// </summary>
    private (SKColor, SKColor, float) _gradientFor;

    protected internal override bool DrawsDown => true;

    /// <summary>
    /// The margin around the text for the fading layer and for the recorded still picture. Whatever
    /// is drawn beyond it may be cut off there.
    /// </summary>
    protected internal override float Overflow => Size + Look.Outline + Look.Shadow.Length();

    protected internal override void Draw(in DrawContext context)
    {
        var color = Color;
        var alpha = context.Alpha * color.Alpha / 255f;
        // 0.002 is about half of one step of 255, so nothing would show. Leaving here also spares
        // the layout.
        if (_value.Length == 0 || alpha < 0.002f)
        {
            return;
        }

        // Has to come before IsGrowing: a new layout sets _drawnScale to 0, so changed letters are
        // drawn sharp once before a still picture may stand in for them.
        Lay();

        // What the card keeps of pictures only the main thread may touch.
        if (IsGrowing(context.Scale) && !Stage.Renderer.IsPlain && (_layout.Pictures.Count == 0 || Stage.Renderer.Pages.Gpu is null))
        {
            DrawStill(context, alpha);
        }
        else
        {
            DrawAll(context, color, alpha);
        }
    }

    /// <summary>
    /// Needs a layout that is up to date, and a colour whose own alpha is already part of the given
    /// alpha. The canvas stays moved and scaled afterwards; only the fading layer is taken off
    /// again.
    /// </summary>
    private void DrawAll(in DrawContext context, SKColor color, float alpha)
    {
        var canvas = context.Canvas;
        var paint = Stage.Renderer.Paint;
        var look = Look;
        var origin = Origin;
        // Origin is in the rectangle's units, so the move comes before the scale. From there on
        // everything is in the layout's units.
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
            // The box is turned back into layout units: 200 wide at scale 0.5 makes 400. The layer
            // fades as a whole when it is restored, so its contents are drawn with alpha 1, or
            // they would fade twice.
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

    /// <summary>
    /// A stroke lies half inside the letter, so twice the outline's width shows the outline once.
    /// Coloured runs get the same paint colour as the others here. The style goes back to Fill
    /// because DrawLetters uses this paint next.
    /// </summary>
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
            // The style's edge colour and gradient suit only its own colour. Letters in another
            // get an edge mixed from that colour and a plain front.
            var isAsStyled = run.Color is null && color == look.Color;
            var front = run.Color ?? color;
            if (look.Edge > 0)
            {
                paint.Color = Faded(isAsStyled && look.EdgeColor is { } edge ? edge : Mix(front, SKColors.Black, Shade), alpha);
                canvas.DrawText(run.Glyphs, 0, look.Edge, paint);
                paint.Color = Faded(Mix(front, SKColors.White, Light), alpha);
                canvas.DrawText(run.Glyphs, 0, 0, paint);
            }

            paint.Color = Faded(front, alpha);
            if (isAsStyled && look.ColorBelow is { } below)
            {
                paint.Shader = Gradient(front, below);
            }

            // The front lies between the two edges: with an Edge of 5 the dark one is at 5, the
            // light one at 0 and the front at 2, so a rim of each stays visible.
            canvas.DrawText(run.Glyphs, 0, look.Edge * LitPart, paint);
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
            // While its page is not found, a picture is left out and its room stays empty.
            if (Stage.Renderer.Pages.Find(picture.Sprite.Page) is { } page)
            {
                paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
                page.Draw(context.Canvas, picture.Sprite, picture.Sprite.Source, picture.Sprite.PlaceIn(picture.Place), context.Scale * _scale, paint);
            }
        }
    }

    /// <summary>Over the height of the capitals, again on every line; a step in the middle makes the letters gleam.</summary>
    private SKShader Gradient(SKColor top, SKColor below)
    {
        // Kept from frame to frame. With a line height of 50 the mix jumps from 0.3 to 0.75
        // between 24.5 and 27.
        if (_gradient is null || _gradientFor != (top, below, _layout.LineHeight))
        {
            _gradient?.Dispose();
            _gradientFor = (top, below, _layout.LineHeight);
            _gradient = SKShader.CreateLinearGradient(
                SKPoint.Empty,
                new SKPoint(0, _layout.LineHeight),
                [top, Mix(top, below, 0.3f), Mix(top, below, 0.75f), below],
                [0.2f, 0.49f, 0.54f, 0.8f],
                SKShaderTileMode.Repeat);
        }

        return _gradient;
    }

    /// <summary>
    /// The result is opaque whatever the alpha of the two colours; Faded brings transparency in.
    /// 100 mixed towards 0 by 0.35 gives 65.
    /// </summary>
    private static SKColor Mix(SKColor from, SKColor to, float part)
    {
        return new SKColor(Between(from.Red, to.Red), Between(from.Green, to.Green), Between(from.Blue, to.Blue));

        byte Between(byte a, byte b) => (byte)(a + (b - a) * part + 0.5f);
    }
}
