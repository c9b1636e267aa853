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

    public void PlayComboValueAnimation()
    {
        SetComboValueText();
        PlayCombo();
    }

    public void PlayRewardSound() =>
        AudioController.Instance?.PlayOneShot(_needShowComboValueAnimation ? "sfx_bonus_reward" : "sfx_coins_text_reward");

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
