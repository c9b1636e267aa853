/*
 * Tests how the store buys, delivers, refuses and remembers, as seen by a listener that writes
 * down what it is told. A test starts a store with the same two orders, buys, and runs frames with
 * Step, since results are looked at after a step and not straight after the call. The one Buyer is
 * shared by all starts within a test, so its lists run on when a second stage or a second
 * Initialize takes over. It leaves purchases unconfirmed, so what was bought stays pending until a
 * test calls Confirm.
 */
namespace Velmora.Engine.Tests.Device;

public sealed class StoreTests : IDisposable
{
    /// <summary>
    /// The prices matter to the weekly limit: 4.99 fits under 6, but 4.99 and 1.99 make 6.98 and do
    /// not.
    /// </summary>
    private static readonly StoreOrder[] Orders = [new("coins_1", "com.coins.1", "A heap of coins", 4.99m), new("spins_1", "com.spins.1", "Spins", 1.99m)];

    private readonly Stage _stage = new();
    private readonly Buyer _buyer = new();

    private Store Store => _stage.Device.Store;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_unconfirmed_purchase_comes_again_until_it_is_confirmed()
    {
        Start(_stage);
        Store.Buy(Store.Product("coins_1")!);
        _stage.Step();
        var receipt = Assert.Single(_buyer.Receipts);
        // The first purchase is still unconfirmed, so a second one of the same product must fail
        // and must not bring a second receipt.
        Store.Buy(Store.Product("coins_1")!);
        _stage.Step();
        Assert.Equal([PurchaseFailure.ExistingPurchasePending], _buyer.Failures);

        using var later = new Stage();
        // The second stage finds the open purchase through the shared folder, which therefore has
        // to be set before the store is initialized.
        later.Device.DataFolder = _stage.Device.DataFolder;
        Start(later);
        Assert.Equal([receipt, receipt], _buyer.Receipts);
        later.Device.Store.Confirm(later.Device.Store.Product("coins_1")!);
        // Initializes the confirmed store once more. The count stays at two, so nothing was
        // delivered a third time.
        Start(later);
        Assert.Equal(2, _buyer.Receipts.Count);
    }

    [Theory]
    [InlineData(DeviceAnswer.Cancel, PurchaseFailure.UserCancelled)]
    [InlineData(DeviceAnswer.Fail, PurchaseFailure.PaymentDeclined)]
    public void A_purchase_that_does_not_happen_is_reported(DeviceAnswer answer, PurchaseFailure failure)
    {
        Start(_stage);
        ((ScriptedScreens)_stage.Device.Screens).Answers.Enqueue(answer);
        // The answer is queued before the purchase, so that it is there when the store asks.
        Store.Buy(Store.Product("spins_1")!);
        _stage.Step();
        _stage.Step();
        Assert.Equal([failure], _buyer.Failures);
        Assert.Empty(_buyer.Receipts);
    }

    /// <summary>The card pays so much a week. A clock that was ahead makes nobody wait for the wrong time, nor does it bring money.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-400)]
    public void A_card_beyond_its_limit_is_declined_until_its_week_is_over(int clockError)
    {
        var clock = new FixedClock();
        // The clock has to be in place before Start and the first purchase, so that the week is
        // counted by it.
        _stage.Device.Notifications.Time = clock;
        Store.WeeklyLimit = 6;
        Start(_stage);
        // The first purchase takes 4.99 of the 6, and the second would need 1.99 more and is
        // declined.
        Buy("coins_1");
        Buy("spins_1");
        Assert.Single(_buyer.Receipts);
        Assert.Equal([PurchaseFailure.PaymentDeclined], _buyer.Failures);
        // Nobody is asked to buy what can't be paid.
        Assert.Equal([DeviceQuestionKind.Purchase, DeviceQuestionKind.Declined], ((ScriptedScreens)_stage.Device.Screens).Asked.Select(question => question.Kind));

        // With -400 the clock falls back far behind the first purchase. The wait must still be
        // seven days from there, so the last purchase succeeds at a time 393 days before the first
        // one.
        clock.Now = clock.Now.AddDays(clockError);
        // Seven tries on days 0 to 6 all fail. With the one declined before they make the eight
        // failures below, and the clock then stands at day 7, when the card pays again.
        for (var day = 0; day < 7; day++)
        {
            Buy("spins_1");
            clock.Now = clock.Now.AddDays(1);
        }

        Assert.Equal(8, _buyer.Failures.Count);
        Buy("spins_1");
        Assert.Equal(2, _buyer.Receipts.Count);
    }

    [Fact]
    public void A_listener_that_fails_keeps_the_purchase_open()
    {
        Start(_stage);
        // Buyer now throws before it notes the receipt. The purchase must count as not delivered,
        // so the next Start brings it again and the single receipt comes from there.
        _buyer.Breaks = true;
        Store.Buy(Store.Product("spins_1")!);
        _stage.Step();
        _buyer.Breaks = false;
        Start(_stage);
        Assert.Single(_buyer.Receipts);
    }

    /// <summary>Files are edited, copied and cut short; what is still good of them counts.</summary>
    [Theory]
    [InlineData("{\"Pending\":", 0)]
    [InlineData("{\"Pending\":null}", 0)]
    [InlineData("{\"Pending\":[null,{\"ProductId\":\"gone\",\"Transaction\":\"T1\"},{\"ProductId\":\"coins_1\",\"Transaction\":\"T2\"}]}", 1)]
    public void Spoilt_books_do_not_close_the_store(string books, int delivered)
    {
        // The books are written before Start, which reads them. In the third case the empty entry
        // and the unknown product are passed over and coins_1 is still delivered, hence 1.
        _stage.Device.Preferences.Set("Store.Books", books);
        Start(_stage);
        Assert.Equal(delivered, _buyer.Receipts.Count);
        // No case has spins_1 pending, so this purchase is not held up and adds exactly one
        // receipt.
        Store.Buy(Store.Product("spins_1")!);
        _stage.Step();
        Assert.Equal(delivered + 1, _buyer.Receipts.Count);
    }

    [Fact]
    public void A_store_that_refuses_says_why()
    {
        // An empty list of products is refused for that reason alone. The step lets the refusal
        // arrive before the second one is provoked, which keeps the two in order.
        Store.Initialize([], _buyer);
        _stage.Step();
        Store.Refusal = StoreRefusal.PurchasingUnavailable;
        Start(_stage);
        Assert.Equal([StoreRefusal.NoProductsAvailable, StoreRefusal.PurchasingUnavailable], _buyer.Refusals);
    }

    /// <summary>
    /// Runs four frames after buying, so that the outcome is there when the caller looks or moves
    /// the clock.
    /// </summary>
    private void Buy(string id)
    {
        Store.Buy(Store.Product(id)!);
        for (var i = 0; i < 4; i++)
        {
            _stage.Step();
        }
    }

    /// <summary>
    /// Takes the stage as an argument because one test starts a second one. Orders and listener
    /// stay the same, and the step lets pending purchases and refusals reach the listener.
    /// </summary>
    private void Start(Stage stage)
    {
        stage.Device.Store.Initialize(Orders, _buyer);
        stage.Step();
    }

    /// <summary>
    /// Stands still until a test sets Now, so a week passes without waiting.
    /// </summary>
    private sealed class FixedClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2026, 5, 5, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }

    private sealed class Buyer : IStoreListener
    {
        public List<string> Receipts { get; } = [];

        public List<PurchaseFailure> Failures { get; } = [];

        public List<StoreRefusal> Refusals { get; } = [];

        public bool Breaks { get; set; }

        public void OnStoreReady(Store store)
        {
        }

        public void OnStoreRefused(StoreRefusal reason) => Refusals.Add(reason);

        public PurchaseResult OnPurchased(StoreProduct product)
        {
            if (Breaks)
            {
                throw new InvalidOperationException("the game is not ready");
            }

            Receipts.Add(product.Receipt);
            // Pending leaves the purchase open until Confirm, which is what lets the tests see it
            // delivered again.
            return PurchaseResult.Pending;
        }

        public void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason) => Failures.Add(reason);
    }
}
