/*
 * Rebuilds the whole display in UpdateOffer: it fetches the current chain offers, hands one shared
 * list to the carousels and starts a countdown for each offer. Server events, live event changes
 * and the end of a countdown lead back to it. Init has to come first, as the carousels need the
 * manager and packs data it stores.
 */
namespace Velmora.Game;

/// <summary>The store's place for special offers: it shows those of the moment, and others as soon as one ends or is bought.</summary>
public sealed class SpecialOffersController : Behaviour
{
    private readonly List<Routine> offerTimers = [];

    [FromTemplate] private List<OfferPackBase> _offerBaseGOs = [];

    private GameManager? _gameManager;
    private StorePacksData? _PacksData;

    /// <summary>The carousels may replace what is in it.</summary>
    private List<SpecialOffer> _specialOffersList = [];

    /// <summary>There is something to show.</summary>
    public bool HasOffers => _specialOffersList.Count > 0;

    public void Init(GameManager gameManager, StorePacksData PacksData)
    {
        // Null only before the first Init, so a repeated call refreshes the offers without
        // subscribing again.
        if (_gameManager is null)
        {
            Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEBANK, this, UpdateOffer);
            Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEOFFRE, this, UpdateOffer);
            Net.Event.registerOut(Events.SERVER_ACCOUNT_BUYCOUNTER, this, UpdateOffer);
            Messages.Subscribe(MsgName.LIVE_EVENTS_CHANGED, this, UpdateOffer);
        }

        (_gameManager, _PacksData) = (gameManager, PacksData);
        UpdateOffer();
    }

    public void UpdateOffer()
    {
        StopAllTimers();
        _specialOffersList = GameManager.gameSettings?.GetCurrentChainOffers() ?? [];
        foreach (var carousel in _offerBaseGOs)
        {
            carousel.Object.SetActive(HasOffers);
            if (HasOffers)
            {
                carousel.Init(_gameManager!, _specialOffersList, _PacksData!);
            }
        }

        // Comes after the carousels because they may change the shared list; the countdowns then
        // follow the offers left in it.
        StartTimers();
    }

    private void StartTimers() =>
        offerTimers.AddRange(_specialOffersList.Select(offer => StartRoutine(OfferCountdown.Run(offer, static _ => { }, UpdateOffer))));

    private void StopAllTimers()
    {
        offerTimers.ForEach(timer => timer.Stop());
        offerTimers.Clear();
    }
}
