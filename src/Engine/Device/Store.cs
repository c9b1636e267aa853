using System.Text.Json;

namespace Velmora.Engine;

public enum StoreRefusal
{
    PurchasingUnavailable = 0,
    NoProductsAvailable = 1,
    AppNotKnown = 2,
}

public enum PurchaseFailure
{
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    SignatureInvalid = 3,
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    Unknown = 7,
}

public enum PurchaseResult
{
    /// <summary>The goods are with the player; the purchase is closed.</summary>
    Complete = 0,

    /// <summary>The purchase stays open until <see cref="Store.Confirm"/>, and comes again with every start.</summary>
    Pending = 1,
}

/// <summary>A product to sell: the name it is known by here, and its name, title and price at the store.</summary>
public sealed record StoreOrder(string Id, string StoreId, string Title, decimal Price);

/// <summary>A product as the store sells it.</summary>
public sealed class StoreProduct
{
    internal StoreProduct(StoreOrder order) => Order = order;

    public string Id => Order.Id;

    public string StoreId => Order.StoreId;

    public string Title => Order.Title;

    public decimal Price => Order.Price;

    public string Currency => "USD";

    public bool IsAvailable { get; set; } = true;

    /// <summary>Of the purchase being dealt with; empty when there is none.</summary>
    public string TransactionId { get; internal set; } = "";

    /// <summary>Proof of the purchase being dealt with.</summary>
    public string Receipt { get; internal set; } = "";

    internal StoreOrder Order { get; }
}

public interface IStoreListener
{
    void OnStoreReady(Store store);

    void OnStoreRefused(StoreRefusal reason);

    PurchaseResult OnPurchased(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason);
}

/// <summary>
/// The app store. Purchases are trials that cost nothing, and otherwise go their whole way:
/// one that was not confirmed is delivered again when the store is next initialised.
/// </summary>
public sealed class Store
{
    private const string PendingKey = "Store.Pending";

    private readonly Stage _stage;
    private readonly Device _device;
    private readonly List<StoreProduct> _products = [];
    private List<Purchase>? _pending;
    private IStoreListener? _listener;

    internal Store(Stage stage, Device device) => (_stage, _device) = (stage, device);

    /// <summary>Makes the store refuse to start.</summary>
    public StoreRefusal? Refusal { get; set; }

    public IReadOnlyList<StoreProduct> Products => _products;

    private List<Purchase> Pending => _pending ??= ReadPending();

    public StoreProduct? Product(string id) => _products.Find(p => p.Id == id);

    /// <summary>Offers these products; the listener hears the outcome in a later step, then of every open purchase.</summary>
    public void Initialize(IEnumerable<StoreOrder> orders, IStoreListener listener)
    {
        StoreProduct[] products = [.. orders.Select(o => new StoreProduct(o))];
        _stage.Post(() =>
        {
            _listener = listener;
            if ((Refusal ?? (products.Length == 0 ? StoreRefusal.NoProductsAvailable : null)) is { } reason)
            {
                listener.OnStoreRefused(reason);
                return;
            }

            _products.Clear();
            _products.AddRange(products);
            listener.OnStoreReady(this);
            Redeliver();
        });
    }

    /// <summary>Lets the player buy a product; the listener hears of the purchase or of its failure.</summary>
    public void Buy(StoreProduct product)
    {
        if (!product.IsAvailable || !_products.Contains(product))
        {
            Fail(product, PurchaseFailure.ProductUnavailable);
            return;
        }

        if (Pending.Exists(p => p.ProductId == product.Id))
        {
            Fail(product, PurchaseFailure.ExistingPurchasePending);
            return;
        }

        var price = FormattableString.Invariant($"{product.Price:0.00} {product.Currency}");
        _device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Purchase, product.Title, price), answer => End(product, answer));
    }

    /// <summary>Closes the open purchase of a product: its goods are with the player.</summary>
    public void Confirm(StoreProduct product)
    {
        if (Pending.RemoveAll(p => p.ProductId == product.Id) > 0)
        {
            SavePending();
        }
    }

    /// <summary>Delivers open purchases again.</summary>
    public void Restore(Action<bool> done) => _stage.Post(() =>
    {
        Redeliver();
        done(true);
    });

    private void End(StoreProduct product, DeviceAnswer answer)
    {
        if (answer != DeviceAnswer.Accept)
        {
            Fail(product, answer == DeviceAnswer.Cancel ? PurchaseFailure.UserCancelled : PurchaseFailure.PaymentDeclined);
            return;
        }

        // On disk before anyone hears of it: a purchase is never lost.
        var purchase = new Purchase(product.Id, $"TRIAL.{Guid.NewGuid():N}");
        Pending.Add(purchase);
        SavePending();
        Deliver(product, purchase);
    }

    private void Redeliver()
    {
        foreach (var purchase in Pending.ToArray())
        {
            if (Product(purchase.ProductId) is { } product)
            {
                Deliver(product, purchase);
            }
        }
    }

    private void Deliver(StoreProduct product, Purchase purchase)
    {
        product.TransactionId = purchase.Transaction;
        product.Receipt = JsonSerializer.Serialize(new { store = "trial", product = product.StoreId, transaction = purchase.Transaction });
        try
        {
            if (_listener?.OnPurchased(product) == PurchaseResult.Complete)
            {
                Confirm(product);
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The purchase of {product.Id} stays open and comes again");
        }
    }

    private void Fail(StoreProduct product, PurchaseFailure reason) => _stage.Post(() => _listener?.OnPurchaseFailed(product, reason));

    private List<Purchase> ReadPending()
    {
        try
        {
            return JsonSerializer.Deserialize<List<Purchase>>(_device.Preferences.GetString(PendingKey, "[]")) ?? [];
        }
        catch (JsonException error)
        {
            Log.Exception(error, "The open purchases cannot be read");
            return [];
        }
    }

    private void SavePending() => _device.Preferences.Set(PendingKey, JsonSerializer.Serialize(Pending));

    private sealed record Purchase(string ProductId, string Transaction);
}
