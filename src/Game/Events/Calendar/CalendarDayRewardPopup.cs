/*
 * Runs the overlay in which a claimed day is paid out. The caller passes the reward with SetData
 * and the card with SetCard, then calls Show, which puts the card under one of two roots and
 * starts either the common or the capsule panel. Both panels get ShowCompleteButton as their
 * complete action, so the button appears only after they report back. Hide then clears the
 * overlay, returns the card to the calendar and calls the action given by the caller.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Covers the calendar while the day's reward is shown and paid out.</summary>
public sealed class CalendarDayRewardPopup : Behaviour
{
    private const float Dimming = 0.75f;

    [FromTemplate] private CanvasGroup _canvasGroup = null!;
    [FromTemplate] private CalendarDayCommonReward _commonRewardPanel = null!;
    [FromTemplate] private CalendarDayCapsuleReward _capsuleRewardPanel = null!;
    [FromTemplate] private SceneObject _completeButton = null!;
    [FromTemplate] private Visual _backgroundImage = null!;
    [FromTemplate] private SceneObject _rootForCommonCard = null!;
    [FromTemplate] private SceneObject _rootForCapsuleCard = null!;
    private GameManager _gameManager = null!;
    private SceneObject? _cardTransform;
    private TReward _reward = null!;
    private Action? _completeAction;

    public SceneObject GetRootForCommonCard() => _rootForCommonCard;

    public SceneObject GetRootForCapsuleCard() => _rootForCapsuleCard;

    public void SetCard(SceneObject card) => _cardTransform = card;

    public void SetData(TReward reward, GameManager gameManager, Action? onComplete)
    {
        (_reward, _gameManager, _completeAction) = (reward, gameManager, onComplete);
        // Made transparent here so that the fade in Show starts from nothing.
        _backgroundImage.Color = _backgroundImage.Color.WithAlpha(0);
    }

    public void Show()
    {
        _canvasGroup.Show(true);
        ShowBackgroundSmoothly();
        AudioController.Instance?.PlayOneShot("sfx_reward_calendar_card_reward");
        // The number of elements picks the panel: two or more come out of a capsule, one or none
        // goes to the common panel.
        if (_reward.elements.Count > 1)
        {
            SetCardToRoot(_rootForCapsuleCard);
            StartRoutine(WaitForShowCapsule());
            return;
        }

        SetCardToRoot(_rootForCommonCard);
        _commonRewardPanel.SetData(_gameManager, _reward, ShowCompleteButton);
        _commonRewardPanel.SetRewardsData();
        _commonRewardPanel.Show();
    }

    public void ShowBackgroundSmoothly() => Tween.Fade(_backgroundImage, Dimming, 0.35f);

    public void ShowCompleteButton()
    {
        _completeButton.SetActive(true);
        _completeButton.LocalScale = Vector2.Zero;
        Tween.Scale(_completeButton, 1, 0.25f).Ease(Ease.OutBack);
    }

    public void SetCardToRoot(SceneObject root)
    {
        if (_cardTransform is { } card)
        {
            // From here on it belongs to the overlay, not above all else.
            card.Get<SortingOrder>()?.Destroy();
            card.SetParent(root);
            card.LocalPosition = Vector2.Zero;
        }
    }

    public IEnumerator<Wait> WaitForShowCapsule()
    {
        // Leaves the card in view for a moment; then it shrinks away while the capsule grows.
        yield return Wait.Seconds(0.5);
        _capsuleRewardPanel.SetData(_reward, _gameManager, ShowCompleteButton);
        _capsuleRewardPanel.Show();
        ScaleCardEffect();
    }

    public void ScaleCardEffect()
    {
        if (_cardTransform is { } card)
        {
            Tween.Scale(card, 0, 0.25f).Ease(Ease.InBack).OnComplete(() => card.SetActive(false));
        }
    }

    /// <summary>The complete button.</summary>
    public void Hide()
    {
        // The button is active only once a panel has finished, and it is switched off right below,
        // so a second tap cannot call the complete action again.
        if (!_completeButton.ActiveSelf)
        {
            return;
        }

        _completeButton.SetActive(false);
        _canvasGroup.Show(false);
        _capsuleRewardPanel.HideEffect();
        _commonRewardPanel.ShowGlow(false);
        // The capsule's way leaves the card inactive and scaled to 0. It is switched on again
        // here, and SetToStartValues restores its scale, parent and position.
        _cardTransform?.SetActive(true);
        _cardTransform?.Get<RewardCalendarCard>()?.SetToStartValues();
        RewardCoins.Count(_gameManager);
        _completeAction?.Invoke();
    }
}
