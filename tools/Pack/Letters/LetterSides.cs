using Clipper2Lib;

namespace Velmora.Pack.Letters;

/// <summary>
/// How far the sides of a letter recede, level by level. Letters stand evenly when the room between them is the same,
/// not the distance of their outermost points.
/// </summary>
internal sealed class LetterSides
{
    private const int Levels = 24;

    /// <summary>A hollow deeper than this looks no emptier.</summary>
    private const double Deepest = 110;

    // Not a number where the letter has nothing at all.
    private readonly double[] _left = new double[Levels];
    private readonly double[] _right = new double[Levels];

    public LetterSides(PathsD shape, double height)
    {
        var bounds = Clipper.GetBounds(shape);
        for (var i = 0; i < Levels; i++)
        {
            var y = height * (i + 0.5) / Levels;
            var (least, most) = (double.MaxValue, double.MinValue);
            foreach (var path in shape)
            {
                for (var j = 0; j < path.Count; j++)
                {
                    var (a, b) = (path[j], path[(j + 1) % path.Count]);
                    if (a.y <= y != b.y <= y)
                    {
                        var x = a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y);
                        (least, most) = (Math.Min(least, x), Math.Max(most, x));
                    }
                }
            }
            var isThere = most >= least;
            _left[i] = isThere ? Math.Min(least - bounds.left, Deepest) : double.NaN;
            _right[i] = isThere ? Math.Min(bounds.right - most, Deepest) : double.NaN;
        }
    }

    /// <summary>Room that a side brings by itself.</summary>
    public double LeftRoom => Room(_left);

    public double RightRoom => Room(_right);

    /// <summary>Distance between the outermost points of two neighbours that leaves the gap between them.</summary>
    public double DistanceTo(LetterSides next, double gap)
    {
        var apart = _right.Zip(next._left, (mine, other) => mine + other).ToArray();
        // However hollow they are, they do not touch.
        return Math.Max(gap - Room(apart), gap / 2 - apart.Where(double.IsFinite).DefaultIfEmpty(0).Min());
    }

    private static double Room(double[] levels) =>
        levels.Where(double.IsFinite).Select(l => Math.Min(l, Deepest)).DefaultIfEmpty(0).Average();
}
