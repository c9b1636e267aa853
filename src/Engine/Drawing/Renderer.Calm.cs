using System.Numerics;

namespace Velmora.Engine;

public sealed partial class Renderer
{
    /// <summary>Steps that a calm screen is shown for: twenty pictures a second are enough for drifting clouds.</summary>
    private const int CalmSteps = 3;

    /// <summary>Pixels that something may be away from where it is shown.</summary>
    private const float Unseen = 1.2f;

    /// <summary>Pixels that the middle of what turns or pulses in its place may be away.</summary>
    private const float InPlace = 1.8f;

    /// <summary>Of the screen's height, that its corners may move in a step: thirty pictures a second are enough for turning rays.</summary>
    private const float Gentle = 1 / 240f;

    private const float UnseenFade = 0.08f;

    /// <summary>A film plays, with thirty pictures a second as films have them: whoever only watches needs no more.</summary>
    internal bool ShowsFilm { get; set; }

    private int _waited;
    private bool _hasRested;

    /// <summary>
    /// Whether the frame painted last may stay for another step: the picture has hardly changed. A machine without a
    /// graphics card has little to do then while nobody plays.
    /// </summary>
    private bool CanWait()
    {
        _hasRested = _waited + 1 == CalmSteps;
        _waited = !_hasRested && (IsNearlyAsShown(Unseen, Unseen, isGentle: false) || MovesGently() || (ShowsFilm && _waited == 0 && !_stage.Input.IsDown)) ? _waited + 1 : 0;
        return _waited > 0;
    }

    /// <summary>
    /// While nobody plays and all has been calm, the step after a frame is not even looked at: finding out that nothing has
    /// happened takes as long as drawing what little has.
    /// </summary>
    private bool Dozes()
    {
        if (!_hasRested || !_stage.Input.IsQuiet)
        {
            return false;
        }

        _hasRested = false;
        _waited = 1;
        return true;
    }

    /// <summary>Whoever plays sees every second step of gentle motion, and every one of what travels. When nobody has touched the game for a while, it rests more.</summary>
    private bool MovesGently()
    {
        var farthest = MathF.Max(Unseen, _stage.ScreenSize.Y * Gentle);
        var isQuiet = _stage.Input.IsQuiet;
        return _waited == 0
            ? !_stage.Input.IsDown && IsNearlyAsShown(isQuiet ? farthest : InPlace, farthest, isGentle: true)
            : isQuiet && IsNearlyAsShown(InPlace, 2 * farthest, isGentle: true);
    }

    /// <param name="middle">Pixels that the middle of anything may be away from where it is shown.</param>
    /// <param name="corners">The same for its corners.</param>
    private bool IsNearlyAsShown(float middle, float corners, bool isGentle)
    {
        if (_list.Count != _shown.Count)
        {
            return false;
        }

        var masksAreNear = isGentle && MasksAreNear(middle, corners);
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
                && (masksAreNear || (item.Mask < 0 ? 0 : _maskLooks[item.Mask].Look) == shown.Mask)
                && MathF.Abs(item.Alpha - shown.Alpha) < UnseenFade
                && IsNear(item.ToPixels, shown.ToPixels, shown.Size, middle, corners);
            if (!isNear && !(shown.Pixels.IsEmpty && (item.Alpha <= 0 || !PixelsOf(item).IntersectsWith(Screen))))
            {
                if (isGentle && _waited == 0)
                {
                    Notes?.NoteReason(item.Visual);
                }

                return false;
            }
        }

        return true;
    }

    /// <summary>A face that bobs takes its round frame along.</summary>
    private bool MasksAreNear(float middle, float corners)
    {
        if (_list.MaskCount != _shownMasks.Count)
        {
            return false;
        }

        for (var i = 0; i < _shownMasks.Count; i++)
        {
            var now = _list.MaskAt(i);
            var (shown, look, size) = _shownMasks[i];
            if (now.Mask != shown.Mask || now.Parent != shown.Parent || now.Mask.Look != look || now.Mask.Object.Size != size
                || !IsNear(now.ToPixels, shown.ToPixels, size, middle, corners))
            {
                return false;
            }
        }

        return true;
    }

    private static bool IsNear(in Matrix3x2 now, in Matrix3x2 shown, Vector2 size, float middle, float corners)
    {
        if (now == shown)
        {
            return true;
        }

        var moved = now - shown;
        return Vector2.Transform(size / 2, moved).Length() < middle
            && IsSmall(moved.Translation)
            && IsSmall(Vector2.Transform(size, moved))
            && IsSmall(Vector2.Transform(size with { X = 0 }, moved))
            && IsSmall(Vector2.Transform(size with { Y = 0 }, moved));

        bool IsSmall(Vector2 way) => way.LengthSquared() < corners * corners;
    }
}
