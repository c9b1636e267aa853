using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Text
{
    private LaterImage? _still;
    private SKColor _stillColor;
    private float _stillScale;
    private float _drawnScale;
    private int _grownLook = -1;

    /// <summary>Nothing is new but its size.</summary>
    internal override bool IsCalm => LookVersion == _grownLook;

    /// <summary>True while the same letters are drawn in another size with every frame: each would be made of its curves again.</summary>
    private bool IsGrowing(float scale)
    {
        var isGrowing = _drawnScale > 0 && MathF.Abs(scale - _drawnScale) > 0.0005f * scale;
        _drawnScale = scale;
        return isGrowing;
    }

    /// <summary>Draws one picture of the letters, stretched. It is a little soft, which nobody sees in motion.</summary>
    private void DrawStill(in DrawContext context, float alpha)
    {
        var reach = Overflow;
        var area = new SKRect(-reach, -reach, _laidFor.X + reach, _laidFor.Y + reach);
        var color = Color.WithAlpha(255);
        if (_still is null || _stillColor != color || context.Scale > _stillScale * 1.25f)
        {
            DropStill();
            _stillColor = color;
            _stillScale = MathF.Max(context.Scale, Object.GetInParents<Canvas>()?.PixelsPerUnit ?? 0);
            _still = MakeStill(area, color);
        }

        if (_still.Image is { } letters)
        {
            var paint = Stage.Renderer.Paint;
            paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
            context.Canvas.DrawImage(letters, SKRect.Create(letters.Width, letters.Height), area, Picture.Smooth, paint);
        }
        else
        {
            DrawAll(context, Color, alpha);
        }

        // Should it have grown for the last time, the next frame shows it sharp.
        Changed();
        _grownLook = LookVersion;
    }

    private LaterImage MakeStill(SKRect area, SKColor color)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(area);
        DrawAll(new DrawContext(canvas, 1, _stillScale), color, 1);
        var size = new SKSizeI((int)MathF.Ceiling(area.Width * _stillScale), (int)MathF.Ceiling(area.Height * _stillScale));
        var fit = SKMatrix.CreateScale(size.Width / area.Width, size.Height / area.Height).PreConcat(SKMatrix.CreateTranslation(-area.Left, -area.Top));
        var still = new LaterImage(recorder.EndRecording(), size, fit);
        if (Stage.Renderer.Pages.LoadsAhead)
        {
            still.PaintLater();
        }
        else
        {
            still.Paint();
        }

        return still;
    }

    private void DropStill()
    {
        _still?.Dispose();
        _still = null;
    }
}
