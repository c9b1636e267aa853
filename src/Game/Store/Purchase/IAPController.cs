using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// The catalogue of all that is sold, and the one road of every purchase with money: <see cref="BuyProductID"/>. What became of it
/// is told by <see cref="MsgName.OFFER_BUYED_ACTION"/>; the goods come from the server as a reward.
/// </summary>
public sealed class IAPController : AppTaskBase
{
    private OrderedDictionary<string, IAPProduct> _productList = null!;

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

        // The coupon that was promised: its time may have run out since, and the program may have ended.
        var couponEvent = GameManager.gameSettings!.events.Find(entry => entry.id.ToString(CultureInfo.InvariantCulture) == product.product?.Note);
        var coupon = GameManager.gameSettings.coupons.Find(coupon => coupon.event_key == couponEvent?.event_key);
        if (!account.buyStoreOffer(purchaseName, paymentId, 1, couponEvent?.id ?? 0, coupon?.rate ?? 1))
        {
            return false;
        }

        // After a restart nobody else says what the goods were bought as.
        account.lastPurchase = product;
        mmx.print($"paid : {purchaseName}");
        Messages.Send(MsgName.OFFER_BUYED_ACTION, true);
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        return true;
    }

    /// <summary>The server has answered for a purchase: it is told of once, however often it was asked for.</summary>
    public static void OnProductGiven(IAPProduct product, string paymentId, bool test)
    {
        if (Report(product, Account.PurchaseResult.OK, test))
        {
            AnalyticsMessages.Send(
                AnalyticsEvents.EventsPurchase,
                new EventsPurchaseParam(product.GetPrice(), product.GetCurrency(), product.store_key, paymentId, product.price_usd));
            GameManager.account!.analyticsBankPurchase(product.store_key, 0);
        }
    }

    /// <param name="paymentId">Of a purchase that is paid and waits for the server; empty when there will be none.</param>
    public void OnProductError(IAPProduct? product, string purchaseName, string paymentId)
    {
        if (paymentId.Length == 0)
        {
            GiveUp(product, Account.PurchaseResult.Error);
        }

        End(purchaseName, MsgName.BUY_PRODUCT_ERROR);
    }

    public void OnProductCancel(IAPProduct? product, string purchaseName, string paymentId)
    {
        GiveUp(product, Account.PurchaseResult.Refused);
        End(purchaseName, MsgName.BUY_PRODUCT_CANCEL);
    }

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

    private static bool Report(IAPProduct product, Account.PurchaseResult result, bool test)
    {
        if (GameManager.account is not { } account || (test && !GameManager.gameSettings!.save_test_purchases))
        {
            return false;
        }

        account.analyticsOfferPurchase(product, result);
        account.analyticsBuyIAP(product, result);
        return true;
    }

    /// <summary>What comes next was not bought with this purchase.</summary>
    private static void GiveUp(IAPProduct? product, Account.PurchaseResult result)
    {
        if (product is not null)
        {
            Report(product, result, product.product?.IsTrial == true);
            GameManager.account?.lastPurchase = null;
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
