namespace Velmora.Game;

/// <summary>Popups of special offers: prepared first, opened when there is a moment.</summary>
public sealed partial class GameUIManager
{
    /// <summary>Seconds at least between two offers that nobody asked for.</summary>
    public const double PauseBetweenOffers = 240;

    /// <summary>Seconds after any popup, so that no offer spoils a win.</summary>
    private const double PauseBeforeOffer = 15;

    /// <summary>Prepared, the oldest first.</summary>
    private readonly List<Popup> _specialOfferPopups = [];

    /// <summary>Offers of a kind whose place in the queue is taken, with the automatic flag.</summary>
    private readonly List<(GameUIEnum Key, Popup Popup)> _laterOffers = [];

    private double _nextOffer;

    /// <summary>Makes an offer's popup; null when the store has none of that class for it.</summary>
    public T? GetSpecialOfferPopup<T>(SpecialOffer offer)
        where T : Popup
    {
        var template = Core.Instance.resourceManager.PacksData?.SpecialOffersList
            .Where(entry => entry.ID == offer.so_type)
            .Select(entry => entry.GetPopupByName(offer.asset_name + "Popup"))
            .FirstOrDefault(found => found is not null);
        if (template is null)
        {
            return null;
        }

        var popup = Prepare(template);
        if (popup is not T wanted)
        {
            Log.Error($"{template.Name} is a {popup.GetType().Name}, not a {typeof(T).Name}; the offer is not shown.");
            popup.Object.Destroy();
            return null;
        }

        _specialOfferPopups.Add(popup);
        return wanted;
    }

    /// <summary>Opens the oldest prepared popup. A second offer of one kind follows when the first is gone.</summary>
    public void OpenSpecialOfferPopup<T>(GameUIEnum key, bool autoOpen)
        where T : Popup
    {
        if (_specialOfferPopups.Find(prepared => prepared is T) is not { } popup)
        {
            return;
        }

        _specialOfferPopups.Remove(popup);
        popup.wasOpenedAutomatically = autoOpen;
        if (_openedPopups.ContainsKey(key))
        {
            _laterOffers.Add((key, popup));
            return;
        }

        Keep(key, popup);
        OpenIfItMay(popup);
    }

    /// <summary>Opens the popup of an offer. Kinds that only stand in the store have none.</summary>
    /// <param name="autoOpen">Not the player asks for it.</param>
    public void ShowSpecialOffer(SpecialOffer offer, bool autoOpen)
    {
        switch (offer.so_type)
        {
            case SpecialOfferType.Regular:
                ShowSpecialOffer<SpecialOfferPopup>(offer, GameUIEnum.SpecialOfferPopup, autoOpen);
                break;
            case SpecialOfferType.FirstTime:
                ShowSpecialOffer<SpecialOfferOneTimePopup>(offer, GameUIEnum.SpecialOfferOneTimePopup, autoOpen);
                break;
            case SpecialOfferType.MothersDay:
                ShowSpecialOffer<SpecialOfferMothersDayPopup>(offer, GameUIEnum.SpecialOfferMothersDayPopup, autoOpen);
                break;
            case SpecialOfferType.Dynamic:
                ShowSpecialOffer<SpecialOfferDynamicPopup>(offer, GameUIEnum.SpecialOfferDynamicPopup, autoOpen);
                break;
        }
    }

    /// <summary>One after another, with play between them. What is bought or over by then does not open.</summary>
    private IEnumerator<Wait> ShowSpecialOffersInTurn()
    {
        foreach (var key in GameManager.gameSettings!.GetCurrentChainOffers().ConvertAll(offer => offer.key))
        {
            yield return Wait.Until(() => _waitForMoment == 0 && Clock.RealNow >= _nextOffer);
            yield return Wait.For(StartRoutine(WaitForPopupCanShow(isSlot: true, () =>
            {
                if (GameManager.gameSettings.GetCurrentChainOffers().Find(offer => offer.key == key) is { } current)
                {
                    _nextOffer = Clock.RealNow + PauseBetweenOffers;
                    ShowSpecialOffer(current, autoOpen: true);
                }
            })));
        }
    }

    private void ShowSpecialOffer<T>(SpecialOffer offer, GameUIEnum key, bool autoOpen)
        where T : SpecialOfferPopup
    {
        if (GetSpecialOfferPopup<T>(offer) is { } popup)
        {
            popup.SetOfferData(offer);
            OpenSpecialOfferPopup<T>(key, autoOpen);
            Core.Instance.offerAutoOpen = autoOpen;
            GameManager.account!.analyticsOfferShowUp(offer, autoOpen);
        }
    }

    private void QueueNextOffer(GameUIEnum key)
    {
        if (_laterOffers.FindIndex(later => later.Key == key) is >= 0 and var at)
        {
            Keep(key, _laterOffers[at].Popup);
            _laterOffers.RemoveAt(at);
        }
    }
}
