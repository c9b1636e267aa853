using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>An amount that pops up over a counter, stays a moment and goes.</summary>
public sealed class RewardIndicator : Behaviour
{
    private Text? _rewardText;

    /// <summary>Where it rises to, from where it was made.</summary>
    private Vector2 _offset;

    public void Show(int rewardValue, float delay, Action? onComplete = null)
    {
        if (_rewardText is not null)
        {
            _rewardText.Value = rewardValue.ToString("+0;-0;+0", CultureInfo.InvariantCulture);
        }

        StartRoutine(Appear(delay, onComplete));
    }

    private IEnumerator<Wait> Appear(float delay, Action? onComplete)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        var start = Object.LocalPosition;
        var scale = Object.LocalScale;
        group.Alpha = 0;
        yield return Wait.Seconds(delay);
        Object.LocalScale = Vector2.Zero;
        Tween.Scale(Object, scale, 0.2f).Ease(Ease.OutBack);
        Tween.Fade(group, 1, 0.2f);
        Tween.MoveLocal(Object, start + _offset, 0.25f).Ease(Ease.OutCubic);
        yield return Wait.Seconds(0.2);
        onComplete?.Invoke();
        Tween.PunchScale(Object, new Vector2(0.2f), 0.2f, 12);
        yield return Wait.Seconds(0.8);
        Tween.Scale(Object, 0, 0.2f).Ease(Ease.InQuad);
        Tween.Fade(group, 0, 0.2f);
        Tween.MoveLocal(Object, start, 0.2f);
        yield return Wait.Seconds(0.2);
        Object.Destroy();
    }
}
