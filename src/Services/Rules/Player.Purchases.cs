using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// What is paid with money. A payment is good once, for whoever brings it first, and then it always is: the store
/// delivers it again until it hears that the goods are with the player.
/// </summary>
internal sealed partial class Player
{
    /// <summary>So many gifts wait side by side; picks beyond them stay a number.</summary>
    private const int MostGifts = 50;

    private readonly List<string> _payments = [];

    /// <summary>Payments used since the last call.</summary>
    public string[] TakePayments()
    {
        string[] payments = [.. _payments];
        _payments.Clear();
        return payments;
    }

    /// <summary>False when nothing was paid, or this payment has brought its goods.</summary>
    private bool TakePayment(string payment)
    {
        if (payment.Length == 0 || _payments.Contains(payment) || _game.IsUsed(payment))
        {
            _game.Log($"Player {DbId}: a payment is missing or was already used; nothing is given.");
            return false;
        }

        _payments.Add(payment);
        return true;
    }

    private void CountPurchase()
    {
        _data.Deposits++;
        _data.LastPurchase = Now;
        Push("analytics_deposit_counter");
        Push("last_purchase_time");
    }

    /// <summary>The level is not looked at: it may have changed since the payment.</summary>
    private void DeliverPaid(StoreOffer offer, int couponEvent)
    {
        if (offer.location == StoreOfferLocation.DailyBonusButton)
        {
            // Its window shows the pick by itself; a popup would cover it.
            _data.PaidPicks++;
            Call("onPayedDailyBonus");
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
            AddCoins(total, EFrom.store);
        }
        else
        {
            AddSpins(total, EFrom.store);
        }

        // The client multiplies by whole rates only, and shows the coupon's own popup for them.
        var rate = coupon is { rate: >= 2 } && coupon.rate == MathF.Floor(coupon.rate) ? (long)coupon.rate : 1;
        var reward = new Reward(SettingRewardType.store, ERewardSubType.None, []);
        reward.Add(isCoins ? ERewardElementType.coins : ERewardElementType.spins, rate == 1 ? total : amount);
        Draw([reward], rate);
        if (coupon is not null)
        {
            _data.LastCoupon = couponEvent;
            Spend(couponEvent);
            Push("last_coupon_id");
        }
    }

    /// <summary>A pick was paid for and its window closed before the card was chosen: the prize comes as a gift.</summary>
    private void MakeGoodForPicks()
    {
        var cards = Settings.payed_daily_bonus.FindAll(card => card.ureward.coins > 0 || card.ureward.spins > 0);
        for (; _data.PaidPicks > 0 && cards.Count > 0 && _data.SupportGifts.Count < MostGifts; _data.PaidPicks--)
        {
            _data.SupportGifts.Add(new PlayerData.SupportGiftData(_data.NextEventId++, cards[Roll(cards.Count)].ureward));
        }
    }

    private T? AtLevel<T>(List<T>? amounts) => amounts is { Count: > 0 } ? amounts[Math.Min(_data.Level, amounts.Count - 1)] : default;

    /// <summary>The rate is the coupon's own; what the client says of it is not read.</summary>
    private Coupon? FindCoupon(int eventId)
    {
        if (eventId == 0 || ActiveEvent(GameEventType.Coupon) is not { } running || running.id != eventId || IsSpent(running))
        {
            return null;
        }

        var payer = _data.Deposits > 0 ? DepositorType.Depositor : DepositorType.NONDepositor;
        return Settings.coupons.Find(row => row.event_key == running.event_key && row.level_min <= ShownLevel && ShownLevel <= row.level_max
            && (row.depositor_type == DepositorType.Both || row.depositor_type == payer));
    }

    private void BuySpecial(int id, string payment)
    {
        if (Settings.special_offers.Find(row => row.id == id) is not { } offer)
        {
            _game.Log($"Player {DbId}: there is no special offer {id}; refused.");
        }
        else if (TakePayment(payment))
        {
            DeliverSpecial(offer);
            MarkBought(offer);
            CountPurchase();
        }
    }

    /// <summary>The capsule first: its popup opens before the one with the packs.</summary>
    private void DeliverSpecial(SpecialOffer offer)
    {
        var goods = offer.ureward;
        var type = goods.chest_amount == 0 ? SettingRewardType.so_spins
            : offer.so_type == SpecialOfferType.FirstTime ? SettingRewardType.so_first_time
            : offer.so_type == SpecialOfferType.MothersDay ? SettingRewardType.so_mothers_day
            : SettingRewardType.store;
        UReward[] parts = [goods with { coins = 0, spins = 0 }, new() { coins = goods.coins }, new() { spins = goods.spins }];
        List<Reward> rewards = [.. parts.Select(part => Collect(type, part, EFrom.store))];
        rewards.RemoveAll(reward => reward.Elements.Count == 0);
        Draw(rewards);
    }

    private void MarkBought(SpecialOffer offer)
    {
        Mark(offer.complete_slot, offer.complete_mask, isDone: true);
        if (offer.event_key.Length > 0)
        {
            Spend(_data.MarkEvents.GetValueOrDefault(offer.event_key));
        }

        if (offer.so_type == SpecialOfferType.FirstTime)
        {
            _data.FirstOfferBought = Now;
            Push("so_first_time_buy_time");
        }
        else if (offer.so_type == SpecialOfferType.Regular)
        {
            // The priority last: it is what makes the store look for the next offer.
            _data.RegularOfferBought = Now;
            _data.RegularOfferPriority = offer.priority;
            Push("so_regular_buy_time");
            Push("so_last_regular_priority");
        }
    }

    /// <summary>The newcomer's offer begins with the first finished location.</summary>
    private void StartFirstOfferInTime()
    {
        if (_data.FirstOfferStart == 0 && _data.Level > 0 && IsBaseTutorialDone)
        {
            StartFirstOffer();
        }
    }

    private void StartFirstOffer()
    {
        if (_data.FirstOfferStart == 0)
        {
            _data.FirstOfferStart = Now;
        }

        Push("so_first_time_last_time");
    }
}
