/*
 * Turns points into a chain of straight pieces and sums the length up to each one. At uses those
 * sums to map a fraction to a place by distance walked, not by number of points. The constructor
 * samples a smooth curve first if one is asked for and there are more than two points.
 */
using System.Numerics;

namespace Velmora.Engine;

/// <summary>A line through points, walked at an even speed.</summary>
internal sealed class TweenPath
{
    private const int StepsPerPart = 12;

    private readonly Vector2[] _points;
    private readonly float[] _lengths;

    public TweenPath(ReadOnlySpan<Vector2> through, bool curved)
    {
        _points = curved && through.Length > 2 ? Curve(through) : through.ToArray();
        _lengths = new float[_points.Length];
        for (var i = 1; i < _points.Length; i++)
        {
            _lengths[i] = _lengths[i - 1] + Vector2.Distance(_points[i - 1], _points[i]);
        }
    }

    public Vector2 At(float fraction)
    {
        var wanted = fraction * _lengths[^1];
        // A miss gives the complement of the next larger index, and its absolute value is one too
        // high, so the loop below steps back. With lengths 0, 10, 20 and 5 wanted, -2 becomes 2,
        // then 1.
        var next = Math.Abs(Array.BinarySearch(_lengths, wanted));
        next = Math.Clamp(next, 1, _points.Length - 1);
        while (next > 1 && _lengths[next - 1] > wanted)
        {
            next--;
        }

        var part = _lengths[next] - _lengths[next - 1];
        // Two equal neighbours make a part of length 0, which must not divide.
        return part == 0 ? _points[next] : Vector2.Lerp(_points[next - 1], _points[next], (wanted - _lengths[next - 1]) / part);
    }

    private static Vector2[] Curve(ReadOnlySpan<Vector2> p)
    {
        var made = new Vector2[(p.Length - 1) * StepsPerPart + 1];
        for (var i = 0; i < p.Length - 1; i++)
        {
            // The ends lack a neighbour, so one is mirrored: before 0 and 10 comes -10.
            var before = i == 0 ? p[0] * 2 - p[1] : p[i - 1];
            var after = i + 2 < p.Length ? p[i + 2] : p[^1] * 2 - p[^2];
            for (var step = 0; step < StepsPerPart; step++)
            {
                var t = step / (float)StepsPerPart;
                made[i * StepsPerPart + step] = 0.5f * (2 * p[i]
                    + (p[i + 1] - before) * t
                    + (2 * before - 5 * p[i] + 4 * p[i + 1] - after) * t * t
                    + (3 * p[i] - before - 3 * p[i + 1] + after) * t * t * t);
            }
        }

        made[^1] = p[^1];
        return made;
    }
}
