/*
 * Paints one sprite into the object's rectangle: whole, cut by a fill amount, or in nine parts
 * when the sprite has a slice. Property setters only store values, mark the colour filter as old
 * and report the change; Draw rebuilds the filter when it next paints. Draw then borrows the
 * renderer's paint, hands it to DrawSliced or DrawSimple, and puts its blend mode and filter back.
 * FindQuick and Shape serve other ways of painting the same picture, and both refuse one that is
 * sliced or partly filled.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Draws a picture of an atlas in the object's rectangle.</summary>
public sealed partial class Picture : Visual, IFillable
{
    internal static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.None);

    private Sprite? _sprite;
    private bool _preserveAspect;
    private float _fillAmount = 1;
    private FillMode _fillMode;
    private bool _silhouette;
    private bool _grayscale;
    private bool _glow;
    /// <summary>
    /// Owned here: MakeFilter disposes the previous one and OnDestroyed the last. Null lets the
    /// sprite's colours through unchanged.
    /// </summary>
    private SKColorFilter? _filter;
    /// <summary>
    /// Several changes between two draws cost one rebuild, since only Draw acts on this mark.
    /// </summary>
    private bool _filterIsOld;

    /// <summary>What is shown; null draws nothing.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            Set(ref _sprite, value);

            // A large one takes longer to decode than a frame may last, and whoever sets it shows it soon.
            if (value is not null && Stage.Renderer.Pages is { LoadsAhead: true } pages)
            {
                value.Page.PrepareFor(pages);
            }
        }
    }

    /// <summary>Fits the picture into the rectangle without distorting it.</summary>
    public bool PreserveAspect
    {
        get => _preserveAspect;
        set => Set(ref _preserveAspect, value);
    }

    /// <summary>How much of the picture shows, 0 to 1. One with kept borders shrinks instead of being cut, so a bar keeps its round end.</summary>
    public float FillAmount
    {
        get => _fillAmount;
        // Clamped before the comparison, so setting 1.2 on a full picture counts as no change.
        set => Set(ref _fillAmount, Math.Clamp(value, 0, 1));
    }

    /// <summary>
    /// Matters only while FillAmount is below 1.
    /// </summary>
    public FillMode FillMode
    {
        get => _fillMode;
        set => Set(ref _fillMode, value);
    }

    /// <summary>Paints the shape flat in <see cref="Visual.Color"/>.</summary>
    public bool Silhouette
    {
        get => _silhouette;
        set => Set(ref _silhouette, value);
    }

    /// <summary>
    /// Has no effect while Silhouette is set, because MakeFilter returns before it gets here.
    /// </summary>
    public bool Grayscale
    {
        get => _grayscale;
        set => Set(ref _grayscale, value);
    }

    /// <summary>Adds its light to what lies below, instead of covering it.</summary>
    public bool Glow
    {
        get => _glow;
        set => Set(ref _glow, value);
    }

    public override SKColor Color
    {
        set
        {
            // Must be compared before the base takes the new value. Alpha is left out because Draw
            // puts it into the paint, so fading from 255 to 128 keeps the filter; an earlier mark
            // is kept too.
            _filterIsOld |= value.WithAlpha(255) != base.Color.WithAlpha(255);
            base.Color = value;
        }
    }

    protected internal override bool DrawsDown => true;

    protected internal override float Overflow => 2;

    internal override bool Glows => _glow;

    /// <summary>
    /// Null wherever something below may show: faded, partly filled, glowing, or with margins left
    /// by the kept aspect. An opaque sprite gives an empty rectangle, which is not the same answer
    /// as null.
    /// </summary>
    internal override SKRect? Core =>
        _sprite is not { } sprite || Color.Alpha < 255 || _fillAmount < 1 || _glow || _preserveAspect ? null
        : sprite.IsOpaque ? SKRect.Empty
        : sprite.Core;

    protected internal override void Draw(in DrawContext context)
    {
        // Runs to 255. Below 0.5 it would round to a paint alpha of 0, so nothing is drawn; 127.5
        // becomes 128.
        var alpha = context.Alpha * Color.Alpha;
        if (_sprite is not { } sprite || _fillAmount <= 0 || alpha < 0.5f || Stage.Renderer.Pages.Find(sprite.Page) is not { } page)
        {
            return;
        }

        if (_filterIsOld)
        {
            MakeFilter();
        }

        var paint = Stage.Renderer.Paint;
        // White, because the tint comes from the filter; only the alpha is used here.
        paint.Color = new SKColor(255, 255, 255, (byte)(alpha + 0.5f));
        paint.ColorFilter = _filter;
        if (_glow)
        {
            paint.BlendMode = SKBlendMode.Plus;
        }

        var bounds = SKRect.Create(Object.Size.X, Object.Size.Y);
        if (sprite.Slice is { } slice)
        {
            DrawSliced(context, page, sprite, slice, bounds, paint);
        }
        else
        {
            DrawSimple(context, page, sprite, bounds, paint);
        }

        // The paint is shared. RacingStrip, for one, sets only its colour, so a leftover Plus or
        // tint would show up in its drawing.
        paint.BlendMode = SKBlendMode.SrcOver;
        paint.ColorFilter = null;
    }

    /// <summary>Not stretched between its borders, and all of it shows.</summary>
    private bool IsInOnePiece => _fillAmount >= 1 && _sprite?.Slice is null;

    /// <summary>Paints with the picture's pixels where it shows them; null when it is not drawn in one piece, or not there.</summary>
    internal SKShader? Shape(float pixelsPerUnit, out SKRect area)
    {
        area = default;
        if (_sprite is not { } sprite || !IsInOnePiece || Color.Alpha < 255 || Stage.Renderer.Pages.Find(sprite.Page) is not { } page)
        {
            return null;
        }

        area = sprite.PlaceIn(Fit(sprite, SKRect.Create(Object.Size.X, Object.Size.Y)));
        var source = sprite.Source;
        // Find takes the source by reference and may change it, so the scales below have to be
        // worked out after this call.
        var image = page.Find(sprite, ref source, area.Width * pixelsPerUnit / source.Width);
        var (x, y) = (area.Width / source.Width, area.Height / source.Height);
        // The matrix lays source.Left on area.Left. With a source from 100 to 150 and an area from
        // 10 to 35, x is 0.5 and the shift 10 - 50 = -40, so 100 lands on 10 and 150 on 35.
        return image?.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth, SKMatrix.CreateScaleTranslation(x, y, area.Left - (source.Left * x), area.Top - (source.Top * y)));
    }

    protected override void OnDestroyed()
    {
        _filter?.Dispose();
        _filter = null;
    }

    private void DrawSimple(in DrawContext context, AtlasPage page, Sprite sprite, SKRect bounds, SKPaint paint)
    {
        bounds = Fit(sprite, bounds);
        var canvas = context.Canvas;
        var target = sprite.PlaceIn(bounds);
        var source = sprite.Source;
        if (_fillAmount < 1)
        {
            if (_fillMode is FillMode.Radial or FillMode.RadialBack)
            {
                canvas.Save();
                ClipSector(canvas, bounds);
                page.Draw(canvas, sprite, source, target, context.Scale, paint);
                canvas.Restore();
                return;
            }

            // The fill is measured on the whole bounds, not on the sprite's target. With bounds 0
            // to 100 and a target 20 to 80, half a fill shows 20 to 50, while a tenth misses the
            // target and draws nothing.
            var shown = Shown(bounds);
            shown.Intersect(target);
            if (shown.Width <= 0 || shown.Height <= 0)
            {
                return;
            }

            source = Part(source, target, shown);
            target = shown;
        }

        page.Draw(canvas, sprite, source, target, context.Scale, paint);
    }

    /// <summary>
    /// Centres from zero and ignores the corner of the bounds, so they must start at 0, 0. A 100 by
    /// 50 sprite in 200 by 200 gets scale 2 and lies at 0, 50. A sprite without a size would divide
    /// by zero and takes the full bounds.
    /// </summary>
    private SKRect Fit(Sprite sprite, SKRect bounds)
    {
        if (!_preserveAspect || sprite.Size is not { X: > 0, Y: > 0 })
        {
            return bounds;
        }

        var scale = MathF.Min(bounds.Width / sprite.Size.X, bounds.Height / sprite.Size.Y);
        var size = sprite.Size * scale;
        return SKRect.Create((bounds.Width - size.X) / 2, (bounds.Height - size.Y) / 2, size.X, size.Y);
    }

    /// <summary>The pixels of a source that belong to a part of its target.</summary>
    private static SKRect Part(SKRect source, SKRect target, SKRect part)
    {
        var scaleX = source.Width / target.Width;
        var scaleY = source.Height / target.Height;
        return new SKRect(
            source.Left + (part.Left - target.Left) * scaleX,
            source.Top + (part.Top - target.Top) * scaleY,
            source.Left + (part.Right - target.Left) * scaleX,
            source.Top + (part.Bottom - target.Top) * scaleY);
    }

    /// <summary>The part of the rectangle that a straight fill shows.</summary>
    private SKRect Shown(SKRect bounds) => _fillMode switch
    {
        FillMode.Horizontal => bounds with { Right = bounds.Left + bounds.Width * _fillAmount },
        FillMode.FromRight => bounds with { Left = bounds.Right - bounds.Width * _fillAmount },
        FillMode.Vertical => bounds with { Top = bounds.Bottom - bounds.Height * _fillAmount },
        FillMode.FromTop => bounds with { Bottom = bounds.Top + bounds.Height * _fillAmount },
        _ => bounds,
    };

    /// <summary>
    /// Cuts the canvas to a wedge that starts at twelve o'clock and runs clockwise, or backwards
    /// for RadialBack; a fill of 0.25 leaves the upper right quarter. Callers save the canvas
    /// before and restore it after.
    /// </summary>
    private void ClipSector(SKCanvas canvas, SKRect bounds)
    {
        using var sector = new SKPathBuilder();
        var sweep = 360 * _fillAmount * (_fillMode == FillMode.RadialBack ? -1 : 1);
        // The circle must pass beyond the corners, or its arc would cut them: for 100 by 50 the
        // radius is 150, the corner only 56 away.
        var reach = bounds.Width + bounds.Height;
        var around = new SKRect(bounds.MidX - reach, bounds.MidY - reach, bounds.MidX + reach, bounds.MidY + reach);
        sector.MoveTo(bounds.MidX, bounds.MidY);
        sector.ArcTo(around, -90, sweep, forceMoveTo: false);
        sector.Close();
        using var path = sector.Detach();
        canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
    }

    private void MakeFilter()
    {
        _filterIsOld = false;
        _filter?.Dispose();
        _filter = null;
        var tint = Color.WithAlpha(255);
        if (_silhouette)
        {
            // SrcIn keeps the sprite's alpha and replaces its colours.
            _filter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.SrcIn);
            return;
        }

        if (tint != SKColors.White)
        {
            _filter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        }

        if (_grayscale)
        {
            // Holds the plain tint so that it is disposed once the composed filter has taken its
            // place.
            using var tinted = _filter;
            using var gray = SKColorFilter.CreateColorMatrix(
            [
                0.30f, 0.59f, 0.11f, 0, 0,
                0.30f, 0.59f, 0.11f, 0, 0,
                0.30f, 0.59f, 0.11f, 0, 0,
                0, 0, 0, 1, 0,
            ]);
            // The second filter runs first: red 200 turns into grey 60, which is then tinted.
            // Without a tint, grey runs twice, which changes nothing more as its weights add up to
            // 1.
            _filter = tinted is null ? SKColorFilter.CreateCompose(gray, gray) : SKColorFilter.CreateCompose(tinted, gray);
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
        {
            field = value;
            _filterIsOld = true;
            Changed();
        }
    }
}
