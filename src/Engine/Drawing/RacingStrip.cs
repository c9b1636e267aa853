using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Pictures one above the other that race by too fast to be read: smeared along their way, in full colour, without an end.</summary>
public sealed class RacingStrip : Visual
{
    /// <summary>Pixels for a unit. Along the way all is smeared, so few will do.</summary>
    private static readonly Vector2 Detail = new(1, 0.25f);

    /// <summary>Smearing spreads a picture thin and mixes its outline into its colours; this gives both their strength back.</summary>
    private static readonly float[] Strength = Strengthen(saturation: 1.35f, light: 1.25f, alpha: 2);

    private IReadOnlyList<Sprite> _sprites = [];
    private SKImage? _strip;

    /// <summary>Painted before all its pictures had arrived.</summary>
    private bool _isBlurred;
    private float _scroll;

    public RacingStrip() => Touchable = false;

    /// <summary>From the top.</summary>
    public IReadOnlyList<Sprite> Sprites
    {
        get => _sprites;
        set
        {
            if (!_sprites.SequenceEqual(value))
            {
                _sprites = value;
                DropStrip();
                Changed();
            }
        }
    }

    /// <summary>Units from one picture to the next.</summary>
    public float Spacing { get; set; } = 210;

    /// <summary>Units over which a picture is smeared, up and down.</summary>
    public float Smear { get; set; } = 36;

    /// <summary>How far the strip has run down, in units.</summary>
    public float Scroll
    {
        get => _scroll;
        set
        {
            _scroll = value % Math.Max(1, Spacing * _sprites.Count);
            Changed();
        }
    }

    protected internal override bool DrawsDown => true;

    protected internal override float Overflow => 0;

    protected internal override void Draw(in DrawContext context)
    {
        if (_sprites.Count == 0)
        {
            return;
        }

        var size = Object.Size;
        var length = Spacing * _sprites.Count;
        var pages = Stage.Renderer.Pages;
        if (_strip is null || _isBlurred)
        {
            DropStrip();
            pages.HasMissed = false;
            _strip = Paint(size.X, context.Scale);
            _isBlurred = pages.HasMissed;
        }

        var canvas = context.Canvas;
        var paint = Stage.Renderer.Paint;
        paint.Color = SKColors.White.WithAlpha((byte)(255 * context.Alpha));
        canvas.Save();
        canvas.ClipRect(SKRect.Create(size.X, size.Y));
        for (var top = _scroll - length; top < size.Y; top += length)
        {
            canvas.DrawImage(_strip, SKRect.Create(0, top, size.X, length), Picture.Smooth, paint);
        }

        canvas.Restore();
    }

    protected override void OnDestroyed() => DropStrip();

    private static float[] Strengthen(float saturation, float light, float alpha)
    {
        var (r, g, b) = ((1 - saturation) * 0.3f * light, (1 - saturation) * 0.59f * light, (1 - saturation) * 0.11f * light);
        var own = saturation * light;
        return
        [
            r + own, g, b, 0, 0,
            r, g + own, b, 0, 0,
            r, g, b + own, 0, 0,
            0, 0, 0, alpha, 0,
        ];
    }

    private SKImage Paint(float width, float pixelsPerUnit)
    {
        // One more picture at either end, so that the last smears into the first.
        var count = _sprites.Count;
        var cell = Spacing * Detail.Y;
        using var surface = SKSurface.Create(new SKImageInfo((int)(width * Detail.X), (int)MathF.Round(cell * (count + 2))));
        using var blur = SKImageFilter.CreateBlur(0, Smear * Detail.Y);
        using var stronger = SKColorFilter.CreateColorMatrix(Strength);
        using var layer = new SKPaint();
        layer.ImageFilter = SKImageFilter.CreateColorFilter(stronger, blur);
        var canvas = surface.Canvas;
        canvas.SaveLayer(layer);
        canvas.Scale(Detail.X, Detail.Y);
        for (var i = 0; i < count + 2; i++)
        {
            var sprite = _sprites[(i + count - 1) % count];
            var side = Math.Min(width, Spacing);
            var place = SKRect.Create((width - side) / 2, (i * Spacing) + ((Spacing - side) / 2), side, side);
            Stage.Renderer.Pages.Find(sprite.Page)?.Draw(canvas, sprite, sprite.Source, sprite.PlaceIn(place), MathF.Min(1, pixelsPerUnit), null);
        }

        canvas.Restore();
        layer.ImageFilter.Dispose();
        using var all = surface.Snapshot();
        return all.Subset(SKRectI.Create(0, (int)MathF.Round(cell), all.Width, (int)MathF.Round(cell * count)));
    }

    private void DropStrip()
    {
        _strip?.Dispose();
        _strip = null;
    }
}
