using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// Sells the catalogue through the device's store. A purchase stays open there until the server has answered for it: whatever ends
/// in between, it is delivered again, and the server gives its goods once.
/// </summary>
public abstract class PaymentSystem : IPaymentSystem, IStoreListener
{
    /// <summary>Purchases taken in during this run.</summary>
    private readonly List<string> receivedReceipts = [];

    /// <summary>Purchases the server was told of and has not answered for, oldest first.</summary>
    private readonly Queue<StoreProduct> _unanswered = [];

    private Store? _storeController;
    private IAPController _iapController = null!;

    public abstract string GetPlatformName();

    public abstract int GetPaymentMethodId();

    public void InitializePaymentSystem(IAPController iapController)
    {
        _iapController = iapController;

        // The store knows a product by its own name: of two that share one, only the first is sold.
        var sold = iapController.GetProducts()
            .Where(product => product.store_type == EIAPProductDataType.in_real_currency && product.gp_key.Length > 0)
            .DistinctBy(product => product.gp_key);
        var store = AppTaskBase.core.Stage.Device.Store;
        store.Clock = () => DateTimeOffset.FromUnixTimeSeconds(GameManager.account is { } account ? (long)account.getServerTime() : DateTimeUtils.GetCurrentTime());
        store.Initialize(
            sold.Select(product => new StoreOrder(product.store_key, product.gp_key, product.title, (decimal)product.price_usd)), this);
    }

    public bool IsInitialized() => _storeController is not null;

    public virtual void BuyProduct(IAPProduct product)
    {
        if (_storeController is null)
        {
            Refuse($"BuyProductID {product.store_key} FAIL. Not initialized.");
        }
        else if (_storeController.Product(product.store_key) is { IsAvailable: true } sold)
        {
            try
            {
                var coupon = IAPController.CouponInForce?.couponEvent?.id;
                _storeController.Buy(sold, product.Contents(AppTaskBase.core.Stage.Texts), coupon?.ToString(CultureInfo.InvariantCulture) ?? "");
            }
            catch (Exception error)
            {
                Refuse($"BuyProductID: {product.store_key} FAIL. Exception during purchase.{error}");
            }
        }
        else
        {
            Refuse($"BuyProductID: {product.store_key} FAIL. Not purchasing product, either is not found or is not available for purchase");
        }

        // Nothing else would end the wait.
        void Refuse(string reason)
        {
            Log.Warning(reason);
            _iapController.OnProductError(product, product.store_key, "");
        }
    }

    public bool IsRestorePurchasesRequired() => false;

    public void RestorePurchases()
    {
        if (_storeController is null)
        {
            Log.Warning("RestorePurchases FAIL. Not initialized.");
            return;
        }

        // What the server never answered for is told again.
        foreach (var product in _unanswered)
        {
            receivedReceipts.Remove(product.Receipt);
        }

        _unanswered.Clear();
        _storeController.Restore(static _ => { });
    }

    public IAPProduct CreateProductByStoreData(IAPProductBase data) => new()
    {
        store_key = data.key,
        store_type = data.type,
        gp_key = data.product_key?.android ?? "",
        ios_key = data.product_key?.apple_ios ?? "",
        price_usd = data.price / 100f,
        title = data is SpecialOffer ? data.asset_name.Replace("Offer_", "Offers/", StringComparison.Ordinal) : $"UI/StorePackages.{data.asset_name}",
    };

    public virtual void OnStoreReady(Store store)
    {
        _storeController = store;
        foreach (var product in store.Products.Where(product => product.IsAvailable))
        {
            if (_iapController.GetItemByStoreKey(product.Id) is { } entry)
            {
                entry.product = product;
            }
        }

        _iapController.OnPaymentSystemInitialized(true);
    }

    public void OnStoreRefused(StoreRefusal reason)
    {
        Log.Error($"OnInitializeFailed InitializationFailureReason:{reason}");
        _iapController.OnPaymentSystemInitialized(false);
    }

    public PurchaseResult OnPurchased(StoreProduct product)
    {
        // Before the game is open nobody could show the goods; it asks for open purchases then.
        if (_iapController.isGameOpen && !receivedReceipts.Contains(product.Receipt))
        {
            receivedReceipts.Add(product.Receipt);
            ConfirmPurchase(product, product.IsTrial);
        }

        return PurchaseResult.Pending;
    }

    public void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason)
    {
        var entry = _iapController.GetItemByStoreKey(product.Id);
        if (reason == PurchaseFailure.UserCancelled)
        {
            _iapController.OnProductCancel(entry, product.Id, "");
        }
        else
        {
            _iapController.OnProductError(entry, product.Id, "");
        }

        Log.Info($"OnPurchaseFailed: FAIL. Product: '{product.StoreId}', PurchaseFailureReason: {reason}");
    }

    /// <summary>Tells the server of a purchase; its answer closes it at the store.</summary>
    public void ConfirmPurchase(StoreProduct product, bool test)
    {
        var entry = _iapController.GetItemByStoreKey(product.Id);
        if (entry is null)
        {
            Log.Error($"There is no product in productStorage: {product.StoreId}");
        }

        if (_iapController.OnProductAuthorized(entry, product.Id, product.TransactionId, test))
        {
            _unanswered.Enqueue(product);
            GameManager.account!.ping();
            return;
        }

        // It stays open at the store, and counts as new when it comes again.
        receivedReceipts.Remove(product.Receipt);
        _iapController.OnProductError(entry, product.Id, product.TransactionId);
    }

    /// <summary>The server has answered what was asked after a purchase, so it has dealt with the purchase too.</summary>
    internal void Close()
    {
        if (_unanswered.TryDequeue(out var product))
        {
            if (_iapController.GetItemByStoreKey(product.Id) is { } entry)
            {
                // Told at once: a purchase that is closed does not come again.
                IAPController.OnProductGiven(entry, product.TransactionId, product.IsTrial);
                AnalyticsMessages.process();
            }

            _storeController?.Confirm(product);
        }
    }
}
