using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Renderer
{
    /// <summary>Part of the screen; a smaller cover would cost more than it saves.</summary>
    private const float LeastCover = 0.1f;

    private readonly List<SKRect> _covers = [];
    private SeenPart[] _seen = [];

    /// <summary>The topmost item that hides the whole screen; -1 without one.</summary>
    private int _wall;

    /// <summary>Finds, from the top down, the part of every item's pixels that no opaque picture above hides.</summary>
    private void FindSeen()
    {
        var least = Area(Screen) * LeastCover;
        _covers.Clear();
        _wall = -1;
        if (_seen.Length < _list.Count)
        {
            _seen = new SeenPart[_list.Count * 2];
        }

        for (var i = _list.Count - 1; i >= 0; i--)
        {
            ref readonly var item = ref _list[i];
            var all = item.Alpha > 0 && item.Visual.Color.Alpha > 0 ? SKRect.Intersect(PixelsOf(item), item.Mask < 0 ? Screen : _maskLooks[item.Mask].Pixels) : SKRect.Empty;
            var seen = all;
            foreach (var cover in _covers)
            {
                seen = Without(seen, cover);
            }

            var hole = SKRect.Empty;
            foreach (var cover in _covers)
            {
                var hidden = SKRect.Intersect(seen, cover);
                if (Area(hidden) > MathF.Max(least, Area(hole)))
                {
                    hole = hidden;
                }
            }

            _seen[i] = new SeenPart(seen, Area(all) - Area(seen) > least, hole);
            if (!IsPlain && item is { Alpha: >= 1, Mask: < 0, ToPixels: { M12: 0, M21: 0 } } && Area(seen) > least && item.Visual.Core is { } core)
            {
                var size = item.Visual.Object.Size;
                var (from, to) = (Vector2.Transform(new Vector2(core.Left, core.Top), item.ToPixels), Vector2.Transform(size - new Vector2(core.Right, core.Bottom), item.ToPixels));
                var area = new SKRect(MathF.Min(from.X, to.X), MathF.Min(from.Y, to.Y), MathF.Max(from.X, to.X), MathF.Max(from.Y, to.Y));
                if (core != SKRect.Empty)
                {
                    // Drawn smaller than it is, its soft edge reaches inwards.
                    area.Inflate(-2, -2);
                }

                area = WholePixels(area);
                if (size.X > core.Left + core.Right && size.Y > core.Top + core.Bottom && Area(area) > least)
                {
                    _covers.Add(area);
                    _wall = _wall < 0 && area.Contains(Screen) ? i : _wall;
                }
            }
        }
    }

    private static float Area(SKRect part) => part.Width * part.Height;

    /// <summary>A pixel covered only in part shines through; a hundredth is rounding.</summary>
    private static SKRect WholePixels(SKRect area) =>
        new(MathF.Ceiling(area.Left - 0.01f), MathF.Ceiling(area.Top - 0.01f), MathF.Floor(area.Right + 0.01f), MathF.Floor(area.Bottom + 0.01f));

    /// <summary>What is left of an area when a cover takes all of it or a whole side.</summary>
    private static SKRect Without(SKRect area, SKRect cover)
    {
        if (cover.Left <= area.Left && cover.Right >= area.Right)
        {
            if (cover.Top <= area.Top)
            {
                area.Top = MathF.Max(area.Top, cover.Bottom);
            }
            else if (cover.Bottom >= area.Bottom)
            {
                area.Bottom = MathF.Min(area.Bottom, cover.Top);
            }
        }
        else if (cover.Top <= area.Top && cover.Bottom >= area.Bottom)
        {
            if (cover.Left <= area.Left)
            {
                area.Left = MathF.Max(area.Left, cover.Right);
            }
            else if (cover.Right >= area.Right)
            {
                area.Right = MathF.Min(area.Right, cover.Left);
            }
        }

        return area.Right > area.Left && area.Bottom > area.Top ? area : SKRect.Empty;
    }

    /// <param name="IsCut">So much less than all of it that the rest is worth leaving out.</param>
    /// <param name="Hole">A part in the middle that is hidden; empty when there is none.</param>
    private readonly record struct SeenPart(SKRect Pixels, bool IsCut, SKRect Hole);
}
