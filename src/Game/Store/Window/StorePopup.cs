namespace Velmora.Game;

/// <summary>
/// The store: four pages of shelves. Their packs are made from the offers of the settings, the coins' first and the spins' second.
/// </summary>
public sealed partial class StorePopup : Window
{
    private const float PanelDelay = 0.16f;
    private const float PanelSeconds = 0.2f;

    /// <summary>Seconds until a store that is not there is asked again.</summary>
    private const float AskingPause = 5;

    [FromTemplate] private Text storeLevelText = null!;
    [FromTemplate] private SceneObject _storeLevelPanelImage = null!;

    /// <summary>In the order of <see cref="OfferCategory"/>.</summary>
    [FromTemplate] private List<StoreTab> _storeTabs = [];

    [FromTemplate] private SpecialOffersController _specialOffersController = null!;

    /// <summary>Hangs before the shelves while the device's store does not answer.</summary>
    [FromTemplate] private SceneObject _closedSign = null!;

    private StorePageTypes? _currentPageType;
    private Routine? _waitForStore;

    [FromTemplate] public BuyMultipleItems buyMultipleItems { get; set; } = null!;

    [FromTemplate] public OutOfCoinsStore outOfCoinsStore { get; set; } = null!;

    [FromTemplate] public BuyChestInfo buyChestInfo { get; set; } = null!;

    public List<StorePack> storePacks { get; } = [];

    [FromTemplate] public List<ScrollView> scrolls { get; set; } = [];

    /// <summary>No panel lies over the store.</summary>
    public bool isCanSwap => !buyMultipleItems.IsShown && !outOfCoinsStore.IsShown && !buyChestInfo.IsShown;

    /// <summary>What is sold to a player without spins.</summary>
    public StoreOffer? FirstSpinsOffer => storePacks.ElementAtOrDefault(1)?.OffersList.FirstOrDefault();

    protected override bool IsReported => false;

    private static IAPController Sales => Core.Instance.IAPController;

    /// <summary>The player goes to the store from one of the main screens.</summary>
    public static void ReportOpening()
    {
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, "store", "mainscene");
        GameManager.account?.analyticsBankOpen(isChosen: true, "mainscene", "store");
    }

    public override void Init()
    {
        HidePanels();
        Net.Event.deregisterOut(Events.SERVER_ACCOUNT_UPDATEBANK, UpdateData);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEBANK, this, UpdateData);
        ListenToCoupons();
        if (group is null or { Alpha: 0 })
        {
            base.Init();
        }

        if (Core.Instance.resourceManager.PacksData is { } looks)
        {
            _specialOffersController.Init(gameManager!, looks);
        }

        UpdateData();
        ShowLevel();
    }

    public override void OpenWindow()
    {
        ShowLevel();
        base.OpenWindow();
        Tween.MoveLocal(_storeLevelPanelImage, _storeLevelPanelImage.LocalPosition with { Y = 0 }, PanelSeconds).Delay(PanelDelay);
        _currentPageType = null;
        ClickOnTabButton(StorePageTypes.SPINS_PAGE);
    }

    /// <summary>Nothing that was being looked at waits here: it would hold the pages.</summary>
    public override void CloseWindow()
    {
        HidePanels();
        base.CloseWindow();
    }

    /// <summary>Fills the shelves anew: another level has other amounts, prices and offers.</summary>
    public void UpdateData()
    {
        storePacks.ForEach(pack => pack.Object.Destroy());
        storePacks.Clear();
        var isThere = IsStoreThere();
        _closedSign.SetActive(!isThere);
        if (isThere)
        {
            GetOffersCategory();
            _storeTabs.Find(tab => tab.Type == _currentPageType)?.ActivateAllGlowEffects(true);
        }
        else
        {
            _waitForStore ??= StartRoutine(FillWhenStoreAnswers());
        }
    }

    public void ClickOnTabButton(StorePageTypes page)
    {
        if (page == _currentPageType)
        {
            return;
        }

        _currentPageType = page;
        _storeTabs.ForEach(tab => tab.EnableTab(tab.Type == page));
    }

    /// <param name="index">The <see cref="OfferCategory"/>.</param>
    public StoreTab GetStoreTab(int index) => _storeTabs[index];

    /// <summary>Pictures of the packs on sale.</summary>
    public IReadOnlyList<Sprite> GetOfferIcons() => Core.Instance.resourceManager.PacksData?.rewardSprites ?? [];

    public void SetScrollsEnabled(bool enabled) => scrolls.ForEach(scroll => scroll.Enabled = enabled);

    /// <summary>The smallest pack of coins that makes up for what is missing, or else the largest.</summary>
    public StoreOffer? FindCoins(ulong missing)
    {
        var offers = storePacks.FirstOrDefault()?.OffersList;
        return offers?.Find(offer => GameManager.gameSettings!.GetPackAmount(offer) >= (long)missing) ?? offers?.LastOrDefault();
    }

    /// <summary>True when the player cannot pay, who is then shown the pack of coins that makes up for it.</summary>
    public bool OfferMissingCoins(ulong price)
    {
        var coins = GameManager.account!.coins;
        if (coins >= price)
        {
            return false;
        }

        if (FindCoins(price - coins) is { } offer)
        {
            outOfCoinsStore.Show(this, offer, storePacks[0]);
        }

        return true;
    }

    public void BuyForCoins(StoreOffer offer, int amount)
    {
        var account = GameManager.account!;
        for (var i = 0; i < amount; i++)
        {
            account.analyticsBankPurchase(offer.key, (int)offer.price);
        }

        account.buyStoreOffer(offer.key, "", amount, 0, 1);
    }

    private void HidePanels()
    {
        buyMultipleItems.Hide();
        outOfCoinsStore.Hide();
        buyChestInfo.Hide();
    }

    private static bool IsStoreThere()
    {
        var isThere = Sales.TryInitializePaymentSystem();
        if (!isThere)
        {
            Log.Error("TryInitializePaymentSystem() is false");
        }

        return isThere;
    }

    private IEnumerator<Wait> FillWhenStoreAnswers()
    {
        while (!Sales.IsInitialized())
        {
            var next = Clock.Now + AskingPause;
            yield return Wait.Until(() => Sales.IsInitialized() || Clock.Now >= next);
            Sales.TryInitializePaymentSystem();
        }

        _waitForStore = null;
        UpdateData();
    }

    private void ShowLevel() =>
        storeLevelText.Value = Stage.Texts.Format("StorePopup.StoreLevel", "UI", GameManager.account?.level + 1);

    private void GetOffersCategory()
    {
        // Sets the time by which the countdowns of regular offers run.
        GameManager.gameSettings!.GetCurrentOffer();
        foreach (var product in Sales.GetAvaliableProducts())
        {
            if (product.store_type is not (EIAPProductDataType.fuel_bar or EIAPProductDataType.daily_bonus)
                && GameManager.account!.GetIAPProductDataByKey(product.store_key) is { location: StoreOfferLocation.Store, asset_name.Length: > 0 } offer)
            {
                var pack = storePacks.Find(pack => pack.ID == (int)offer.category_id) ?? InstantiateStorePack(offer.category_id);
                pack?.OffersList.Add(offer);
            }
        }

        storePacks.ForEach(pack => pack.InstantiateStoreItems(this));
    }

    /// <summary>Null when the store has no shelf for the category.</summary>
    private StorePack? InstantiateStorePack(OfferCategory category)
    {
        if (StorePacksData.GetPackByID(category.ToString()) is not { } template)
        {
            return null;
        }

        var pack = template.Instantiate<StorePack>(GetStoreTab((int)category).TabTransform);
        pack.Init((int)category);
        storePacks.Add(pack);
        return pack;
    }
}
