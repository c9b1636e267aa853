namespace Velmora.Game;

/// <summary>Popups of special offers: prepared first, opened when there is a moment.</summary>
public sealed partial class GameUIManager
{
    /// <summary>Seconds at least between two offers that nobody asked for.</summary>
    public const double PauseBetweenOffers = 240;

    /// <summary>Prepared, the oldest first.</summary>
    private readonly List<Popup> _specialOfferPopups = [];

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

    /// <summary>Opens the oldest prepared popup.</summary>
    public void OpenSpecialOfferPopup<T>(GameUIEnum key, bool autoOpen)
        where T : Popup
    {
        if (_specialOfferPopups.Find(prepared => prepared is T) is not { } popup)
        {
            return;
        }

        _specialOfferPopups.Remove(popup);
        popup.wasOpenedAutomatically = autoOpen;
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
            yield return Wait.Until(() => Clock.RealNow >= _nextOffer);
            yield return Leisure(GameUIEnum.SpecialOfferPopup, isSlot: true);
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
}
