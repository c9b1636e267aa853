namespace Velmora.Game;

/// <summary>Purchases and offers.</summary>
public sealed partial class Account
{
    /// <summary>When the first-time offer was first shown; 0 before that.</summary>
    public ulong so_first_time_last_time { get; private set; }

    public ulong so_first_time_buy_time { get; private set; }

    public ulong so_regular_buy_time { get; private set; }

    public ushort so_last_regular_priority { get; private set; }

    public int last_coupon_id { get; private set; }

    public ulong last_purchase_time { get; private set; }

    /// <summary>The purchase whose goods are still to come.</summary>
    public IAPProduct? lastPurchase { get; set; }

    /// <summary>The offer bought last.</summary>
    public IAPProductBase? lastBuyedItem { get; private set; }

    public void set_so_first_time_last_time(object? old)
    {
        so_first_time_last_time = Property<ulong>("so_first_time_last_time");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEOFFRE);
    }

    public void set_so_first_time_buy_time(object? old)
    {
        so_first_time_buy_time = Property<ulong>("so_first_time_buy_time");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEOFFRE);
    }

    public void set_so_regular_buy_time(object? old) => so_regular_buy_time = Property<ulong>("so_regular_buy_time");

    public void set_so_last_regular_priority(object? old)
    {
        so_last_regular_priority = Property<byte>("so_last_regular_priority");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_BUYCOUNTER);
    }

    public void set_last_coupon_id(object? old)
    {
        last_coupon_id = Property<short>("last_coupon_id");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_COUPON_ID);
    }

    public void set_last_purchase_time(object? old) => last_purchase_time = Property<ulong>("last_purchase_time");

    public void reqSOFirstTime() => baseCall("reqSOFirstTime");

    /// <summary>
    /// Claims the goods of an offer. False when no offer of that key can be bought, and nothing was asked for: a payment must then
    /// not be confirmed at the store.
    /// </summary>
    public bool buyStoreOffer(string key, string paymentID, int amount, int couponID, float rate)
    {
        if (GetIAPProductDataByKey(key) is { } offer)
        {
            baseCall("buyStoreOffer", offer.id, paymentID, amount, couponID, rate);
            lastBuyedItem = offer;
            return true;
        }

        // What was paid is claimed in any case: the mark may be of this very purchase, and only the server knows.
        var special = GameManager.gameSettings?.special_offers.Find(candidate => candidate.key == key
            && (paymentID.Length > 0 || !CheckBitStorageComplete(candidate.complete_slot, candidate.complete_mask)));
        if (special is null)
        {
            Log.Error($"The offer \"{key}\" is unknown or was bought already; the server is asked for nothing.");
            return false;
        }

        lastBuyedItem = special;
        baseCall("buySpecialOffer", special.id, paymentID, amount);
        return true;
    }

    public StoreOffer? GetIAPProductDataByKey(string key) => GameManager.gameSettings?.store_offers.Find(offer => offer.key == key);
}
