namespace Velmora.Game;

/// <summary>The store.</summary>
public sealed class StorePopup : Window
{
    public List<ScrollView> scrolls { get; set; } = [];

    /// <summary>Lies over the store while the player chooses how much to buy.</summary>
    public CanvasGroup? buyMultipleItems { get; set; }

    /// <summary>No panel lies over the store.</summary>
    public bool isCanSwap => buyMultipleItems is not { Alpha: > 0 };

    public List<StorePack> storePacks =>
    [
        .. GameManager.gameSettings?.store_offers.GroupBy(offer => offer.category_id)
            .Select(pack => new StorePack { ID = (int)pack.Key, OffersList = [.. pack] }) ?? [],
    ];

    /// <summary>What is sold to a player without spins.</summary>
    public StoreOffer? FirstSpinsOffer => storePacks.Find(pack => pack.ID == (int)OfferCategory.StorePack_spins)?.OffersList.MaxBy(offer => offer.priority);

    /// <summary>Pictures of the packs on sale.</summary>
    public IReadOnlyList<Sprite> GetOfferIcons() => [];

    protected override bool IsReported => false;

    /// <summary>The player goes to the store from one of the main screens.</summary>
    public static void ReportOpening()
    {
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, "store", "mainscene");
        GameManager.account?.analyticsBankOpen(1, "mainscene", "store");
    }

    public void ClickOnTabButton(StorePageTypes page)
    {
    }

    public void SetScrollsEnabled(bool enabled) => scrolls.ForEach(scroll => scroll.Enabled = enabled);
}
