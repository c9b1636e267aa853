/*
 * Reads points from text and writes SVG path data that runs smoothly through points, as one cubic
 * Bézier per pair of neighbours. The two methods share no state. Numbers are read in the invariant
 * culture and leave through `Formula.Write`, so coordinates have at most two decimals.
 */
using System.Globalization;
using System.Text;

namespace Velmora.Pack.Parts;

/// <summary>Soft lines through given points.</summary>
public static class Curve
{
    /// <exception cref="FormatException">The text is no list of points.</exception>
    public static List<(double X, double Y)> Points(string text)
    {
        var numbers = text.Split([' ', ',', '\n', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries)
            .Select(n => double.TryParse(n, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) ? v : throw new FormatException($"\"{n}\" is not a number")).ToList();
        return numbers.Count >= 4 && numbers.Count % 2 == 0
            ? [.. numbers.Chunk(2).Select(p => (p[0], p[1]))]
            : throw new FormatException($"\"{text}\" is not a list of points (x y, x y ...)");
    }

    /// <summary>Path data through the points; corners are rounded, and a closed line comes back to where it began.</summary>
    public static string Through(IReadOnlyList<(double X, double Y)> points, bool closed)
    {
        // At index -1 a closed line wraps to its last point, while an open one repeats its first.
        // `points[0]` is read at once, so an empty list throws.
        var count = points.Count;
        (double X, double Y) At(int i) => closed ? points[(i + count) % count] : points[Math.Clamp(i, 0, count - 1)];
        var path = new StringBuilder($"M{Formula.Write(points[0].X)} {Formula.Write(points[0].Y)}");
        for (var i = 0; i < (closed ? count : count - 1); i++)
        {
            // Neighbouring curves share a tangent at their common point. With before.X 0, from.X 6
            // and to.X 12, the first control X is 6 + 12 / 6 = 8.
            var (before, from, to, after) = (At(i - 1), At(i), At(i + 1), At(i + 2));
            path.Append(CultureInfo.InvariantCulture, $" C{Formula.Write(from.X + (to.X - before.X) / 6)} {Formula.Write(from.Y + (to.Y - before.Y) / 6)}")
                .Append(CultureInfo.InvariantCulture, $" {Formula.Write(to.X - (after.X - from.X) / 6)} {Formula.Write(to.Y - (after.Y - from.Y) / 6)}")
                .Append(CultureInfo.InvariantCulture, $" {Formula.Write(to.X)} {Formula.Write(to.Y)}");
        }
        return path.Append(closed ? "Z" : "").ToString();
    }
}
