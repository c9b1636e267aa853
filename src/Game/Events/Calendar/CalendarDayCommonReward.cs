/*
 * Shows a day's reward of a single element. SetData stores what the other methods read,
 * SetRewardsData writes picture and amount, and Show starts the routine that moves the reward out
 * of the card, sends it to its counter and then calls the complete action. The calls have to come
 * in that order.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>A day's coins or spins: they come out of the card and fly to their counter.</summary>
public sealed class CalendarDayCommonReward : Behaviour
{
    [FromTemplate] private CanvasGroup _canvasGroup = null!;
    [FromTemplate] private SceneObject _rewardTransform = null!;
    [FromTemplate] private Picture _rewardImage = null!;
    [FromTemplate] private Text _rewardAmount = null!;
    [FromTemplate] private Sprite _coinsRewardSprite = null!;
    [FromTemplate] private Sprite _spinsRewardSprite = null!;
    [FromTemplate] private SceneObject _rewardRoot = null!;
    [FromTemplate] private SceneObject _rewardGlow = null!;
    private TReward _reward = null!;
    private HUDManager? _hudManager;
    private Action? _completeAction;

    /// <summary>
    /// Null when the reward has no elements; the amount then counts as 0.
    /// </summary>
    private TRewardElement? Element => _reward.elements.FirstOrDefault();

    public void SetData(GameManager gameManager, TReward reward, Action? onComplete) =>
        (_hudManager, _reward, _completeAction) = (gameManager.hudManager, reward, onComplete);

    public void SetRewardsData()
    {
        // Another type, or no element, keeps the picture that is already set.
        _rewardImage.Sprite = Element?.type switch
        {
            ERewardElementType.coins => _coinsRewardSprite,
            ERewardElementType.spins => _spinsRewardSprite,
            _ => _rewardImage.Sprite,
        };
        _rewardAmount.Value = "+" + (Element?.amount ?? 0).ToString("n0", CultureInfo.CurrentCulture);
    }

    public void Show()
    {
        _canvasGroup.Show(true);
        StartRoutine(ShowRewards());
    }

    public IEnumerator<Wait> ShowRewards()
    {
        yield return Wait.Seconds(0.5);
        ShowRewardFlyingAnimation();
        // Slightly shorter than the flight of 0.5 seconds, so the pieces leave for the counter
        // just before the reward comes to rest and its glow lights up.
        yield return Wait.Seconds(0.45);
        ShowRewardFlyToCounters();
        yield return Wait.Seconds(0.5);
        _completeAction?.Invoke();
    }

    public void ShowRewardFlyingAnimation()
    {
        // The new parent has to be set first, because the move below ends at the local zero point,
        // which is then the middle of the root.
        _rewardTransform.SetParent(_rewardRoot);
        Tween.Scale(_rewardTransform, 1, 0.5f).Ease(Ease.OutBack);
        Tween.MoveLocal(_rewardTransform, Vector2.Zero, 0.5f).OnComplete(() => ShowGlow(true));
    }

    public void ShowRewardFlyToCounters() =>
        _hudManager?.SendToCounter(Element?.type, Element?.amount ?? 0, _rewardRoot, new Vector2(1, 0), needToChangeOrder: false);

    public void ShowGlow(bool show) => _rewardGlow.SetActive(show);
}
