using SkiaSharp;
using Velmora.Pack.Art;

namespace Velmora.Pack.Parts;

/// <summary>A way that somebody can stroll along, on the island's picture.</summary>
public sealed record Stroll(float Left, float Right, float Y);

/// <summary>Where an island's ground is free: there small things can stand and folk can walk.</summary>
public sealed class GroundMap
{
    private const int Step = 8;

    /// <summary>What a plot takes of the ground, at scale 1.</summary>
    private const float PlotWidth = 190;
    private const float PlotDepth = 84;

    /// <summary>A finished building hides what stands behind it.</summary>
    private const float Hidden = 270;

    private const int Tries = 70;
    private const float ShortestStroll = 120;
    private const float LongestStroll = 330;

    private readonly int _width;
    private readonly int _height;
    private readonly bool[] _ground;
    private readonly bool[] _walkable;
    private readonly IReadOnlyList<Place> _places;
    private readonly List<Stroll> _strolls = [];

    /// <param name="landscape">Composed so that its open ground shows.</param>
    /// <param name="places">Of the buildings.</param>
    /// <param name="cache">Keeps what is drawn.</param>
    public GroundMap(SvgSource landscape, IReadOnlyList<Place> places, BuildCache cache)
    {
        var drawing = Drawing.Of(landscape, landscape.Root, 1f / Step, trim: false, cache)!;
        var pixels = drawing.Read();
        (_width, _height, _places) = (drawing.Width, drawing.Height, places);
        _ground = new bool[_width * _height];
        _walkable = new bool[_width * _height];
        for (var i = 0; i < _ground.Length; i++)
        {
            var (red, green, blue) = (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2]);
            var isFree = !places.Any(p => Within(p, i % _width * Step, i / _width * Step));
            _ground[i] = isFree && red > 240 && green < 16 && blue > 240;
            _walkable[i] = isFree && (_ground[i] || (red < 100 && green > 150 && blue < 100) || (red > 200 && green < 60 && blue > 200));
        }
    }

    /// <summary>The longest free ways, apart from each other; nothing tall will stand before them.</summary>
    public IReadOnlyList<Stroll> FindStrolls(int most)
    {
        var found = new List<Stroll>();
        for (var y = 4; y < _height - 2; y++)
        {
            for (var x = 0; x < _width; x++)
            {
                var from = x;
                while (x < _width && IsWalkable(x, y))
                {
                    x++;
                }

                if ((x - from) * Step >= ShortestStroll + 60)
                {
                    found.Add(new Stroll(from * Step + 30, x * Step - 30, y * Step));
                }
            }
        }

        while (_strolls.Count < most && found.Count > 0)
        {
            var best = found.MaxBy(s => Math.Min(s.Right - s.Left, LongestStroll) + Formula.Any(s.Y) * 40)!;
            var spare = Math.Max(0, best.Right - best.Left - LongestStroll);
            var left = best.Left + spare * (float)Formula.Any(best.Y + 7);
            var stroll = new Stroll(left, left + best.Right - best.Left - spare, best.Y);
            _strolls.Add(stroll);
            found.RemoveAll(s => Math.Abs(s.Y - stroll.Y) < 90 && s.Left < stroll.Right + 60 && s.Right > stroll.Left - 60);
        }
        return _strolls;
    }

    /// <summary>A free spot, far from others of its kind and taken from now on.</summary>
    /// <param name="room">Half the width that the thing needs on the ground.</param>
    /// <param name="tall">How high it stands.</param>
    /// <param name="atRim">Rather near an edge than in the open.</param>
    /// <param name="kin">Where others of its kind stand.</param>
    /// <param name="seed">Another one finds other spots.</param>
    public SKPoint? Take(float room, float tall, bool atRim, List<SKPoint> kin, int seed)
    {
        SKPoint? best = null;
        var bestScore = 0f;
        for (var i = 0; i < Tries; i++)
        {
            var spot = new SKPoint((float)Formula.Any(seed * 91 + i) * _width * Step, (float)Formula.Any(seed * 57 + i + 0.5) * _height * Step);
            if (!IsFree(spot, room) || Hides(spot, room, tall))
            {
                continue;
            }

            var score = 1 + Math.Min(400, kin.Count == 0 ? 400 : kin.Min(k => SKPoint.Distance(k, spot)));
            if (atRim && IsFree(spot, room + 60))
            {
                score *= 0.2f;
            }

            if (score > bestScore)
            {
                (best, bestScore) = (spot, score);
            }
        }
        if (best is { } taken)
        {
            kin.Add(taken);
            Fill(taken, room);
        }
        return best;
    }

    private static bool Within(Place place, float x, float y)
    {
        var (dx, dy) = ((x - place.X) / (PlotWidth * place.Scale), (y - place.Y + 8) / (PlotDepth * place.Scale));
        return dx * dx + dy * dy < 1;
    }

    private bool IsWalkable(int x, int y)
    {
        for (var dy = -2; dy <= 1; dy++)
        {
            if (!_walkable[(y + dy) * _width + x])
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Its foot would lie before a plot or a way while its top rises over it, or a building would hide it.</summary>
    private bool Hides(SKPoint spot, float room, float tall)
    {
        foreach (var place in _places)
        {
            var (aside, before) = (Math.Abs(spot.X - place.X), spot.Y - place.Y);
            if (aside < PlotWidth * place.Scale + room && before > 0 && before - tall < PlotDepth * place.Scale * 0.5f)
            {
                return true;
            }

            if (tall > 30 && aside < 130 * place.Scale && before < 0 && -before < Hidden * place.Scale)
            {
                return true;
            }
        }
        return _strolls.Exists(s => spot.X > s.Left - room - 30 && spot.X < s.Right + room + 30 && spot.Y > s.Y - 14 && spot.Y - tall < s.Y + 6);
    }

    private bool IsFree(SKPoint spot, float room) => Cells(spot, room).All(i => i >= 0 && _ground[i]);

    private void Fill(SKPoint spot, float room)
    {
        foreach (var i in Cells(spot, room + 6))
        {
            if (i >= 0)
            {
                _ground[i] = false;
            }
        }
    }

    /// <summary>Of the ellipse that a thing covers; -1 for those off the picture.</summary>
    private IEnumerable<int> Cells(SKPoint spot, float room)
    {
        var (wide, deep) = (room / Step, room * 0.5f / Step);
        for (var y = (int)MathF.Floor(spot.Y / Step - deep); y <= spot.Y / Step + deep; y++)
        {
            for (var x = (int)MathF.Floor(spot.X / Step - wide); x <= spot.X / Step + wide; x++)
            {
                yield return x < 0 || y < 0 || x >= _width || y >= _height ? -1 : y * _width + x;
            }
        }
    }
}
