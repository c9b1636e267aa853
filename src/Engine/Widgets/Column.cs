/*
 * Adds up the heights and gaps of the children that count, sizes the object by the sum if asked,
 * then places them downward from a running top edge.
 */
using System.Numerics;

namespace Velmora.Engine;

/// <summary>Children below each other, the first at the top.</summary>
public sealed class Column : Layout
{
    protected override void Place()
    {
        var needed = Padding.Top + Padding.Bottom - Spacing;
        foreach (var child in Object.Children)
        {
            needed += Counts(child) ? SizeOf(child).Y + Spacing : 0;
        }

        if (FitContent)
        {
            Object.Size = new Vector2(Object.Size.X, Math.Max(needed, 0));
        }

        // The spare height above the first child is its share by 1 - Align.Y: height 300, needed
        // 200, no padding and Align.Y 0.5 start at 250.
        var y = Object.Size.Y - Padding.Top - (Object.Size.Y - needed) * (1 - Align.Y);
        var width = Object.Size.X - Padding.Left - Padding.Right;
        foreach (var child in Object.Children)
        {
            if (Counts(child))
            {
                var size = child.Size * child.LocalScale;
                Put(child, new Vector2(Padding.Left + (width - size.X) * Align.X, y - size.Y));
                y -= size.Y + Spacing;
            }
        }
    }
}
