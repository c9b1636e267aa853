/*
 * Carries positions, colours, angles and counters as the same four doubles, so TweenState needs
 * only one arithmetic for them; parts left out are 0 and are ignored when converting back.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What a tween moves: up to four numbers, exact enough for coins.</summary>
internal readonly record struct TweenValue(double A, double B = 0, double C = 0, double D = 0)
{
    public static implicit operator TweenValue(Vector2 v) => new(v.X, v.Y);

    public static implicit operator TweenValue(SKColor c) => new(c.Red, c.Green, c.Blue, c.Alpha);

    public static TweenValue operator +(TweenValue a, TweenValue b) => new(a.A + b.A, a.B + b.B, a.C + b.C, a.D + b.D);

    public static TweenValue operator -(TweenValue a, TweenValue b) => new(a.A - b.A, a.B - b.B, a.C - b.C, a.D - b.D);

    public static TweenValue operator *(TweenValue a, double by) => new(a.A * by, a.B * by, a.C * by, a.D * by);

    public Vector2 ToVector() => new((float)A, (float)B);

    public SKColor ToColor() => new(Channel(A), Channel(B), Channel(C), Channel(D));

    /// <summary>
    /// An easing may run past its ends, so the value is clamped before the cast: 270 gives 255 and
    /// -12 gives 0.
    /// </summary>
    public static byte Channel(double value) => (byte)Math.Clamp(Math.Round(value), 0, 255);
}
