/*
 * Packs rectangles from y = 0 upwards over a list of ranges that runs from left to right without
 * gaps and spans the page, which Add relies on in its search and Raise restores after each
 * placement.
 */
namespace Velmora.Pack.Art;

/// <summary>Finds room on a square page by keeping the height already filled over each column range.</summary>
public sealed class SkylinePage(int size)
{
    private readonly List<(int X, int Y, int Width)> _line = [(0, 0, size)];

    public (int X, int Y)? Add(int width, int height)
    {
        var best = -1;
        var bestY = int.MaxValue;
        for (var i = 0; i < _line.Count; i++)
        {
            if (_line[i].X + width > size)
            {
                break;
            }

            // The rectangle rests on the highest range that it covers: over heights 10 and 0 it
            // starts at 10.
            var y = 0;
            for (int j = i, left = width; left > 0; left -= _line[j].Width, j++)
            {
                y = Math.Max(y, _line[j].Y);
            }

            if (y < bestY && y + height <= size)
            {
                (best, bestY) = (i, y);
            }
        }
        if (best < 0)
        {
            return null;
        }

        var x = _line[best].X;
        Raise(best, x, bestY + height, width);
        return (x, bestY);
    }

    private void Raise(int index, int x, int top, int width)
    {
        _line.Insert(index, (x, top, width));
        var end = x + width;
        // RemoveAt brings the following range to the same index, so next stays; a range that
        // reaches past the end only loses its left part.
        for (var next = index + 1; next < _line.Count && _line[next].X < end;)
        {
            var (oldX, oldY, oldWidth) = _line[next];
            if (oldX + oldWidth <= end)
            {
                _line.RemoveAt(next);
                continue;
            }
            _line[next] = (end, oldY, oldX + oldWidth - end);
            break;
        }
    }
}
