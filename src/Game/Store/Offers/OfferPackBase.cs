/*
 * Builds a card for each offer that has a template and shows them one at a time. Init removes the
 * earlier cards and routines, so it can be called again with other offers. With two or more cards
 * a routine slides to the next one at a fixed interval; the arrows use the same Slide but also
 * pause that routine. _currentPackIndex points to the card in view, and _isMovingNow holds off a
 * new slide until the running one has ended.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The carousel of special offers at the top of the store. A single offer stands still.</summary>
public sealed class OfferPackBase : Behaviour
{
    private const float SlideSeconds = 0.25f;

    private readonly List<SpecialOfferItem> specialOfferItems = [];

    [FromTemplate] private SceneObject root = null!;
    [FromTemplate] private SceneObject _leftButton = null!;
    [FromTemplate] private SceneObject _rightButton = null!;

    private GameManager? _gameManager;
    private StorePacksData? _PacksData;
    private int _currentPackIndex;
    private bool _isMovingNow;
    private Routine? _changeOfferCoroutine;
    private Routine? _waitForAutoChangeCoroutine;

    /// <summary>Places of a card beside the one that is seen.</summary>
    [FromTemplate] public Vector2 _rightPosition { get; set; }

    [FromTemplate] public Vector2 _leftPosition { get; set; }

    /// <summary>Seconds after a press until the cards move by themselves again.</summary>
    public float _waitForAutoChangeTime { get; set; } = 9;

    /// <summary>Seconds that each card stays.</summary>
    public float _waitingChangeTime { get; set; } = 7;

    /// <param name="offers">Keeps only the current offer when there is no chain, so that the countdowns of who asks follow it.</param>
    public void Init(GameManager gameManager, List<SpecialOffer> offers, StorePacksData PacksData)
    {
        (_gameManager, _PacksData) = (gameManager, PacksData);
        // Routines go first, since a running one would still slide through the card list that is
        // emptied below.
        StopAllRoutines();
        specialOfferItems.ForEach(card => card.Object.Destroy());
        specialOfferItems.Clear();
        _currentPackIndex = 0;
        // A slide cut off by the rebuild must not leave the arrows blocked.
        _isMovingNow = false;

        var settings = GameManager.gameSettings!;
        if (!settings.IsChainOfSpacialOffers())
        {
            offers.Clear();
            if (settings.GetCurrentOffer() is { } current)
            {
                offers.Add(current);
            }
        }

        offers.ForEach(InstantiateSpecialOfferPack);
        // Counts cards, not offers: an offer without a template gets no card, so two offers may
        // still leave a carousel that stands still.
        var hasMore = specialOfferItems.Count > 1;
        _leftButton.SetActive(hasMore);
        _rightButton.SetActive(hasMore);
        if (hasMore)
        {
            _changeOfferCoroutine = StartRoutine(ChangeOfferPackRoutine());
        }
    }

    public void ClickOnLeftArrow() => ClickLeftAction(isFromClick: true);

    public void ClickOnRightArrow() => ClickRightAction(isFromClick: true);

    public void ClickLeftAction(bool isFromClick) => Slide(-1, isFromClick);

    public void ClickRightAction(bool isFromClick) => Slide(1, isFromClick);

    private void InstantiateSpecialOfferPack(SpecialOffer data)
    {
        // An entry of the right type may lack the named card, so the search goes on to the first
        // entry that has it.
        var template = _PacksData!.SpecialOffersList
            .Where(entry => entry.ID == data.so_type)
            .Select(entry => entry.GetItemByName(data.asset_name))
            .FirstOrDefault(found => found is not null);
        if (template is null)
        {
            Log.Warning($"The store has no card for the offer {data.asset_name}; it is not shown there.");
            return;
        }

        var card = template.Instantiate<SpecialOfferItem>(root);
        card.Object.SiblingIndex = 0;
        // Has to run before the card joins the list: the count is zero just for the first card
        // made, which is also the one at index 0.
        card.Show(specialOfferItems.Count == 0);
        card.Init(_gameManager!, data);
        specialOfferItems.Add(card);
    }

    private void Slide(int step, bool isFromClick)
    {
        // A press during a slide is dropped, and it does not restart the pause either.
        if (_isMovingNow || specialOfferItems.Count < 2)
        {
            return;
        }

        if (isFromClick)
        {
            StopChangeOfferCoroutine();
        }

        var leaving = specialOfferItems[_currentPackIndex];
        // Adding the count keeps the index from going negative: with three cards, a step of -1
        // from 0 gives (0 - 1 + 3) % 3 = 2, and a step of 1 from 2 gives 6 % 3 = 0.
        _currentPackIndex = (_currentPackIndex + step + specialOfferItems.Count) % specialOfferItems.Count;
        var coming = specialOfferItems[_currentPackIndex];
        var (from, to) = step > 0 ? (_rightPosition, _leftPosition) : (_leftPosition, _rightPosition);
        _isMovingNow = true;
        // The old card stays visible until it has reached its side place; only then may the next
        // slide begin.
        Tween.MoveAnchored(leaving.Object, to, SlideSeconds).OnComplete(() =>
        {
            leaving.Show(false);
            _isMovingNow = false;
        });
        coming.Show(true);
        // Put at the side first, so that the move to the centre starts there and not where an
        // earlier slide left the card.
        coming.Object.AnchoredPosition = from;
        Tween.MoveAnchored(coming.Object, Vector2.Zero, SlideSeconds);
    }

    /// <summary>The player looks for himself: the cards wait a while.</summary>
    private void StopChangeOfferCoroutine()
    {
        // Stops a pause that is already running as well, so each accepted press counts the wait
        // from the start.
        _changeOfferCoroutine?.Stop();
        _waitForAutoChangeCoroutine?.Stop();
        _waitForAutoChangeCoroutine = StartRoutine(WaitForAutoChange());
    }

    private IEnumerator<Wait> WaitForAutoChange()
    {
        yield return Wait.Seconds(_waitForAutoChangeTime);
        // The new routine waits its own interval before it moves, so with the default 9 and 7
        // seconds the next automatic slide comes about 16 seconds after the press.
        _changeOfferCoroutine = StartRoutine(ChangeOfferPackRoutine());
    }

    private IEnumerator<Wait> ChangeOfferPackRoutine()
    {
        while (true)
        {
            yield return Wait.Seconds(_waitingChangeTime);
            // Passing true would make the routine stop itself and start the pause.
            ClickRightAction(isFromClick: false);
        }
    }
}
