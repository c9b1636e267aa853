/*
 * Fills its object's rectangle with one colour, or with a vertical run between two, using the
 * paint that the stage's renderer lends out. The run needs a shader, which Draw makes when first
 * needed and keeps from frame to frame; new colours, a new height or the end of the object dispose
 * of it. Color's own opacity stays out of the shader and goes on the paint, so fading the box
 * costs no new gradient.
 */
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A plain rectangle, with round corners and a second colour if wanted: shades, plates, test fixtures.</summary>
public sealed class Box : Visual
{
    private float _radius;
    private SKColor? _colorBelow;
    private SKShader? _shader;
    private float _shaderHeight;

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Changed();
        }
    }

    /// <summary>Colour at the foot, when the box runs from one colour to another.</summary>
    public SKColor? ColorBelow
    {
        get => _colorBelow;
        set
        {
            _colorBelow = value;
            DropShader();
            Changed();
        }
    }

    public override SKColor Color
    {
        set
        {
            // Alpha is left out of the comparison because the gradient is built from the opaque
            // colour: going from 255 to 100 keeps the shader.
            if (value.WithAlpha(255) != base.Color.WithAlpha(255))
            {
                DropShader();
            }

            base.Color = value;
        }
    }

    protected internal override bool DrawsDown => true;

    protected internal override float Overflow => 1;

    internal override SKRect? Core => Color.Alpha == 255 && _colorBelow is not { Alpha: < 255 } ? new SKRect(_radius, _radius, _radius, _radius) : null;

    protected internal override void Draw(in DrawContext context)
    {
        var size = Object.Size;
        var paint = Stage.Renderer.Paint;
        // The cast cuts off, so the half rounds: 255 at a context alpha of 0.5 gives 128 instead
        // of 127.
        paint.Color = Color.WithAlpha((byte)(Color.Alpha * context.Alpha + 0.5f));
        if (_colorBelow is { } below)
        {
            if (_shader is null || _shaderHeight != size.Y)
            {
                DropShader();
                _shaderHeight = size.Y;
                _shader = MakeGradient(Color.WithAlpha(255), below, size.Y);
            }

            paint.Shader = _shader;
        }

        context.Canvas.DrawRoundRect(0, 0, size.X, size.Y, _radius, _radius, paint);
        // The paint is shared, and a shader left on it would colour whatever is drawn with it
        // next.
        paint.Shader = null;
    }

    protected override void OnDestroyed() => DropShader();

    /// <summary>A stretched picture of the colours: for the processor a tenth of the work of a true gradient.</summary>
    private static SKShader MakeGradient(SKColor top, SKColor below, float height)
    {
        const int Steps = 256;
        using var surface = SKSurface.Create(new SKImageInfo(1, Steps));
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateLinearGradient(SKPoint.Empty, new SKPoint(0, Steps), [top, below], SKShaderTileMode.Clamp);
        surface.Canvas.DrawPaint(paint);
        paint.Shader.Dispose();
        using var colors = surface.Snapshot();
        // The strip is 1 by 256 pixels. A box 512 high stretches each to 2 units, and clamping
        // spreads the single column over the whole width.
        return colors.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Picture.Smooth, SKMatrix.CreateScale(1, height / Steps));
    }

    private void DropShader()
    {
        _shader?.Dispose();
        _shader = null;
    }
}
