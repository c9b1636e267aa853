using System.Numerics;

namespace Velmora.Engine;

public sealed partial class Renderer
{
    /// <summary>Steps that a calm screen is shown for: twenty pictures a second are enough for drifting clouds.</summary>
    private const int CalmSteps = 3;

    /// <summary>Pixels that something may be away from where it is shown.</summary>
    private const float Unseen = 1.2f;

    private const float UnseenFade = 0.08f;

    private int _waited;

    /// <summary>
    /// Whether the frame painted last may stay for another step: the picture has hardly changed. A machine without a
    /// graphics card has little to do then while nobody plays.
    /// </summary>
    private bool CanWait()
    {
        _waited = _waited + 1 < CalmSteps && IsNearlyAsShown() ? _waited + 1 : 0;
        return _waited > 0;
    }

    private bool IsNearlyAsShown()
    {
        if (_list.Count != _shown.Count)
        {
            return false;
        }

        for (var i = 0; i < _list.Count; i++)
        {
            ref readonly var item = ref _list[i];
            ref readonly var shown = ref item.Visual.LastShown;
            if (item.Visual != _shown[i])
            {
                return false;
            }

            var isNear = (item.Visual.LookVersion == shown.Look || item.Visual.IsCalm)
                && item.Visual.Object.Size == shown.Size
                && (item.Mask < 0 ? 0 : _maskLooks[item.Mask].Look) == shown.Mask
                && MathF.Abs(item.Alpha - shown.Alpha) < UnseenFade
                && IsNear(item.ToPixels, shown.ToPixels, shown.Size);
            if (!isNear && !(shown.Pixels.IsEmpty && (item.Alpha <= 0 || !PixelsOf(item).IntersectsWith(Screen))))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>No corner is away from its place by more than can be seen.</summary>
    private static bool IsNear(in Matrix3x2 now, in Matrix3x2 shown, Vector2 size)
    {
        if (now == shown)
        {
            return true;
        }

        var moved = now - shown;
        return IsSmall(moved.Translation)
            && IsSmall(Vector2.Transform(size, moved))
            && IsSmall(Vector2.Transform(size with { X = 0 }, moved))
            && IsSmall(Vector2.Transform(size with { Y = 0 }, moved));

        static bool IsSmall(Vector2 way) => way.LengthSquared() < Unseen * Unseen;
    }
}
