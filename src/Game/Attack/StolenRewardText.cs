using System.Numerics;

namespace Velmora.Game;

/// <summary>The coins of a strike: they rise from the place they were taken from and fly to the middle of the window.</summary>
public sealed class StolenRewardText : MultipliedText
{
    private bool _needShowComboValueAnimation;

    protected override string Sign => "+";

    /// <summary>Makes one below a window; it stays hidden until it is shown.</summary>
    public static StolenRewardText? Create(StrikeWindow window, long amount)
    {
        if (Core.Instance.resourceManager.PrefabsData?.stolenRewardText?.Instantiate<StolenRewardText>(window.Object) is not { } made)
        {
            return null;
        }

        made.Object.SetActive(false);
        made._needShowComboValueAnimation = made.ShowBase(amount);
        return made;
    }

    /// <summary>Flies to the middle of its window, meets the bet there, and shrinks away.</summary>
    public IEnumerator<Wait> MoveToCenter(StrikeWindow window, Action? onComplete = null)
    {
        using var show = Haste.Watch(this);
        Object.SetActive(true);
        AudioController.Instance?.PlayOneShot(_needShowComboValueAnimation ? "sfx_bonus_reward" : "sfx_coins_text_reward");
        Tween.MoveLocal(Object, Vector2.Zero, 0.3f);
        Tween.Scale(Object, 2, 0.45f).Ease(Ease.OutBack);
        window.ShowRewardTextBackground(true);
        Object.SetAsLastSibling();
        yield return Wait.Seconds(0.25);
        if (_needShowComboValueAnimation)
        {
            PlayCombo();
        }

        yield return Wait.Seconds(_needShowComboValueAnimation ? 2.5 : 1.5);
        window.ShowRewardTextBackground(false);
        Tween.Scale(Object, 0, 0.25f).Ease(Ease.InBack).OnComplete(() =>
        {
            Object.Destroy();
            onComplete?.Invoke();
        });
    }
}
