using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Puppet
{
    private SKColorFilter? _tint;
    private SKColor _tintColor = SKColors.White;

    protected internal override bool DrawsDown => true;

    /// <summary>It only breathes.</summary>
    internal override bool IsCalm => "idle".Equals(_animation?.Name, StringComparison.OrdinalIgnoreCase) && _blendTime >= _blendLength;

    protected internal override float Overflow => MathF.Max(Object.Size.X, Object.Size.Y) * 0.6f;

    protected internal override void Draw(in DrawContext context)
    {
        var alpha = context.Alpha * Color.Alpha / 255 * _pose.Root.Alpha;
        if (_model is null || alpha < 0.004f)
        {
            return;
        }

        var canvas = context.Canvas;
        var paint = Stage.Renderer.Paint;
        var start = canvas.Save();
        if (alpha < 0.996f)
        {
            // Faded as a whole: parts lie over each other and would shine through.
            paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
            canvas.SaveLayer(paint);
        }

        canvas.Concat(Renderer.ToSkia(ToRectangle()));
        paint.ColorFilter = Tint();
        for (var i = 0; i < _model.Parts.Length; i++)
        {
            DrawPart(context, paint, i);
        }

        paint.ColorFilter = null;
        canvas.RestoreToCount(start);
    }

    protected override void OnDestroyed()
    {
        _tint?.Dispose();
        _tint = null;
    }

    private void DrawPart(in DrawContext context, SKPaint paint, int index)
    {
        var canvas = context.Canvas;
        var part = _model!.Parts[index];
        var alpha = _pose.Joints[index].Alpha;
        var own = Matrix3x2.Identity;
        switch (part.Name)
        {
            case "eyelid_l" or "eyelid_r":
                // Lids come down from above the eye.
                if (_pose.Blink < 0.05f)
                {
                    return;
                }

                own = Matrix3x2.CreateScale(1, Math.Min(1, _pose.Blink), new Vector2(0, part.Place.Y));
                break;
            case "mouth" when _mouth > 0.15f && HasOpenMouth():
                return;
            case "mouth_open":
                if (_mouth <= 0.15f)
                {
                    return;
                }

                own = Matrix3x2.CreateScale(1, 0.4f + 0.6f * _mouth, new Vector2(0, part.Place.Y));
                break;
            case "eye_l" or "eye_r":
                own = Matrix3x2.CreateTranslation(_look.X * 5, -_look.Y * 5);
                break;
        }

        if (alpha <= 0 || part.Picture is not { } picture || Stage.Renderer.Pages.Find(picture.Page) is not { } page)
        {
            return;
        }

        canvas.Save();
        canvas.Concat(Renderer.ToSkia(own * _places[index]));
        paint.Color = SKColors.White.WithAlpha((byte)(Math.Min(1, alpha) * 255 + 0.5f));
        var target = picture.PlaceIn(SKRect.Create(part.Place.X, part.Place.Y, part.Size.X, part.Size.Y));
        page.Draw(canvas, picture, picture.Source, target, context.Scale * Object.Size.Y / _model!.Size.Y, paint);
        canvas.Restore();
    }

    private bool HasOpenMouth() => Array.Exists(_model!.Parts, static p => p.Name == "mouth_open");

    /// <summary>From the drawing to the object's rectangle, Y down in both: as large as fits, standing on the lower edge.</summary>
    private Matrix3x2 ToRectangle()
    {
        var size = Object.Size;
        var scale = MathF.Min(size.X / _model!.Size.X, size.Y / _model.Size.Y);
        var fit = Matrix3x2.CreateScale(_mirrored ? -scale : scale, scale);
        fit.M31 = size.X / 2 - fit.M11 * _model.Size.X / 2;
        fit.M32 = size.Y - scale * _model.Size.Y;
        return fit;
    }

    private Vector2 Upward(Vector2 point) => new(point.X, Object.Size.Y - point.Y);

    private SKColorFilter? Tint()
    {
        var wanted = Color.WithAlpha(255);
        if (wanted != _tintColor)
        {
            _tintColor = wanted;
            _tint?.Dispose();
            _tint = wanted == SKColors.White ? null : SKColorFilter.CreateBlendMode(wanted, SKBlendMode.Modulate);
        }

        return _tint;
    }
}
