/*
 * Sums the widths and gaps of the children that count, sizes the object by that if asked, then
 * places them rightward from a running left edge.
 */
using System.Numerics;

namespace Velmora.Engine;

/// <summary>Children side by side, the first at the left.</summary>
public sealed class Row : Layout
{
    protected override void Place()
    {
        // Starting one Spacing short leaves gaps only between children; with none the sum can be
        // negative, hence the clamp below.
        var needed = Padding.Left + Padding.Right - Spacing;
        foreach (var child in Object.Children)
        {
            needed += Counts(child) ? SizeOf(child).X + Spacing : 0;
        }

        if (FitContent)
        {
            Object.Size = new Vector2(Math.Max(needed, 0), Object.Size.Y);
        }

        var x = Padding.Left + (Object.Size.X - needed) * Align.X;
        var height = Object.Size.Y - Padding.Top - Padding.Bottom;
        foreach (var child in Object.Children)
        {
            if (Counts(child))
            {
                var size = child.Size * child.LocalScale;
                Put(child, new Vector2(x, Padding.Bottom + (height - size.Y) * Align.Y));
                x += size.X + Spacing;
            }
        }
    }
}
