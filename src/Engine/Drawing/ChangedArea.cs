/*
 * Gathers rectangles into at most eight that stay apart, trading some needless area for a short
 * list. Add merges a newcomer with a part it overlaps and tries the union afresh; when a ninth
 * part remains, the pair that wastes least is merged.
 */
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>The parts of a frame that must be painted anew: a few rectangles that do not overlap.</summary>
internal sealed class ChangedArea
{
    private const int Most = 8;

    private readonly List<SKRectI> _parts = new(Most + 1);

    public IReadOnlyList<SKRectI> Parts => _parts;

    public void Clear() => _parts.Clear();

    public void Add(SKRectI part)
    {
        if (part.Width <= 0 || part.Height <= 0)
        {
            return;
        }

        for (var i = 0; i < _parts.Count; i++)
        {
            if (_parts[i].IntersectsWith(part))
            {
                Join(i, part);
                return;
            }
        }

        _parts.Add(part);
        if (_parts.Count > Most)
        {
            JoinNearest();
        }
    }

    /// <summary>
    /// Long, since 50000 by 50000 would already overflow an int.
    /// </summary>
    private static long Area(SKRectI part) => (long)part.Width * part.Height;

    private void Join(int index, SKRectI part)
    {
        part = SKRectI.Union(_parts[index], part);
        // Each round takes one part out before adding again, so the recursion ends.
        _parts.RemoveAt(index);

        // The larger rectangle may touch others now.
        Add(part);
    }

    private void JoinNearest()
    {
        var least = long.MaxValue;
        var (first, second) = (0, 1);
        for (var i = 0; i < _parts.Count; i++)
        {
            for (var j = i + 1; j < _parts.Count; j++)
            {
                // Two 10 by 10 squares with a gap of 10 between them have a union of 300, so
                // joining them wastes 100.
                var waste = Area(SKRectI.Union(_parts[i], _parts[j])) - Area(_parts[i]) - Area(_parts[j]);
                if (waste < least)
                {
                    (least, first, second) = (waste, i, j);
                }
            }
        }

        var part = _parts[second];
        // Second is the higher index, so removing it leaves first valid.
        _parts.RemoveAt(second);
        Join(first, part);
    }
}
