/*
 * Draws a floating island as a sequence of SVG-like elements, with y growing downwards. `Draw`
 * smooths the outline, samples its lower edge, lays out teeth of rock along that edge and yields
 * the shapes from back to front: rock, facets, rim, top, then a light and a dark crescent. Edge
 * and teeth both run from left to right, and the code relies on that order. `Rock` and `Facets`
 * take their gap heights from the same `Notch`, which keeps the shading on the teeth. Disorder
 * comes from `Formula.Any`, so the same arguments give the same island.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Velmora.Pack.Parts;

/// <summary>A floating island from the outline of its top: the rim, the rock that hangs below it, light and shade.</summary>
public static class IslandShape
{
    private const int Steps = 96;

    private sealed record Tooth(double Left, double Right, double Middle, double Tip);

    /// <param name="rock">What hangs below: spikes, boulders, columns, icicles, roots or a bowl.</param>
    /// <param name="depth">How far it hangs below the deepest point of the rim.</param>
    /// <param name="isOpen">Small things may stand on it.</param>
    public static IEnumerable<XElement> Draw(IReadOnlyList<(double X, double Y)> outline, string rock, double depth, int seed, string top, string under, bool isOpen)
    {
        var line = Curve.Through(outline, closed: true);
        // As this is an iterator, nothing runs before the caller enumerates, and the path stays
        // alive until the enumeration ends.
        using var path = SKPath.ParseSvgPathData(line);
        var edge = LowerEdge(path);
        var width = edge[^1].X - edge[0].X;
        var teeth = Teeth(edge, rock, depth, seed);

        yield return Shape("path", ("d", Rock(edge, teeth, rock)), ("fill", under), ("ink", "14"));
        foreach (var facet in Facets(edge, teeth, rock))
        {
            yield return facet;
        }

        yield return Shape("path", ("d", Rim(edge, width)), ("fill", top + "-rim"), ("ink", "14"));
        yield return Shape("path", ("d", line), ("fill", top), ("ink", "14"), ("open", isOpen ? "ground" : "no"));
        // Shifting right and down leaves a strip at the upper left, for light; the negative shift
        // below leaves one at the lower right, for shade. A width of 1000 moves this one by 35 and
        // 40.
        yield return Shape("path", ("d", Crescent(path, (float)width * 0.035f, (float)width * 0.04f)), ("fill", "#FFFFFF"), ("opacity", ".2"), ("open", "over"));
        yield return Shape("path", ("d", Crescent(path, (float)-width * 0.02f, (float)-width * 0.03f)), ("fill", "ink"), ("opacity", ".1"), ("open", "over"));
    }

    private static XElement Shape(string name, params ReadOnlySpan<(string Name, string Value)> attributes)
    {
        var shape = new XElement(name);
        foreach (var (attribute, value) in attributes)
        {
            shape.SetAttributeValue(attribute, value);
        }

        return shape;
    }

    /// <summary>From left to right, the lowest point of the outline at each step.</summary>
    private static List<(double X, double Y)> LowerEdge(SKPath path)
    {
        using var measure = new SKPathMeasure(path);
        // The samples are evenly spaced along the line. The last stops short of the full length,
        // which on a closed line would be the starting point again.
        var points = Enumerable.Range(0, 800).Select(i => measure.GetPosition(measure.Length * i / 800)).ToList();
        var (left, right) = (points.Min(p => p.X), points.Max(p => p.X));
        var step = (right - left) / Steps;
        var edge = new List<(double, double)>();
        for (var i = 0; i <= Steps; i++)
        {
            var x = left + i * step;
            var near = points.Where(p => Math.Abs(p.X - x) <= step).ToList();
            if (near.Count > 0)
            {
                // The greatest y is the lowest point on the picture. At both ends the outline
                // turns back, so the average is taken there instead. A step without samples nearby
                // is left out.
                edge.Add((x, i is 0 or Steps ? near.Average(p => p.Y) : near.Max(p => p.Y)));
            }
        }
        return edge;
    }

    /// <summary>
    /// Takes the nearest sample without interpolating, so the edge must not be empty.
    /// </summary>
    private static double EdgeAt(List<(double X, double Y)> edge, double x) => edge.MinBy(p => Math.Abs(p.X - x)).Y;

    private static List<Tooth> Teeth(List<(double X, double Y)> edge, string rock, double depth, int seed)
    {
        var (left, right, lowest) = (edge[0].X, edge[^1].X, edge.Max(p => p.Y));
        // The wanted width of a tooth, and the share of the island left bare at each side. The
        // bowl's huge width brings the count down to one.
        var (apart, inset) = rock switch
        {
            "icicles" => (84, 0.04),
            "columns" => (92, 0.08),
            "boulders" => (170, 0.08),
            "roots" => (96, 0.1),
            "bowl" => (100_000, 0.12),
            _ => (140, 0.1),
        };
        left += (right - left) * inset;
        // `left` has already moved, so the full width is measured from the edge again. An edge
        // from 0 to 1000 with inset 0.1 gives 100 to 900, and at 140 apart 6 teeth.
        right -= (right - edge[0].X) * inset;
        var count = Math.Max(1, (int)Math.Round((right - left) / apart));
        var teeth = new List<Tooth>();
        var from = left;
        for (var i = 0; i < count; i++)
        {
            // A boundary strays by at most a quarter of a slot, so boundaries keep their order;
            // the last one lands exactly on `right`.
            var to = i == count - 1 ? right : left + (right - left) * (i + 1 + (Formula.Any(seed * 31 + i) - 0.5) * 0.5) / count;
            var middle = (from + to) / 2;
            // Longest below the middle of the island, with some disorder.
            var across = Math.Abs(middle - (left + right) / 2) / ((right - left) / 2);
            // `across` is 0 in the middle and nears 1 at the sides, where a quarter of the depth
            // remains. A single tooth sits in the middle and gets the full depth.
            var length = depth * (1 - Math.Pow(across, 1.7) * 0.75) * (count == 1 ? 1 : 0.62 + 0.38 * Formula.Any(seed * 57 + i * 3));
            // The tip is measured from a level between the rim here and the island's lowest point,
            // at least 40 below the rim. With rim 200 and lowest 300 that is max(240, 260) = 260,
            // plus the length.
            teeth.Add(new Tooth(from, to, middle + (Formula.Any(seed * 13 + i) - 0.5) * (to - from) * 0.3, Math.Max(EdgeAt(edge, middle) + 40, lowest * 0.6 + EdgeAt(edge, middle) * 0.4) + length));
            from = to;
        }
        return teeth;
    }

    private static string Rock(List<(double X, double Y)> edge, List<Tooth> teeth, string rock)
    {
        var path = $"M{P(edge[0].X + 10, edge[0].Y)}";
        for (var i = 0; i < teeth.Count; i++)
        {
            var tooth = teeth[i];
            // The end of one tooth is the start of the next, as both come from the same `Notch`
            // index. That keeps the contour unbroken.
            var start = Notch(edge, teeth, i);
            var end = Notch(edge, teeth, i + 1);
            path += i == 0 ? $" Q{P(tooth.Left - 20, (edge[0].Y + start) / 2)} {P(tooth.Left, start)}" : "";
            var width = tooth.Right - tooth.Left;
            // Each kind starts at the tooth's left notch and must finish at (`tooth.Right`,
            // `end`), where the next tooth carries on.
            path += rock switch
            {
                "boulders" => $" C{P(tooth.Left - width * 0.12, tooth.Tip)} {P(tooth.Right + width * 0.12, tooth.Tip)} {P(tooth.Right, end)}",
                "bowl" => $" C{P(tooth.Left + width * 0.1, tooth.Tip)} {P(tooth.Right - width * 0.1, tooth.Tip)} {P(tooth.Right, end)}",
                "columns" => $" V{N(tooth.Tip)} L{P(tooth.Middle, tooth.Tip + 20)} L{P(tooth.Right, tooth.Tip)} V{N(end)}",
                "roots" => $" Q{P(tooth.Left + width * 0.35, start + (tooth.Tip - start) * 0.4)} {P(tooth.Middle, tooth.Tip)} Q{P(tooth.Right - width * 0.15, end + (tooth.Tip - end) * 0.5)} {P(tooth.Right, end)}",
                "icicles" => $" L{P(tooth.Middle, tooth.Tip)} L{P(tooth.Right, end)}",
                _ => $" L{P(tooth.Middle - width * 0.3, start + (tooth.Tip - start) * 0.5)} L{P(tooth.Middle, tooth.Tip)} L{P(tooth.Middle + width * 0.25, end + (tooth.Tip - end) * 0.55)} L{P(tooth.Right, end)}",
            };
        }
        return path + $" Q{P(teeth[^1].Right + 20, (edge[^1].Y + Notch(edge, teeth, teeth.Count)) / 2)} {P(edge[^1].X - 10, edge[^1].Y)}Z";
    }

    /// <summary>How high the gap before a tooth reaches.</summary>
    private static double Notch(List<(double X, double Y)> edge, List<Tooth> teeth, int index)
    {
        var x = index < teeth.Count ? teeth[index].Left : teeth[^1].Right;
        var rim = EdgeAt(edge, x);
        // `index` runs from 0 to the number of teeth, so the outermost gaps have one neighbour;
        // `double.MaxValue` lets the existing one win.
        var near = Math.Min(index > 0 ? teeth[index - 1].Tip : double.MaxValue, index < teeth.Count ? teeth[index].Tip : double.MaxValue);
        // With rim 200 and the nearer tip at 400, an inner gap reaches down to 200 + 84 = 284 and
        // an outer one to 250. The minimum of 34 holds for short teeth.
        return rim + Math.Max(34, (near - rim) * (index is 0 || index == teeth.Count ? 0.25 : 0.42));
    }

    /// <summary>The left flank of each tooth catches the light, the right one lies in the shade.</summary>
    private static IEnumerable<XElement> Facets(List<(double X, double Y)> edge, List<Tooth> teeth, string rock)
    {
        for (var i = 0; i < teeth.Count; i++)
        {
            var tooth = teeth[i];
            var (start, end, width) = (Notch(edge, teeth, i), Notch(edge, teeth, i + 1), tooth.Right - tooth.Left);
            var rim = EdgeAt(edge, tooth.Middle);
            // A bowl gets one curved highlight instead of the two flanks.
            if (rock == "bowl")
            {
                var deep = (tooth.Tip - start) * 0.92;
                yield return Shape("path", ("d", $"M{P(tooth.Left + width * 0.07, start)} C{P(tooth.Left + width * 0.15, start + deep * 0.7)} {P(tooth.Left + width * 0.3, start + deep * 0.72)} {P(tooth.Left + width * 0.42, start + deep * 0.66)} Q{P(tooth.Left + width * 0.24, start + deep * 0.45)} {P(tooth.Left + width * 0.2, start)}Z"), ("fill", "#FFFFFF"), ("opacity", ".16"));
                continue;
            }
            yield return Shape("path", ("d", $"M{P(tooth.Left + width * 0.12, start - 6)} L{P(tooth.Middle - width * 0.02, tooth.Tip - 26)} L{P(tooth.Middle - width * 0.06, rim)} H{N(tooth.Left + width * 0.2)}Z"), ("fill", "#FFFFFF"), ("opacity", ".15"));
            yield return Shape("path", ("d", $"M{P(tooth.Right - width * 0.1, end - 6)} L{P(tooth.Middle + width * 0.06, tooth.Tip - 34)} L{P(tooth.Middle + width * 0.16, rim)} H{N(tooth.Right)}Z"), ("fill", "ink"), ("opacity", ".17"));
        }
    }

    /// <summary>The turf that hangs over the rock in scallops.</summary>
    private static string Rim(List<(double X, double Y)> edge, double width)
    {
        var count = Math.Max(4, (int)Math.Round(width / 74));
        var (left, right) = edge[0].X < edge[^1].X ? (edge[0], edge[^1]) : (edge[^1], edge[0]);
        var path = $"M{P(left.X, left.Y)}";
        var last = left;
        for (var i = 1; i <= count; i++)
        {
            var x = left.X + (right.X - left.X) * i / count;
            // Inner joints hang 16 below the edge, while the last one meets the edge's end
            // exactly.
            var next = i == count ? right : (X: x, Y: EdgeAt(edge, x) + 16);
            // A quadratic curve goes only halfway to its control point, so 58 makes a scallop sag
            // about 29 below its joints.
            path += $" Q{P((last.X + next.X) / 2, Math.Max(EdgeAt(edge, (last.X + next.X) / 2), (last.Y + next.Y) / 2) + 58)} {P(next.X, next.Y)}";
            last = next;
        }
        return path + "Z";
    }

    /// <summary>What is left of the top when it is moved a little over itself.</summary>
    private static string Crescent(SKPath top, float right, float down)
    {
        // `Transform` changes a path in place, so it works on a copy; `Draw` needs `top` unchanged
        // for the second crescent.
        using var moved = new SKPath(top);
        moved.Transform(SKMatrix.CreateTranslation(right, down));
        using var inner = new SKPath(top);
        using var rest = inner.Op(moved, SKPathOp.Difference);
        return rest.ToSvgPathData();
    }

    private static string N(double value) => Formula.Write(value);

    private static string P(double x, double y) => $"{N(x)} {N(y)}";
}
