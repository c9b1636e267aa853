using System.Numerics;

namespace Velmora.Game;

/// <summary>The coins of a strike: they rise from the place they were taken from and fly to the middle of the window.</summary>
public sealed class StolenRewardText : MultipliedText
{
    private bool _needShowComboValueAnimation;

    protected override string Sign => "+";

    /// <summary>Makes one below a window; it stays hidden until it is shown.</summary>
    public static StolenRewardText? Create(Window window, long amount)
    {
        if (Core.Instance.resourceManager.PrefabsData?.stolenRewardText?.Instantiate<StolenRewardText>(window.Object) is not { } made)
        {
            return null;
        }

        made.Object.SetActive(false);
        made.SetRewardText(amount);
        return made;
    }

    public void SetRewardText(long rewardAmount) => _needShowComboValueAnimation = ShowBase(rewardAmount);

    public bool CheckShowComboAnimation() => _needShowComboValueAnimation;

    public void PlayComboValueAnimation() => PlayCombo();

    public void PlayRewardSound() =>
        AudioController.Instance?.PlayOneShot(_needShowComboValueAnimation ? "sfx_bonus_reward" : "sfx_coins_text_reward");

    /// <summary>Flies to the middle of its window, meets the bet there, and shrinks away.</summary>
    /// <param name="darken">Darkens the window behind the text, and lightens it again.</param>
    public IEnumerator<Wait> MoveToCenter(Action<bool> darken)
    {
        PlayRewardSound();
        Tween.MoveLocal(Object, Vector2.Zero, 0.3f);
        Tween.Scale(Object, 2, 0.45f).Ease(Ease.OutBack);
        darken(true);
        Object.SetAsLastSibling();
        yield return Wait.Seconds(0.25);
        if (CheckShowComboAnimation())
        {
            PlayComboValueAnimation();
            yield return Wait.Seconds(2.5);
        }
        else
        {
            yield return Wait.Seconds(1.5);
        }

        darken(false);
        Hide(isDestroy: true, null);
    }

    public void Hide(bool isDestroy, Action? onComplete) => Tween.Scale(Object, 0, 0.25f).Ease(Ease.InBack).OnComplete(() =>
    {
        if (isDestroy)
        {
            Object.Destroy();
        }
        else
        {
            onComplete?.Invoke();
        }
    });
}
