/*
 * Runs a table of bonus cards from layout to reveal, with the card data supplied by subclasses.
 * The steps build on each other: Init, SetRewards, GetPositions, then PlayShuffleAnimations. The
 * shuffle gathers the real cards, hides them while _cardsAnimation riffles and deals a deck of
 * backs, and then shows them face down in the same places, ready to be tapped. A tap arrives at
 * PlaySelectedCardAnimation, whose Reveal routine waits for the server's answer. The lists
 * cardsList, cardTransforms and positions share one index.
 */
using System.Numerics;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>A table with its cards: laid out, shuffled, dealt face down, and one turned over.</summary>
public abstract class DailyBonusPanel : Behaviour
{
    private const float BottomHeight = -400;
    private const int CentreCard = 4;

    /// <summary>From the tap until the won card shows its face.</summary>
    private const float Suspense = 1.6f;

    /// <summary>The server has this long to say which card was won.</summary>
    private const float LongestWait = 8;

    [FromTemplate] private Template commonCardTemplate = null!;
    [FromTemplate] private Template goldCardTemplate = null!;
    [FromTemplate] private CanvasGroup _canvasGroup = null!;
    [FromTemplate] private DailyBonusCardsAnimation _cardsAnimation = null!;
    [FromTemplate] private SceneObject _bottomPanelContentTR = null!;
    [FromTemplate] private SceneObject _tapOnCardTextGO = null!;
    private SceneObject? _background;
    private Routine? _shuffling;

    [FromTemplate] public SceneObject rootForCards { get; set; } = null!;

    /// <summary>In the settings' order, so that a card's place is its id.</summary>
    public List<DailyBonusCard> cardsList { get; } = [];

    public List<SceneObject> cardTransforms { get; } = [];

    /// <summary>Where the cards lie in the world.</summary>
    public List<Vector2> positions { get; } = [];

    /// <summary>Where they gather, and where the won card is shown.</summary>
    public Vector2 center { get; private set; }

    protected DailyBonusWindow dailyBonusWindow { get; private set; } = null!;

    protected abstract List<DailyBonusData> Cards { get; }

    /// <summary>
    /// With fewer than five cards the last one stands in for the centre; with none this is null,
    /// and GetPositions falls back to the root's place.
    /// </summary>
    private SceneObject? Centre => cardTransforms.ElementAtOrDefault(CentreCard) ?? cardTransforms.LastOrDefault();

    public virtual void Init(DailyBonusWindow window) => dailyBonusWindow = window;

    public void Show()
    {
        _canvasGroup.Show(true);
        if (_background is not null)
        {
            dailyBonusWindow.GetGM()?.windowsManager?.CheckSmallestCanvasMatch(_background);
        }
    }

    public void Hide() => _canvasGroup.Show(false);

    public void SetRewards()
    {
        foreach (var data in Cards)
        {
            var card = (IsGold(data) ? goldCardTemplate : commonCardTemplate).Instantiate<DailyBonusCard>(rootForCards);
            cardTransforms.Add(card.Object);
            card.Init(data, dailyBonusWindow.isFree, dailyBonusWindow);
            cardsList.Add(card);
            card.Show(true);
        }
    }

    /// <summary>Lets the grid lay the cards out, then frees them to move.</summary>
    public void GetPositions()
    {
        if (rootForCards.Get<Grid>() is { } grid)
        {
            grid.Rebuild();
            grid.Enabled = false;
        }

        // Read after the rebuild, when the cards are in their cells. The places are appended, so a
        // second call would double them and Lay would make too many backs.
        positions.AddRange(cardTransforms.Select(card => card.WorldPosition));
        center = Centre?.WorldPosition ?? rootForCards.WorldPosition;
    }

    public void CardsStartShowAnimation() => cardsList.ForEach(card => card.PlayStartShowAnimation());

    /// <summary>Once: whoever wants another card gets another table.</summary>
    public void PlayShuffleAnimations() => _shuffling ??= StartRoutine(Shuffle());

    /// <summary>
    /// A true state hides the cards. The reset happens only while they are hidden, so the jump back
    /// to their places is not seen.
    /// </summary>
    public void HideCardsGroup(bool state, bool needResetPositions)
    {
        var group = rootForCards.GetOrAdd<CanvasGroup>();
        group.Show(!state);
        if (!state || !needResetPositions)
        {
            return;
        }

        for (var i = 0; i < cardsList.Count; i++)
        {
            cardsList[i].Show(false);
            // The shuffle faded the cards to 0; at zero seconds the alpha is set at once and a
            // running fade is killed.
            cardsList[i].PlayFadeAnimation(1, 0);
            cardTransforms[i].WorldPosition = positions[i];
        }

        // This undoes what only the centre card went through in Shuffle: the growth to 1.1 and the
        // turn to its edge.
        Centre?.LocalScale = Vector2.One;
        Centre?.Get<DailyBonusCard>()?.PlayTurnOutAnimation(0);
    }

    public void ShowCardsAnimation(bool state) => _cardsAnimation.Object.SetActive(state);

    /// <summary>
    /// The id serves as index into cardsList and into the deck of backs, so ids must run from 0 in
    /// list order.
    /// </summary>
    public void PlaySelectedCardAnimation(int id)
    {
        ShowTapOnCardText(false);
        ShowCardsAnimation(true);
        _cardsAnimation.PlaySelectCardAnimation(id);
        HideCardsGroup(false, false);
        for (var i = 0; i < cardsList.Count; i++)
        {
            if (i == id)
            {
                // The tapped card stays active but transparent, because ShowSelectedCard fades
                // this same card in later. The others are switched off, and their backs alone play
                // the vanishing.
                cardsList[i].PlayFadeAnimation(0, 0);
            }
            else
            {
                cardTransforms[i].SetActive(false);
            }
        }

        StartRoutine(Reveal(cardsList[id]));
    }

    public void ShowTapOnCardText(bool show)
    {
        // Showing and hiding both drive the same scale, so the earlier tween is stopped first.
        Tween.Kill(_tapOnCardTextGO);
        if (show)
        {
            _tapOnCardTextGO.SetActive(true);
            _tapOnCardTextGO.LocalScale = Vector2.Zero;
            Tween.Scale(_tapOnCardTextGO, 1, 0.3f).Ease(Ease.OutBack).Delay(2.35f);
        }
        else
        {
            Tween.Scale(_tapOnCardTextGO, 0, 0.25f).Ease(Ease.InBack).OnComplete(() => _tapOnCardTextGO.SetActive(false));
        }
    }

    /// <summary>Slides the button and its texts out of the way, or back.</summary>
    public void HideBottomPanel(bool needHide)
    {
        Tween.MoveLocal(_bottomPanelContentTR, new Vector2(_bottomPanelContentTR.LocalPosition.X, needHide ? BottomHeight : 0), 0.2f);
        if (!needHide)
        {
            ShowTapOnCardText(false);
        }
    }

    /// <summary>
    /// The asset name decides, and case matters: "card_gold" is gold, "card_Gold" is not.
    /// </summary>
    internal static bool IsGold(DailyBonusData data) => data.asset_name.Contains("gold", StringComparison.Ordinal);

    private IEnumerator<Wait> Shuffle()
    {
        foreach (var card in cardsList)
        {
            card.Show(true);
            // The centre card stays in place and visible, since the others gather on it and it is
            // the one that turns over.
            if (card.Object != Centre)
            {
                Tween.Move(card.Object, center, 0.4f).Ease(Ease.InBack);
                card.PlayFadeAnimation(0, 0.4f);
            }
        }

        AudioController.Instance?.PlayOneShot("cards_gather_sfx");
        var middle = Centre?.Get<DailyBonusCard>();
        middle?.PlayScaleSizeAnimation(1.1f, 0.6f);
        yield return Wait.Seconds(0.6);
        middle?.PlayTurnOverAnimation(0.2f);
        yield return Wait.Seconds(0.2);
        // The swap comes when the centre card is edge-on and faded out: the real cards are hidden
        // and reset, and the backs take over.
        HideCardsGroup(true, true);
        ShowCardsAnimation(true);
        _cardsAnimation.Lay(positions, center);
        _cardsAnimation.PlaySpawnCardsAnimation();
        // This must outlast the deal. Two riffles take 0.84 s; with nine cards the last one starts
        // 0.64 s later and needs 0.32 s to land, 1.8 s in all.
        yield return Wait.Seconds(2);
        _cardsAnimation.DisableMainAnimator();
        ShowCardsAnimation(false);
        HideCardsGroup(false, false);
        cardsList.ForEach(card => card.isCanTap = true);
    }

    /// <summary>Without an answer nothing was won that could be shown: the table is laid anew.</summary>
    private IEnumerator<Wait> Reveal(DailyBonusCard card)
    {
        var tapped = Clock.Now;
        // The wait ends with the answer or after LongestWait, so IsAnswered has to be checked
        // again to tell which it was.
        yield return Wait.Until(() => card.IsAnswered || Clock.Now - tapped > LongestWait);
        if (!card.IsAnswered)
        {
            Log.Error("The server did not say which card was won; the table is laid anew.");
            dailyBonusWindow.GetGM()?.windowsManager?.ReopenDailyBonus();
            yield break;
        }

        _cardsAnimation.ShowLight(card.isGold);
        // Fills the time since the tap up to Suspense, less the turn that follows. An answer after
        // 0.5 s leaves 1.6 - 0.5 - 0.16 = 0.94 s; one after 3 s leaves 0, as the maximum keeps the
        // wait from going negative.
        yield return Wait.Seconds(Math.Max(DailyBonusCardsAnimation.TurnSeconds, Suspense - (Clock.Now - tapped)) - DailyBonusCardsAnimation.TurnSeconds);
        _cardsAnimation.TurnSelected();
        yield return Wait.Seconds(DailyBonusCardsAnimation.TurnSeconds);
        // The back is edge-on now and the real card opens from its edge at the same centre, so the
        // two look like one turning card.
        _cardsAnimation.HideSelected();
        card.ShowSelectedCard(center);
        dailyBonusWindow.Perform("happy");
    }
}
