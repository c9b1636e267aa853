/*
 * Holds the card's tweens and the showing of a won prize. The panel uses the small animations
 * while it gathers and resets the cards; ShowSelectedCard comes last, after the tapped card has
 * taken the won face. It opens the card, plays the effects, sends the prize flying to the HUD,
 * shrinks the card and then has the daily bonus reopened. Turning squeezes only the X scale of
 * _body, which leaves the scale of Object free for growing and shrinking.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>How the card moves, and where its prize flies.</summary>
public sealed partial class DailyBonusCard
{
    private const int MostFlying = 5;
    private const float RevealedScale = 1.8f;

    private static readonly Vector2 Right = new(1, 0);

    [FromTemplate] private SceneObject _animationSpawnTransform = null!;
    [FromTemplate] private Template _flyingCoinPrefab = null!;
    [FromTemplate] private Template _flyingSpinPrefab = null!;
    [FromTemplate] private Template _flyingCrownPrefab = null!;

    /// <summary>By the potion's kind.</summary>
    private List<Template> _flyingPotionPrefabs = [];

    public void ResetToDefault()
    {
        Object.LocalScale = Vector2.Zero;
        _canvasGroup.Alpha = 0;
    }

    public void PlayStartShowAnimation()
    {
        // The delay grows with ID, so the cards appear one after another: card 0 at once, card 5
        // after 0.2 s. The punch starts 0.3 s later, when the scaling is done.
        Tween.Scale(Object, 1, 0.3f).Ease(Ease.OutBack).Delay(0.04f * ID);
        Tween.Fade(_canvasGroup, 1, 0.3f).Delay(0.04f * ID);
        Tween.PunchRotation(Object, 0.75f, 0.6f, 6).Delay(0.3f + (0.04f * ID));
    }

    /// <summary>Until only the card's edge is seen.</summary>
    public void PlayTurnOverAnimation(float seconds)
    {
        Turn(0, seconds).Ease(Ease.InQuad);
        PlayFadeAnimation(0, seconds);
    }

    public void PlayTurnOutAnimation(float seconds)
    {
        if (seconds > 0)
        {
            Turn(1, seconds).Ease(Ease.OutBack);
        }
        else
        {
            Tween.Kill(_body);
            // The single-number constructor fills both parts with Y, so X equals Y again and the
            // card is fully open at once.
            _body.LocalScale = new Vector2(_body.LocalScale.Y);
        }
    }

    public void PlayFadeAnimation(float value, float seconds)
    {
        // An earlier fade would keep writing Alpha over the new value, even one that is set at
        // once, so it is killed before either branch.
        Tween.Kill(_canvasGroup);
        if (seconds > 0)
        {
            Tween.Fade(_canvasGroup, value, seconds);
        }
        else
        {
            _canvasGroup.Alpha = value;
        }
    }

    public void PlayScaleSizeAnimation(float value, float seconds) => Tween.Scale(Object, value, seconds);

    /// <param name="place">In the world.</param>
    public void ShowSelectedCard(Vector2 place)
    {
        if (isCollection)
        {
            ShowStatue();
        }

        Object.SetAsLastSibling();
        Object.WorldPosition = place;
        Object.LocalScale = new Vector2(RevealedScale);
        // X starts at 0, edge-on, so that the turn out opens the face from there.
        _body.LocalScale = new Vector2(0, _body.LocalScale.Y);
        PlayTurnOutAnimation(0.2f);
        PlayFadeAnimation(1, 0.2f);
        AudioController.Instance?.PlayOneShot(isGold ? "card_reveal_gold_sfx" : "card_reveal_sfx");
        After(0.2, () =>
        {
            Stage.System<Effects>().Play("effects/burst", Object);
            if (isGold && Object.Parent is { Parent: { } panel } cards)
            {
                // Behind the cards: what was won can be read at once.
                Stage.System<Effects>().Play("effects/confetti", panel)?.SiblingIndex = cards.SiblingIndex;
            }

            PlayElementsPunch();
            PlayFlyReward();
            // Counted from the call, the card starts to shrink after 0.2 + 2.5 s, is gone 0.3 s
            // later, and Reopen waits another 0.1 s: the window reopens after about 3.1 s.
            Tween.Scale(Object, 0, 0.3f).Ease(Ease.InBack).Delay(2.5f).OnComplete(() => StartRoutine(Reopen()));
        });
    }

    public void PlayElementsPunch()
    {
        if (icon.Object.IsActive)
        {
            Tween.PunchScale(icon.Object, 0.15f, 0.4f, 1);
        }

        if (collectionImage.Object.IsActive)
        {
            Tween.PunchScale(collectionImage.Object, new Vector2(0.2f, 0.4f), 0.25f, 1);
        }

        Tween.PunchScale(rewardNameText.Object, 0.15f, 0.4f, 1);
    }

    public void PlayFlyReward()
    {
        if (_window.GetGM()?.hudManager is not { hudAnimations: { } flights } hud)
        {
            return;
        }

        // At most five pieces fly: 3 spins send 3, 2000 coins send 5. The minimum is taken before
        // the cast, so a huge amount cannot overflow the int.
        var count = (int)Math.Min(_rewardAmount, MostFlying);
        switch (_rewardType)
        {
            case ERewardElementType.coins:
                hud.ShowCoins(true);
                flights.FlyingCoin(_flyingCoinPrefab, _animationSpawnTransform, count, Right, fromEnergybar: true, needToChangeOrder: false);
                break;
            case ERewardElementType.spins:
                hud.ShowMenuButton(true);
                flights.FlyingSpin(_flyingSpinPrefab, _animationSpawnTransform, count, (long)_rewardAmount, Right, needToChangeOrder: false);
                break;
            case ERewardElementType.helpers_food:
                hud.ShowMenuButton(true);
                flights.FlyingPotion(_flyingPotionPrefabs[_potionID], _animationSpawnTransform, (int)_rewardAmount, needShowMenuButtonAhead: false, onComplete: null);
                break;
            // A statue that is not new matches no case, and nothing flies. ShowStatue sets the
            // flag and the crown count, so it has to run before this.
            case ERewardElementType.collections_card when _cardIsNew:
                hud.SendCrowns(_flyingCrownPrefab, _animationSpawnTransform, _cardCrownsCount);
                break;
        }
    }

    private Tween Turn(float part, float seconds)
    {
        Tween.Kill(_body);
        // The target is a share of Y, not a fixed scale: with Y at 1, part 1 is fully open and
        // part 0 leaves only the edge.
        return Tween.Scale(_body, new Vector2(part * _body.LocalScale.Y, _body.LocalScale.Y), seconds);
    }

    private IEnumerator<Wait> Reopen()
    {
        yield return Wait.Seconds(0.1);
        _window.GetGM()?.windowsManager?.ReopenDailyBonus();
    }
}
