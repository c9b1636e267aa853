/*
 * Brings the cards out of the capsule and turns them into reward cards. ShowCards waits for the
 * opening, launches one card back every 0.4 seconds through CreateCard, and then calls the
 * completion action and allows swiping. Each back runs its own Fly routine, so flights overlap,
 * and at the end of each InstantiateCard puts the real card in place. The order of _rewardsList is
 * the order of the cards.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>How the cards come out.</summary>
public abstract partial class RewardPanelController
{
    private const float FlightSpeed = 2.25f;
    private const float UnitsPerWorldUnit = 100;

    [FromTemplate] private ScrollView _scrollRect = null!;
    [FromTemplate] private SceneObject _cardsRoot = null!;
    private SceneObject[] _positionsForThreeCards = [];
    private SceneObject[] _positionsForTwoCards = [];
    [FromTemplate] private SceneObject _positionForOneCard = null!;
    [FromTemplate] private Template _statueCard = null!;
    [FromTemplate] private Template _commonCard = null!;
    [FromTemplate] private Template _cardBack = null!;

    private IEnumerator<Wait> ShowCards()
    {
        yield return Wait.Seconds(SecondsToStart);
        _capsuleAnimator?.SetFlag("OpenAnim", false);
        for (var i = 0; i < _cardsCount; i++)
        {
            _capsuleAnimator?.SetTrigger("State");
            AudioController.Instance?.PlayOneShot("capsule_flight_cards_sfx");
            CreateCard();
            yield return Wait.Seconds(0.4);
        }

        _gameManager.hudManager?.stars?.ShowCurrentCrownsIndicator(0.35f);
        // The row was pushed left while the cards arrived, so it is scrolled back once the last
        // one has landed. The second wait is as long as that scroll, which keeps arrows and swipes
        // off until it ends.
        if (_cardsCount > 3)
        {
            yield return Wait.Seconds(0.65);
            MoveToStart();
            yield return Wait.Seconds(0.4);
        }

        _completeAction?.Invoke();
        CheckPositions();
        _canSwipe = true;
        if (Object.GetInParents<RewardPopup>() is not null)
        {
            // Elsewhere the question would make an empty popup, and the next reward would find its place taken.
            Messages.Send(MsgName.GET_GAME_POPUP, GameUIEnum.RewardPopup);
        }
    }

    /// <summary>Sends the next card on its way, face down.</summary>
    private void CreateCard()
    {
        var index = _arrivedCardsCount++;
        // One or two cards have places of their own, which also become their parents. Longer rows
        // fly to the three places in sight, but the cards belong to _cardsRoot: index 5 flies to
        // the third place.
        var (destination, parent) = _cardsCount switch
        {
            1 => (_positionForOneCard, _positionForOneCard),
            2 => (_positionsForTwoCards[index], _positionsForTwoCards[index]),
            _ => (_positionsForThreeCards[Math.Min(index, 2)], _cardsRoot),
        };
        StartRoutine(Fly(_cardBack.Instantiate(cardStartTransform), destination, index, parent));
    }

    private IEnumerator<Wait> Fly(SceneObject back, SceneObject destination, int index, SceneObject parent)
    {
        back.SetParent(destination);
        back.LocalScale = Vector2.One;
        var start = back.LocalPosition;
        // The back is now a child of its destination, so the flight ends at local zero. The random
        // part bends the way sideways by 300, 400, 500 or 600 units, so that flights differ.
        var way = new Arc(start, Vector2.Zero, (start / 6) + new Vector2(Random.Shared.Next(3, 7) * UnitsPerWorldUnit, 0));
        for (var t = 0f; t < 1;)
        {
            yield return Wait.NextFrame;
            // Capping t at 1 makes the last step land exactly, at full size and without rotation.
            // The flight takes about 0.44 seconds, and halfway the back has scale 0.675 and is
            // turned by 90 degrees.
            t = Math.Min(1, t + (FlightSpeed * Clock.Delta));
            back.LocalPosition = way.At(t);
            back.LocalScale = new Vector2(0.35f + (0.65f * t));
            back.LocalRotation = 360 * (1 - t) * (1 - t);
        }

        AudioController.Instance?.PlayOneShot("capsule_card_up_sfx");
        yield return Wait.Seconds(0.05);
        Tween.Scale(back, new Vector2(0, 1.06f), 0.08f).Ease(Ease.InQuad);
        InstantiateCard(index, parent);
        yield return Wait.Seconds(0.2);
        // Makes room for the next card, so the last card moves nothing. With six cards the row
        // shifts after indexes 2, 3 and 4, three steps in total.
        if (index > 1 && index < _cardsCount - 1 && _cardsCount > 3)
        {
            Tween.MoveAnchored(_cardsRoot, _cardsRoot.AnchoredPosition - new Vector2(CardStep, 0), 0.1f);
        }

        yield return Wait.Seconds(2);
        back.Destroy();
    }

    private void InstantiateCard(int index, SceneObject parent)
    {
        var element = _rewardsList[index];
        SceneObject card;
        if (element.type == ERewardElementType.collections_card)
        {
            // When a reward holds the same statue twice, only the first card may be marked new, so
            // the cards already made are checked before this one is added.
            var isNew = !statuesCard.Exists(made => made.packID == element.id1 && made.id == element.id2)
                && GameManager.account?.IsNewStatue(element.id1, element.id2) == true;
            var statue = _statueCard.Instantiate<CollectionsRewardCard>(parent);
            statue.Init(_gameManager, element.id1, element.id2, isNew, element.amount);
            statuesCard.Add(statue);
            card = statue.Object;
        }
        else
        {
            var common = _commonCard.Instantiate<CommonRewardCard>(parent);
            // The card counts in int, so a larger amount is capped instead of overflowing.
            common.Init(_gameManager, element, (int)Math.Min(element.amount, int.MaxValue), this);
            card = common.Object;
        }

        // Rows of three or more keep the anchors from the template, because _cardsRoot lays them
        // out and not a place of their own.
        if (_cardsCount < 3)
        {
            card.AnchorMin = card.AnchorMax = new Vector2(0.5f);
            card.AnchoredPosition = Vector2.Zero;
        }
    }
}
