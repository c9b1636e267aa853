using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Text
{
    /// <summary>Part of its size by which a text that only moves seems to grow, for want of more digits.</summary>
    private const float SameSize = 1e-5f;

    private LaterImage? _still;
    private SKColor _stillColor;
    private SKRect _stillArea;
    private float _stillScale;
    private float _drawnScale;
    private int _grownLook = -1;

    /// <summary>Nothing is new but its size.</summary>
    internal override bool IsCalm => LookVersion == _grownLook;

    /// <summary>True while the same letters are drawn in another size with every frame: each would be made of its curves again.</summary>
    private bool IsGrowing(float scale)
    {
        var isGrowing = _drawnScale > 0 && MathF.Abs(scale - _drawnScale) > SameSize * scale;
        _drawnScale = scale;
        return isGrowing;
    }

    /// <summary>Draws one picture of the letters, stretched. It is a little soft, which nobody sees in motion.</summary>
    private void DrawStill(in DrawContext context, float alpha)
    {
        var color = Color.WithAlpha(255);
        if (_still is null || _stillColor != color || context.Scale > _stillScale * 1.25f)
        {
            DropStill();
            _stillColor = color;
            _still = TakeCopy() ?? MakeStill(context.Scale, color);
        }

        if (_still.Image is { } letters)
        {
            var paint = Stage.Renderer.Paint;
            paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
            context.Canvas.DrawImage(letters, SKRect.Create(letters.Width, letters.Height), _stillArea, Picture.Smooth, paint);
        }
        else
        {
            DrawAll(context, Color, alpha);
        }

        // Should it have grown for the last time, the next frame shows it sharp.
        Changed();
        _grownLook = LookVersion;
    }

    /// <summary>The pixels that showed the text until now, if they hold all its letters.</summary>
    private LaterImage? TakeCopy()
    {
        var reach = Look.Outline + Look.Shadow.Length() + Slack;
        var letters = new SKRect(-reach, -reach, _laidFor.X + reach, _laidFor.Y + reach);
        var copy = Color.Alpha == 255 ? Stage.Renderer.TakeCopy(this, letters, out _stillArea) : null;
        _stillScale = copy?.Image?.Width / _stillArea.Width ?? 0;
        return copy;
    }

    private LaterImage MakeStill(float scale, SKColor color)
    {
        var reach = Overflow;
        var area = _stillArea = new SKRect(-reach, -reach, _laidFor.X + reach, _laidFor.Y + reach);
        _stillScale = MathF.Max(scale, Object.GetInParents<Canvas>()?.PixelsPerUnit ?? 0);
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
