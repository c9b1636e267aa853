using System.Numerics;

namespace Velmora.Engine;

public sealed partial class Renderer
{
    /// <summary>Steps that a calm screen is shown for: twenty pictures a second are enough for drifting clouds.</summary>
    private const int CalmSteps = 3;

    /// <summary>Pixels that something may be away from where it is shown.</summary>
    private const float Unseen = 1.2f;

    /// <summary>Of the screen's height, that the corners of what turns or pulses in its place may move in a step: thirty pictures a second are enough for rays.</summary>
    private const float Gentle = 1 / 240f;

    private const float UnseenFade = 0.08f;

    private int _waited;

    /// <summary>
    /// Whether the frame painted last may stay for another step: the picture has hardly changed. A machine without a
    /// graphics card has little to do then while nobody plays.
    /// </summary>
    private bool CanWait()
    {
        _waited = _waited + 1 < CalmSteps && (IsNearlyAsShown(isGentle: false) || (_waited == 0 && !_stage.Input.IsDown && IsNearlyAsShown(isGentle: true))) ? _waited + 1 : 0;
        return _waited > 0;
    }

    private bool IsNearlyAsShown(bool isGentle)
    {
        if (_list.Count != _shown.Count)
        {
            return false;
        }

        var farthest = isGentle ? MathF.Max(Unseen, _stage.ScreenSize.Y * Gentle) : Unseen;
        for (var i = 0; i < _list.Count; i++)
        {
            ref readonly var item = ref _list[i];
            ref readonly var shown = ref item.Visual.LastShown;
            if (item.Visual != _shown[i])
            {
                return false;
            }

            var isNear = (item.Visual.LookVersion == shown.Look || item.Visual.IsCalm || (isGentle && item.Visual is Puppet or Particles))
                && item.Visual.Object.Size == shown.Size
                && (item.Mask < 0 ? 0 : _maskLooks[item.Mask].Look) == shown.Mask
                && MathF.Abs(item.Alpha - shown.Alpha) < UnseenFade
                && IsNear(item.ToPixels, shown.ToPixels, shown.Size, farthest);
            if (!isNear && !(shown.Pixels.IsEmpty && (item.Alpha <= 0 || !PixelsOf(item).IntersectsWith(Screen))))
            {
                if (isGentle)
                {
                    Notes?.NoteReason(item.Visual);
                }

                return false;
            }
        }

        return true;
    }

    /// <summary>No corner is away from its place by more than a few pixels.</summary>
    private static bool IsNear(in Matrix3x2 now, in Matrix3x2 shown, Vector2 size, float farthest)
    {
        if (now == shown)
        {
            return true;
        }

        var moved = now - shown;
        return Vector2.Transform(size / 2, moved).Length() < Unseen * CalmSteps / 2
            && IsSmall(moved.Translation)
            && IsSmall(Vector2.Transform(size, moved))
            && IsSmall(Vector2.Transform(size with { X = 0 }, moved))
            && IsSmall(Vector2.Transform(size with { Y = 0 }, moved));

        bool IsSmall(Vector2 way) => way.LengthSquared() < farthest * farthest;
    }
}
