/*
 * Starts from the stretching middle that the picture's slice leaves and widens it, side by side,
 * as long as each further column or row is fully opaque.
 */
using Velmora.Pack.Art;

namespace Velmora.Pack;

/// <summary>The inner part of a stretching picture that hides all that lies below.</summary>
internal static class OpaqueCore
{
    /// <summary>Its distances from the left, upper, right and lower edge, in units; null when the middle shines through.</summary>
    public static float[]? Of(Picture picture, float scale)
    {
        if (picture.Slice is not [var left, var top, var right, var bottom])
        {
            return null;
        }

        var (width, height) = (picture.Pixels.Width, picture.Pixels.Height);
        var pixels = picture.Pixels.Read();
        int x0 = (int)(left * scale), y0 = (int)(top * scale), x1 = width - (int)(right * scale), y1 = height - (int)(bottom * scale);
        if (x0 >= x1 || y0 >= y1 || !IsOpaque(x0, y0, x1, y1))
        {
            return null;
        }

        // Left and right grow first, so rows added afterwards must be opaque over the whole
        // widened breadth. The result is opaque throughout but need not be the largest such
        // rectangle.
        while (x0 > 0 && IsOpaque(x0 - 1, y0, x0, y1))
        {
            x0--;
        }

        while (x1 < width && IsOpaque(x1, y0, x1 + 1, y1))
        {
            x1++;
        }

        while (y0 > 0 && IsOpaque(x0, y0 - 1, x1, y0))
        {
            y0--;
        }

        while (y1 < height && IsOpaque(x0, y1, x1, y1 + 1))
        {
            y1++;
        }

        // From pixels back to units: with scale 2 and a width of 100, x1 at 90 gives 5 on the
        // right.
        return [x0 / scale, y0 / scale, (width - x1) / scale, (height - y1) / scale];

        bool IsOpaque(int fromX, int fromY, int toX, int toY)
        {
            for (var y = fromY; y < toY; y++)
            {
                for (var x = fromX; x < toX; x++)
                {
                    if (pixels[(y * width + x) * 4 + 3] < 255)
                    {
                        return false;
                    }
                }
            }

            return true;
        }
    }
}
