/*
 * Turns the middle lines of letters, written as SVG path data, into filled outlines. Draw lets
 * Written take a letter's entry apart and Write put a pen to each part, then unites, rounds and
 * skews the result. Borrow starts from a finished outline, so it needs no pen and does not dance.
 * Both go through Flatten, because Clipper knows straight edges only, and both unite before they
 * round, so that overlapping strokes are rounded as one shape.
 */
using Clipper2Lib;
using SkiaSharp;

namespace Velmora.Pack.Letters;

/// <summary>Makes a plump letter of the line that a hand would write: a flat pen follows it, then the corners are rounded.</summary>
internal static class LetterShape
{
    private const int CurveSteps = 12;
    private const double Fineness = 0.4;
    private const double FarAway = 5000;
    private const double AccentPen = 0.68;

    public static PathsD Draw(Alphabet alphabet, char letter, double height)
    {
        var shape = Unite(Written(alphabet, letter, height));
        return Dance(Round(shape, alphabet.OuterCorner, alphabet.InnerCorner), alphabet, letter, height);
    }

    /// <summary>A letter of another typeface, made as plump; its line lies at 0 and Y runs down.</summary>
    public static PathsD Borrow(Alphabet alphabet, SKPath outline, double fatter)
    {
        var shape = new PathsD(Flatten(outline).Select(p => new PathD(p.Points.Select(q => new PointD(q.X, q.Y + alphabet.Height)))));
        return Round(Inflate(Unite(shape), fatter), alphabet.InnerCorner, alphabet.InnerCorner);
    }

    private static PathsD Written(Alphabet alphabet, char letter, double height)
    {
        var shape = new PathsD();
        var isWithin = true;
        foreach (var part in alphabet.Letters[letter].Split('|', StringSplitOptions.TrimEntries))
        {
            // "=x" takes the whole shape of letter x, which may itself refer on, so references
            // must not form a circle. "^" asks for the finer accent pen, and anything else is a
            // plain path.
            var strokes = part switch
            {
                ['=', var other] => Written(alphabet, other, height),
                ['^', ..] => Write(alphabet, part[1..], height, AccentPen),
                _ => Write(alphabet, part, height),
            };
            // Only the first part is cut at 0 and at the height, which levels stroke ends that
            // overshoot; later parts, such as accents, may stand above or hang below.
            shape.AddRange(isWithin ? CutLevel(strokes, height) : strokes);
            isWithin = false;
        }
        return shape;
    }

    private static PathsD Write(Alphabet alphabet, string line, double height, double finer = 1)
    {
        using var path = SKPath.ParseSvgPathData(line) ?? throw new FormatException($"\"{line}\" is no path");
        // The pen is wider than it is high: on a narrowed sheet it is round. A small capital is narrower, and takes a finer pen.
        var narrowed = alphabet.Bar / alphabet.Stem;
        // At 64 % of the full height the root gives 0.8, so pen and width shrink less than the
        // height does.
        var smaller = Math.Sqrt(height / alphabet.Height);
        var pen = alphabet.Bar * smaller * finer;
        var strokes = new PathsD();
        foreach (var (points, isClosed) in Flatten(path))
        {
            // Narrowed by Bar / Stem, stroked with an even pen, then widened again below: level
            // strokes end up Bar thick and upright ones Stem, both times smaller and finer.
            var stroke = new PathD(points.Select(p => new PointD(p.X * narrowed * smaller, Lower(p.Y))));
            strokes.AddRange(Clipper.InflatePaths([stroke], pen / 2, JoinType.Miter, isClosed ? EndType.Joined : EndType.Butt, 3, 3, Fineness));
        }
        return new PathsD(Unite(strokes).Select(p => new PathD(p.Select(q => new PointD(q.x / narrowed, q.y)))));

        // It is lower only between its topmost and its lowest stroke.
        double Lower(double y)
        {
            // With Height 100, Bar 20 and a height of 64, the full pen is 16: y 10 becomes 8, 50
            // becomes 32 and 90 becomes 56. The outer strokes still touch 0 and 64, and the three
            // cases meet at top and foot.
            var (top, foot) = (alphabet.Bar / 2, alphabet.Height - alphabet.Bar / 2);
            return y <= top ? y * smaller
                : y >= foot ? height - (alphabet.Height - y) * smaller
                : pen / 2 + (y - top) * (height - pen) / (foot - top);
        }
    }

    private static PathsD Unite(PathsD shapes) => Clipper.Union(shapes, FillRule.NonZero);

    private static PathsD CutLevel(PathsD shape, double height) =>
        Clipper.Intersect(shape, [Clipper.MakePath([-FarAway, 0, FarAway, 0, FarAway, height, -FarAway, height])], FillRule.NonZero);

    /// <summary>
    /// The three steps add up to nothing, so the size stays. Shrinking and growing back rounds
    /// outward corners by outer; growing further and shrinking back rounds inward ones by inner.
    /// Whatever is thinner than twice outer vanishes in the first step.
    /// </summary>
    private static PathsD Round(PathsD shape, double outer, double inner) => Inflate(Inflate(Inflate(shape, -outer), outer + inner), -inner);

    private static PathsD Inflate(PathsD shape, double by) => Clipper.InflatePaths(shape, by, JoinType.Round, EndType.Polygon, 2, 3, Fineness);

    /// <summary>Neighbours lean this way and that, and are wider above or below.</summary>
    private static PathsD Dance(PathsD shape, Alphabet alphabet, char letter, double height)
    {
        if (!char.IsLetterOrDigit(letter))
        {
            return shape;
        }

        // The character code decides, so a letter looks the same wherever it stands. 'A' is 65:
        // odd, so it takes minus Swing unless listed, and 65 / 2 is even, so its lean is positive.
        // 'B' is 66 and gets the opposite of both.
        var isEven = letter % 2 == 0;
        var swing = alphabet.WideAbove.Contains(letter) || (isEven && !alphabet.WideBelow.Contains(letter)) ? alphabet.Swing : -alphabet.Swing;
        var lean = Math.Tan(alphabet.Lean * Math.PI / 180) * (letter / 2 % 2 == 0 ? 1 : -1);
        var middle = Clipper.GetBounds(shape).MidPoint().x;
        return new PathsD(shape.Select(p => new PathD(p.Select(q =>
        {
            var up = 0.5 - q.y / height;
            return new PointD(middle + (q.x - middle) * (1 + swing * up), q.y + (q.x - middle) * lean);
        }))));
    }

    private static IEnumerable<(List<SKPoint> Points, bool IsClosed)> Flatten(SKPath path)
    {
        var points = new List<SKPoint>();
        using var verbs = path.CreateRawIterator();
        var next = new SKPoint[4];
        for (var verb = verbs.Next(next); verb != SKPathVerb.Done; verb = verbs.Next(next))
        {
            switch (verb)
            {
                case SKPathVerb.Move:
                    if (points.Count > 1)
                    {
                        yield return (points, false);
                    }

                    points = [next[0]];
                    break;
                case SKPathVerb.Line:
                    points.Add(next[1]);
                    break;
                case SKPathVerb.Quad:
                    AddCurve(next[0], Between(next[0], next[1], 2 / 3f), Between(next[2], next[1], 2 / 3f), next[2]);
                    break;
                case SKPathVerb.Cubic:
                    AddCurve(next[0], next[1], next[2], next[3]);
                    break;
                case SKPathVerb.Close:
                    yield return (points, true);
                    // A new list, not a cleared one: the caller has been given the old.
                    points = [];
                    break;
                default:
                    throw new FormatException("Letters are made of lines and of quadratic and cubic curves");
            }
        }
        if (points.Count > 1)
        {
            yield return (points, false);
        }

        void AddCurve(SKPoint a, SKPoint b, SKPoint c, SKPoint d)
        {
            // Starts at 1, as a is already in the list; the last step lands on d.
            for (var i = 1; i <= CurveSteps; i++)
            {
                var t = (float)i / CurveSteps;
                var (ab, bc, cd) = (Between(a, b, t), Between(b, c, t), Between(c, d, t));
                points.Add(Between(Between(ab, bc, t), Between(bc, cd, t), t));
            }
        }
    }

    private static SKPoint Between(SKPoint a, SKPoint b, float t) => new(a.X + (b.X - a.X) * t, a.Y + (b.Y - a.Y) * t);
}
