using System.Globalization;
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

/// <summary>A product to sell: the name it is known by here, and its name, title (key of a text) and price at the store.</summary>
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

    /// <summary>It is not paid with real money.</summary>
    public bool IsTrial => true;

    /// <summary>Of the purchase being dealt with; empty when there is none.</summary>
    public string TransactionId { get; internal set; } = "";

    /// <summary>What the buyer noted of the purchase being dealt with.</summary>
    public string Note { get; internal set; } = "";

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
/// one that was not confirmed is delivered again when the store is next initialised, and a card that has
/// reached its limit for the week is declined.
/// </summary>
public sealed class Store
{
    private const string BooksKey = "Store.Books";

    private static readonly TimeSpan Week = TimeSpan.FromDays(7);

    private static readonly JsonSerializerOptions Form = new() { RespectNullableAnnotations = true };

    private readonly Stage _stage;
    private readonly Device _device;
    private readonly List<StoreProduct> _products = [];
    private Books? _books;
    private IStoreListener? _listener;

    internal Store(Stage stage, Device device)
    {
        (_stage, _device) = (stage, device);
        Clock = () => device.Notifications.Time.GetUtcNow();
    }

    /// <summary>The card's weeks go by it. The machine's can be set ahead and back; whoever sells may know a better one.</summary>
    public Func<DateTimeOffset> Clock { get; set; }

    /// <summary>Makes the store refuse to start.</summary>
    public StoreRefusal? Refusal { get; set; }

    /// <summary>What the trial card pays for in a week, which begins with its first purchase.</summary>
    public decimal WeeklyLimit { get; set; } = 30;

    public IReadOnlyList<StoreProduct> Products => _products;

    private List<Purchase> Pending => Kept.Pending;

    private Books Kept => _books ??= ReadBooks();

    private DateTimeOffset Now => Clock();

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
    /// <param name="contents">What the player gets, under the product's name; empty when the name says it all.</param>
    /// <param name="note">Comes back with the purchase, however late that is delivered.</param>
    public void Buy(StoreProduct product, string contents = "", string note = "")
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

        var left = Math.Max(0, WeeklyLimit - SpentThisWeek());
        if (product.Price > left)
        {
            // Said at once: nobody is offered what the card can't pay.
            var days = Math.Max(1, (int)Math.Ceiling((Kept.WeekEnd - Now).TotalDays));
            var notice = new DeviceQuestion(
                DeviceQuestionKind.Declined, days.ToString(CultureInfo.CurrentCulture), Money(WeeklyLimit, product), Money(left, product));
            _device.Screens.Ask(notice, _ => Fail(product, PurchaseFailure.PaymentDeclined));
            return;
        }

        var subject = contents.Length > 0 ? $"{TitleOf(product)}\n{contents}" : TitleOf(product);
        var question = new DeviceQuestion(DeviceQuestionKind.Purchase, subject, Money(product.Price, product), Money(left, product));
        _device.Screens.Ask(question, answer => End(product, answer, note));
    }

    /// <summary>Closes the open purchase of a product: its goods are with the player.</summary>
    public void Confirm(StoreProduct product)
    {
        if (Pending.RemoveAll(p => p.ProductId == product.Id) > 0)
        {
            SaveBooks();
        }
    }

    /// <summary>Delivers open purchases again.</summary>
    public void Restore(Action<bool> done) => _stage.Post(() =>
    {
        Redeliver();
        done(true);
    });

    private void End(StoreProduct product, DeviceAnswer answer, string note)
    {
        if (answer != DeviceAnswer.Accept)
        {
            Fail(product, answer == DeviceAnswer.Cancel ? PurchaseFailure.UserCancelled : PurchaseFailure.PaymentDeclined);
            return;
        }

        // On disk before anyone hears of it: a purchase is never lost.
        var purchase = new Purchase(product.Id, $"TRIAL.{Guid.NewGuid():N}", note);
        var spent = SpentThisWeek();
        Kept.WeekEnd = spent > 0 ? Kept.WeekEnd : Now + Week;
        Kept.Spent = spent + product.Price;
        Pending.Add(purchase);
        SaveBooks();
        Deliver(product, purchase);
    }

    private decimal SpentThisWeek()
    {
        if (Kept.WeekEnd > Now + Week)
        {
            // The clock was ahead: nobody waits longer than a week.
            Kept.WeekEnd = Now + Week;
            SaveBooks();
        }

        return Now < Kept.WeekEnd ? Kept.Spent : 0;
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
        (product.TransactionId, product.Note) = (purchase.Transaction, purchase.Note);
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

    private string TitleOf(StoreProduct product)
    {
        var (sheet, key) = Texts.Split(product.Title);
        return _stage.Texts.Get(key, sheet);
    }

    private Books ReadBooks()
    {
        try
        {
            var read = JsonSerializer.Deserialize<Books>(_device.Preferences.GetString(BooksKey, "{}"), Form) ?? new Books();
            read.Pending.RemoveAll(purchase => purchase is null);
            return read;
        }
        catch (JsonException error)
        {
            Log.Exception(error, "The open purchases cannot be read");
            return new Books();
        }
    }

    private void SaveBooks() => _device.Preferences.Set(BooksKey, JsonSerializer.Serialize(Kept));

    private static string Money(decimal amount, StoreProduct product) =>
        string.Create(CultureInfo.CurrentCulture, $"{amount:f2}\u00A0{product.Currency}");

    private sealed record Purchase(string ProductId, string Transaction, string Note = "");

    private sealed record Books
    {
        /// <summary>Paid for and not confirmed.</summary>
        public List<Purchase> Pending { get; init; } = [];

        /// <summary>When the card pays anew.</summary>
        public DateTimeOffset WeekEnd { get; set; }

        /// <summary>What the week's purchases cost.</summary>
        public decimal Spent { get; set; }
    }
}
