namespace Velmora.Game;

/// <summary>
/// The catalogue of all that is sold, and the one road of every purchase with money: <see cref="BuyProductID"/>. What became of it
/// is told by <see cref="MsgName.OFFER_BUYED_ACTION"/>; the goods come from the server as a reward.
/// </summary>
public sealed class IAPController : AppTaskBase
{
    private OrderedDictionary<string, IAPProduct> _productList = null!;

    /// <summary>What is being bought, and the coupon that raised it when the player tapped.</summary>
    private (string? Key, Coupon? Coupon) _promised;

    public IPaymentSystem PaymentSystem { get; private set; } = null!;

    /// <summary>Purchases begun from special offers, until they are reported.</summary>
    public List<PurchaseData> purchases { get; private set; } = null!;

    /// <summary>The player is in the game and sees what is granted.</summary>
    internal bool isGameOpen { get; private set; }

    /// <summary>The coupon that raises what the player buys now; null when none does.</summary>
    public static Coupon? CouponInForce => GameManager.couponController is { IsUsable: true } controller ? controller.coupon : null;

    /// <summary>Builds the catalogue from the settings and offers it to the store, which answers later.</summary>
    public void InitializePaymentSystem()
    {
        if (GameManager.gameSettings is not { } settings)
        {
            Log.Info("There are no settings yet, so there is nothing to sell.");
            return;
        }

        foreach (var offer in settings.store_offers.Concat<IAPProductBase>(settings.special_offers))
        {
            AddProductItem(PaymentSystem.CreateProductByStoreData(offer));
        }

        PaymentSystem.InitializePaymentSystem(this);
    }

    public void UpdateData() => InitializePaymentSystem();

    /// <summary>Whether the store is there; when not, it is asked again.</summary>
    public bool TryInitializePaymentSystem()
    {
        if (!IsInitialized())
        {
            InitializePaymentSystem();
        }

        return IsInitialized();
    }

    public bool IsInitialized() => PaymentSystem.IsInitialized();

    /// <summary>A key keeps its place when its product is replaced.</summary>
    public void AddProductItem(IAPProduct product) => _productList[product.store_key] = product;

    public List<IAPProduct> GetProducts() => [.. _productList.Values];

    public List<IAPProduct> GetAvaliableProducts() => GetProducts();

    public IAPProduct? GetItemByStoreKey(string key) => _productList.GetValueOrDefault(key);

    /// <summary>Buys with money. The waiting screen stays until the store has answered.</summary>
    public void BuyProductID(IAPProduct product)
    {
        Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ConnectPopup, new ConnectPopupData { isNeedCheckTime = false });
        mmx.print($"buy : {product.store_key}");
        _promised = (product.store_key, CouponInForce);
        PaymentSystem.BuyProduct(product);
    }

    /// <summary>Buys the offer of this key for the player; its name goes into the report on the goods.</summary>
    public void Buy(string key)
    {
        if (GetItemByStoreKey(key) is { } product)
        {
            GameManager.account!.lastPurchase = product;
            BuyProductID(product);
        }
    }

    public void RestorePurchases() => PaymentSystem.RestorePurchases();

    /// <summary>The game is open: what was paid for and not yet given comes now.</summary>
    public void OpenForSession()
    {
        isGameOpen = true;
        if (IsInitialized())
        {
            RestorePurchases();
        }
    }

    public void OnPaymentSystemInitialized(bool success) => state = success ? State.ended : State.fail;

    /// <summary>A purchase is paid: the server is told. False when it could not be.</summary>
    public bool OnProductAuthorized(IAPProduct? product, string purchaseName, string paymentId, bool test)
    {
        if (product is null || GameManager.account is not { } account || !core.IsLogedInToGameServer() || core.IsReconnectToBaseServer())
        {
            Log.Info($"The purchase of {purchaseName} waits: there is nobody to give its goods.");
            return false;
        }

        // Its time may have run out over the question for the payment.
        var coupon = _promised.Key == product.store_key ? _promised.Coupon : CouponInForce;
        _promised = default;
        if (!account.buyStoreOffer(purchaseName, paymentId, 1, coupon?.couponEvent?.id ?? 0, coupon?.rate ?? 1))
        {
            return false;
        }

        if (!test || GameManager.gameSettings!.save_test_purchases)
        {
            AnalyticsMessages.Send(
                AnalyticsEvents.EventsPurchase,
                new EventsPurchaseParam(product.GetPrice(), product.GetCurrency(), product.store_key, paymentId, product.price_usd));
            account.analyticsOfferPurchase(product, Account.PurchaseResult.OK);
            account.analyticsBankPurchase(product.store_key, 0);
            account.analyticsBuyIAP(product, Account.PurchaseResult.OK);
        }

        mmx.print($"paid : {purchaseName}");
        Messages.Send(MsgName.OFFER_BUYED_ACTION, true);
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        return true;
    }

    public void OnProductError(IAPProduct? product, string purchaseName, string paymentId) => End(purchaseName, MsgName.BUY_PRODUCT_ERROR);

    public void OnProductCancel(IAPProduct? product, string purchaseName, string paymentId) => End(purchaseName, MsgName.BUY_PRODUCT_CANCEL);

    /// <summary>Runs inside the base's constructor.</summary>
    protected override void Init()
    {
        _productList = [];
        purchases = [];
        PaymentSystem = new GooglePaymentSystem();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_PING, this, () => (PaymentSystem as PaymentSystem)?.Close());
        Net.Event.registerOut(Events.ENTITYNET_onReloginBaseappSuccessfully, this, ResumeAfterCut);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.init)
        {
            isGameOpen = false;
        }
        else if (value == State.inProgress)
        {
            InitializePaymentSystem();
        }
    }

    private static void End(string purchaseName, GameMessage outcome)
    {
        mmx.print($"{(outcome == MsgName.BUY_PRODUCT_CANCEL ? "cancelled" : "failed")} : {purchaseName}");
        Messages.Send(outcome);
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        Messages.Send(MsgName.OFFER_BUYED_ACTION, false);
    }

    private void ResumeAfterCut()
    {
        if (isGameOpen)
        {
            RestorePurchases();
        }
    }
}
