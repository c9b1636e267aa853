using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// What is sold. The client names an offer and an amount; price and goods are looked up here. A payment is good once, for
/// whoever brings it first, and then it always is: the shop delivers it again until it hears that the goods are with the
/// player.
/// </summary>
internal sealed class Store(Player player) : Feature<Store.State>(player, data => data.Store)
{
    private const int MostAtOnce = 10;

    /// <summary>Payments whose goods can be shown again.</summary>
    private const int RememberedGoods = 5;

    /// <summary>Seconds that a payment may take: the question stays open, the program ends, and the shop delivers it with the next start.</summary>
    private const int LongestPayment = 7 * 24 * 3600;

    private readonly List<string> _payments = [];

    public static AccountPart Part { get; } = new AccountPart<Store>(player => player.Store)
    {
        Properties =
        {
            ["last_coupon_id"] = store => store.Data.LastCoupon,
            ["last_purchase_time"] = store => store.Data.LastPurchase,
            ["analytics_deposit_counter"] = store => store.Data.Deposits,
        },
        Requests =
        {
            { "buyStoreOffer", (Store store, int id, string payment, int amount, int coupon, float _) => store.Buy(id, payment, amount, coupon) },
        },
    };

    public int Deposits => Data.Deposits;

    /// <summary>Payments used since the last call.</summary>
    public string[] TakePayments()
    {
        string[] payments = [.. _payments];
        _payments.Clear();
        return payments;
    }

    /// <summary>
    /// False when nothing was paid, or this payment has brought its goods. Who asks for them again has not heard of them: they are
    /// shown once more.
    /// </summary>
    public bool TakePayment(string payment, IAPProductBase offer)
    {
        if (payment.Length == 0 || _payments.Contains(payment) || Game.IsUsed(payment))
        {
            Game.Log($"Player {Player.DbId}: a payment is missing or was already used; nothing is given.");
            if (Data.Goods.Find(goods => goods.Payment == PlayerStore.Mark(payment) && goods.Offer == offer.key) is { } given)
            {
                Player.Rewards.Draw(given.Rewards, given.Rate);
            }

            return false;
        }

        _payments.Add(payment);
        return true;
    }

    /// <param name="rate">The client multiplies the amounts by it.</param>
    public void Show(string payment, IAPProductBase offer, List<Reward> rewards, double rate = 1)
    {
        Data.Goods.Add(new Goods(PlayerStore.Mark(payment), offer.key, rewards, rate));
        Data.Goods.RemoveRange(0, Math.Max(0, Data.Goods.Count - RememberedGoods));
        Player.Rewards.Draw(rewards, rate);
    }

    public override void Restart() => _payments.Clear();

    public override void ForgetTheFuture() => Data.LastPurchase = NotLater(Data.LastPurchase);

    public void CountPurchase()
    {
        Data.Deposits++;
        Data.LastPurchase = Now;
        Push("analytics_deposit_counter");
        Push("last_purchase_time");
        Player.Analytics.CountDeposit(Data.Deposits);
    }

    /// <summary>The level is not looked at: it may have changed since the payment.</summary>
    private void DeliverPaid(StoreOffer offer, string payment, int couponEvent)
    {
        if (offer.location == StoreOfferLocation.DailyBonusButton)
        {
            Player.Daily.AddPaidPick();
            return;
        }

        var isCoins = offer.category_id == OfferCategory.StorePack_coins;
        var amount = isCoins
            ? (long)AtLevel(Settings.reward_coins.Find(row => row.id == offer.entity_id)?.data)
            : AtLevel(Settings.reward_spins.Find(row => row.id == offer.entity_id)?.data);
        var coupon = FindCoupon(couponEvent);
        var total = coupon?.Raise(amount) ?? amount;
        if (isCoins)
        {
            Player.AddCoins(total, EFrom.store);
        }
        else
        {
            Player.AddSpins(total, EFrom.store);
        }

        // The client multiplies by whole rates only, and shows the coupon's own popup for them.
        var rate = coupon is { rate: >= 2 } && coupon.rate == MathF.Floor(coupon.rate) ? (long)coupon.rate : 1;
        var reward = new Reward(SettingRewardType.store, ERewardSubType.None, []);
        reward.Add(isCoins ? ERewardElementType.coins : ERewardElementType.spins, rate == 1 ? total : amount);
        Show(payment, offer, [reward], rate);
        if (coupon is not null)
        {
            Data.LastCoupon = couponEvent;
            Player.Events.Spend(couponEvent);
            Push("last_coupon_id");
        }
    }

    private T? AtLevel<T>(List<T>? amounts) => amounts is { Count: > 0 } ? amounts[Math.Min(Player.Level, amounts.Count - 1)] : default;

    /// <summary>
    /// The rate is the coupon's own; what the client says of it is not read. Who was asked for his payment before the coupon's
    /// end gets what he was promised.
    /// </summary>
    private Coupon? FindCoupon(int eventId)
    {
        if (Settings.events.Find(entry => entry.id == eventId && entry.type == GameEventType.Coupon) is not { } running
            || Now < running.start_time || Now >= running.end_time + LongestPayment || Player.Events.IsSpent(running))
        {
            return null;
        }

        var payer = Data.Deposits > 0 ? DepositorType.Depositor : DepositorType.NONDepositor;
        return Settings.coupons.Find(row => row.event_key == running.event_key && row.level_min <= ShownLevel && ShownLevel <= row.level_max
            && (row.depositor_type == DepositorType.Both || row.depositor_type == payer));
    }

    private void Buy(int id, string payment, int amount, int couponEvent)
    {
        if (Settings.store_offers.Find(row => row.id == id) is not { } offer)
        {
            Game.Log($"Player {Player.DbId}: there is no store offer {id}; refused.");
        }
        else if (offer.type == EIAPProductDataType.in_game_currency)
        {
            Barter(offer, amount);
        }
        else if (TakePayment(payment, offer))
        {
            DeliverPaid(offer, payment, couponEvent);
            CountPurchase();
        }
    }

    private void Barter(StoreOffer offer, int amount)
    {
        var price = (long)offer.price * amount;
        if (amount is < 1 or > MostAtOnce || !IsSoldAt(offer, ShownLevel) || (long)Player.Coins < price)
        {
            Game.Log($"Player {Player.DbId}: store offer {offer.id} times {amount} at level {ShownLevel} for {Player.Coins} coins; refused.");
            return;
        }

        var isPotion = offer.category_id == OfferCategory.StorePack_food;
        Player.AddCoins(-price, EFrom.store, (int)(isPotion ? EFromSubtype.potion : EFromSubtype.chest), offer.entity_id);
        if (isPotion)
        {
            // The popup counts rewards, so each potion is one.
            Player.Rewards.Draw([.. Enumerable.Range(0, amount).Select(_ => Player.Rewards.Collect(SettingRewardType.store, offer.ureward, EFrom.store))]);
        }
        else
        {
            Player.Rewards.Draw(Player.Rewards.Collect(SettingRewardType.store, offer.ureward with { chest_amount = offer.ureward.chest_amount * amount }, EFrom.store));
        }
    }

    private static bool IsSoldAt(IAPProductBase offer, int level) =>
        offer.level_min == 0 || (offer.level_min <= level && level <= offer.level_max);

    public sealed class State
    {
        public int Deposits { get; set; }
        public long LastPurchase { get; set; }
        public int LastCoupon { get; set; }

        /// <summary>What the last payments brought, the latest last.</summary>
        public List<Goods> Goods { get; set; } = [];
    }

    /// <param name="Payment">Its mark: a payment is a text of any length.</param>
    /// <param name="Offer">Its key.</param>
    internal sealed record Goods(string Payment, string Offer, List<Reward> Rewards, double Rate);
}
