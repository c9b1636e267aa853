using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int RememberedPayments = 200;
    private const int MostAtOnce = 100;

    private void Buy(int id, string payment, int amount, int couponEvent)
    {
        if (Settings.store_offers.Find(row => row.id == id) is not { } offer || amount is < 1 or > MostAtOnce
            || ShownLevel < offer.level_min || ShownLevel > offer.level_max)
        {
            _game.Log($"Player {DbId}: store offer {id} times {amount} cannot be bought at level {ShownLevel}; refused.");
            return;
        }

        var rate = 1.0;
        if (offer.type == EIAPProductDataType.in_game_currency)
        {
            var price = (long)offer.price * amount;
            if ((long)_data.Coins < price)
            {
                return;
            }

            AddCoins(-price, EFrom.store, (int)(offer.entity_type == SettingRewardEntityType.potion ? EFromSubtype.potion : EFromSubtype.chest), offer.entity_id);
        }
        else if (!TakePayment(payment))
        {
            return;
        }
        else
        {
            amount = 1;
            rate = UseCoupon(couponEvent);
        }

        Deliver(offer, amount, rate);
    }

    private void Deliver(StoreOffer offer, int amount, double rate)
    {
        var row = Math.Clamp(_data.Level, 0, Settings.levels.Count - 1);
        switch (offer.entity_type)
        {
            case SettingRewardEntityType.coins:
                DrawPack(ERewardElementType.coins, Settings.reward_coins.Find(entry => entry.id == offer.entity_id)?.data.ElementAtOrDefault(row) ?? 0, rate);
                break;
            case SettingRewardEntityType.spins:
                DrawPack(ERewardElementType.spins, (ulong)(Settings.reward_spins.Find(entry => entry.id == offer.entity_id)?.data.ElementAtOrDefault(row) ?? 0), rate);
                break;
            case SettingRewardEntityType.daily_bonus_payed:
                _data.PaidPicks += amount;
                Call("onPayedDailyBonus");
                break;
            case SettingRewardEntityType.potion:
                // The popup counts rewards, so each potion is one.
                Draw([.. Enumerable.Range(0, amount).Select(_ => Collect(SettingRewardType.store, offer.ureward))]);
                break;
            default:
                var reward = offer.ureward with { chest_amount = offer.ureward.chest_amount * amount };
                Give(SettingRewardType.store, reward);
                break;
        }
    }

    /// <summary>The coupon's popup shows whole rates only, so the raised amount goes out with the rate 1.</summary>
    private void DrawPack(ERewardElementType type, ulong amount, double rate)
    {
        var total = (long)(amount * rate);
        if (type == ERewardElementType.coins)
        {
            AddCoins(total, EFrom.reward);
        }
        else
        {
            AddSpins(total, EFrom.reward);
        }

        var reward = new Reward(SettingRewardType.store, ERewardSubType.None, []);
        reward.Add(type, total);
        Draw([reward]);
    }

    /// <summary>False when this payment was already used: the client repeats one whose answer it missed.</summary>
    private bool TakePayment(string payment)
    {
        if (payment.Length is 0 or > 200 || _data.Payments.Contains(payment))
        {
            _game.Log($"Player {DbId}: a payment is missing or was already used; nothing is given.");
            return false;
        }

        _data.Payments.Add(payment);
        if (_data.Payments.Count > RememberedPayments)
        {
            _data.Payments.RemoveAt(0);
        }

        _data.Deposits++;
        _data.LastPurchase = Now;
        Push("analytics_deposit_counter");
        Push("last_purchase_time");
        return true;
    }

    /// <summary>The rate is the coupon's own; what the client says of it is not read.</summary>
    private double UseCoupon(int eventId)
    {
        var running = ActiveEvent(GameEventType.Coupon);
        if (eventId == 0 || running is null || running.id == _data.LastCoupon
            || Settings.coupons.Find(row => row.event_key == running.event_key && row.level_min <= ShownLevel && ShownLevel <= row.level_max) is not { } coupon)
        {
            return 1;
        }

        _data.LastCoupon = running.id;
        Push("last_coupon_id");
        return coupon.rate;
    }

    private void BuySpecial(int id, string payment)
    {
        if (Settings.special_offers.Find(row => row.id == id) is not { } offer
            || (_data.Bits[(int)offer.complete_slot] & offer.complete_mask) != 0 || !TakePayment(payment))
        {
            return;
        }

        _data.Bits[(int)offer.complete_slot] |= offer.complete_mask;
        Push("bit_storage");
        if (offer.so_type == SpecialOfferType.FirstTime)
        {
            _data.FirstOfferBought = Now;
            Push("so_first_time_buy_time");
        }
        else if (offer.so_type == SpecialOfferType.Regular)
        {
            _data.RegularOfferBought = Now;
            _data.RegularOfferPriority = offer.priority;
            Push("so_regular_buy_time");
            Push("so_last_regular_priority");
        }

        var type = offer.so_type switch
        {
            SpecialOfferType.FirstTime => SettingRewardType.so_first_time,
            SpecialOfferType.Spins => SettingRewardType.so_spins,
            SpecialOfferType.Regular => SettingRewardType.store,
            _ => SettingRewardType.so_mothers_day,
        };

        // The capsule first: its popup opens before the one with the packs.
        List<Reward> rewards = [];
        if (offer.ureward.chest_amount > 0)
        {
            rewards.Add(Collect(type, offer.ureward with { coins = 0, spins = 0 }));
        }

        if (offer.ureward.coins > 0)
        {
            rewards.Add(Collect(type, new UReward { coins = offer.ureward.coins }));
        }

        if (offer.ureward.spins > 0)
        {
            rewards.Add(Collect(type, new UReward { spins = offer.ureward.spins }));
        }

        Draw(rewards);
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
