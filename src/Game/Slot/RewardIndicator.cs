/*
 * Init supplies the window, then Show writes the amount and starts Appear, which waits, pops the
 * label up, holds it, sinks it back and destroys the object, so each indicator serves once. Those
 * at the spin button share the window's spinButtonIndicatorsCount, which decides the side each
 * rises to.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>An amount that pops up over a counter, stays a moment and goes.</summary>
public sealed class RewardIndicator : Behaviour
{
    private SlotsWindow? _window;

    public Text? _rewardText { get; set; }

    /// <summary>Where it rises to, from where it was made.</summary>
    public Vector2 _offset { get; set; }

    public bool isSpinButtonIndicator { get; set; }

    /// <summary>
    /// Null for indicators elsewhere or before Init; Count then does nothing and the plain _offset
    /// applies.
    /// </summary>
    private SlotWindowIndicators? Others => isSpinButtonIndicator ? _window?.slotWindowIndicators : null;

    public void Init(SlotsWindow window) => _window = window;

    public void Show(int rewardValue, float delay, Action? onComplete = null)
    {
        // Zero also gets a plus: 5 gives "+5", 0 gives "+0", -3 gives "-3".
        _rewardText?.Value = rewardValue.ToString("+0;-0;+0", CultureInfo.InvariantCulture);
        StartRoutine(Appear(delay, onComplete));
    }

    /// <summary>Two labels at the same time rise on opposite sides of the button.</summary>
    public Vector2 SpinButtonInticatorPosition() =>
        Others is not { } others || others.spinButtonIndicatorsCount % 2 != 0 ? _offset : _offset with { Y = _offset.Y - MathF.Abs(2 * _offset.Y) };

    private IEnumerator<Wait> Appear(float delay, Action? onComplete)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        yield return Wait.Seconds(delay);
        // Must precede SpinButtonInticatorPosition, which counts this label too: the first sees 1
        // and takes _offset; a second sees 2, so a Y of 30 becomes 30 - 60 = -30.
        Count(1);
        var start = Object.LocalPosition;
        var scale = Object.LocalScale;
        Object.LocalScale = Vector2.Zero;
        Tween.Scale(Object, scale, 0.2f).Ease(Ease.OutBack);
        Tween.Fade(group, 1, 0.2f);
        Tween.MoveLocal(Object, start + SpinButtonInticatorPosition(), 0.25f).Ease(Ease.OutCubic);
        yield return Wait.Seconds(0.2);
        onComplete?.Invoke();
        Tween.PunchScale(Object, new Vector2(0.2f), 0.2f, 12);
        yield return Wait.Seconds(0.8);
        Tween.Scale(Object, 0, 0.2f).Ease(Ease.InQuad);
        Tween.Fade(group, 0, 0.2f);
        Tween.MoveLocal(Object, start, 0.2f);
        yield return Wait.Seconds(0.2);
        // Balances the earlier Count(1), so the next label finds the parity right.
        Count(-1);
        Object.Destroy();
    }

    private void Count(int change)
    {
        if (Others is { } others)
        {
            others.spinButtonIndicatorsCount += change;
        }
    }
}
