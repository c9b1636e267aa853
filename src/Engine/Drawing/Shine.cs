using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Lets a streak of light sweep over the <see cref="Picture"/> of its object.</summary>
public sealed class Shine : Visual, ITemplateChecked
{
    private const float Slant = 0.35f;

    private static readonly SKColor Edge = SKColors.White.WithAlpha(0);

    private SKShader? _streak;
    private SKPaint? _joining;
    private SKPaint? _shape;
    private float _time = float.PositiveInfinity;
    private bool _repeats;

    public Shine() => Touchable = false;

    /// <summary>Seconds of one sweep.</summary>
    public float Duration { get; set; } = 0.7f;

    /// <summary>Seconds between two sweeps.</summary>
    public float Pause { get; set; } = 2.5f;

    /// <summary>Sweeps again and again by itself.</summary>
    public bool Auto { get; set; }

    /// <summary>Width of the streak as a part of the picture's.</summary>
    public float Width { get; set; } = 0.3f;

    /// <summary>How bright the middle is, 0 to 1.</summary>
    public float Strength { get; set; } = 0.7f;

    protected internal override bool DrawsDown => true;

    protected internal override float Overflow => 2;

    internal override bool Glows => true;

    internal override bool IsCalm => true;

    /// <summary>One sweep, or one after another.</summary>
    public void Play(bool repeat = false)
    {
        _repeats = repeat;
        _time = 0;
        Changed();
    }

    public void Play(float seconds)
    {
        Duration = seconds;
        Play();
    }

    public void Check(Action<string> report)
    {
        if (Object.Get<Picture>() is null)
        {
            report($"the light on \"{Object.Name}\" has no picture to sweep over.");
        }
    }

    protected override void OnEnabled()
    {
        if (Auto)
        {
            Play(repeat: true);
        }
    }

    protected override void OnUpdate()
    {
        if (float.IsPositiveInfinity(_time))
        {
            return;
        }

        var wasSeen = _time <= Duration;
        _time += Clock.Delta;
        if (_time > Duration + Pause)
        {
            _time = _repeats ? 0 : float.PositiveInfinity;
        }

        if (wasSeen || _time <= Duration)
        {
            Changed();
        }
    }

    protected override void OnDestroyed()
    {
        _streak?.Dispose();
        _joining?.Dispose();
        _shape?.Dispose();
        (_streak, _joining, _shape) = (null, null, null);
    }

    protected internal override void Draw(in DrawContext context)
    {
        if (_time > Duration || Object.Get<Picture>() is not { } picture)
        {
            return;
        }

        var size = Object.Size;
        var canvas = context.Canvas;
        _joining ??= new SKPaint { BlendMode = SKBlendMode.Plus, IsAntialias = true };
        _shape ??= new SKPaint { BlendMode = SKBlendMode.SrcIn };
        _streak ??= SKShader.CreateLinearGradient(SKPoint.Empty, new SKPoint(1, Slant), [Edge, SKColors.White, Edge], SKShaderTileMode.Clamp);

        _joining.Color = Color.WithAlpha((byte)(255 * context.Alpha * Strength));
        var width = size.X * Width;
        var reach = width + size.Y * Slant;
        var left = -reach + (size.X + reach) * _time / Duration;
        var place = SKMatrix.CreateScaleTranslation(width, width, left, 0);

        // Where the light ends to the right at the top, and to the left at the bottom.
        var lit = new SKRect(left - size.Y * Slant, 0, left + width * (1 + Slant * Slant), size.Y);
        if (picture.Shape(context.Scale, out var area) is { } shape)
        {
            using (shape)
            using (var light = _streak.WithLocalMatrix(place))
            using (_joining.Shader = SKShader.CreateCompose(light, shape, SKBlendMode.DstIn))
            {
                canvas.DrawRect(SKRect.Intersect(area, lit), _joining);
                _joining.Shader = null;
            }

            return;
        }

        // The shape gathers in a layer, light takes its place, and the whole is added to the picture.
        var layer = canvas.SaveLayer(SKRect.Intersect(SKRect.Create(size.X, size.Y), lit), _joining);
        picture.Draw(context with { Alpha = 1 });
        canvas.Concat(place);
        _shape.Shader = _streak;
        canvas.DrawPaint(_shape);
        canvas.RestoreToCount(layer);
    }
}
