using System.Numerics;

namespace Velmora.Engine;

/// <summary>A curve from one point to another that leans to a side.</summary>
public readonly struct Arc(Vector2 from, Vector2 to, Vector2 lean)
{
    private readonly Vector2 _middle = ((from + to) / 2) + lean;

    /// <summary>Beyond 1 it rests at the end.</summary>
    public Vector2 At(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return Vector2.Lerp(Vector2.Lerp(from, _middle, t), Vector2.Lerp(_middle, to, t), t);
    }
}
