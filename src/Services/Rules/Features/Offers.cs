/*
 * Sells special offers and keeps the times and the priority that the client reads about them. A
 * purchase goes through Buy: the offer must exist and the store must take the payment, then
 * Deliver hands over the goods and MarkBought records the sale. The newcomer's offer is started by
 * StartFirst, which either the client's request or KeepTime may reach first.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Special offers: the newcomer's, the regular ones and those of events.</summary>
internal sealed class Offers(Player player) : Feature<Offers.State>(player, data => data.Offers)
{
    public static AccountPart Part { get; } = new AccountPart<Offers>(player => player.Offers)
    {
        Properties =
        {
            ["so_first_time_last_time"] = offers => offers.Data.FirstStart,
            ["so_first_time_buy_time"] = offers => offers.Data.FirstBought,
            ["so_regular_buy_time"] = offers => offers.Data.RegularBought,
            ["so_last_regular_priority"] = offers => offers.Data.RegularPriority,
        },
        Requests =
        {
            { "buySpecialOffer", (Offers offers, int id, string payment, int _) => offers.Buy(id, payment) },
            { "reqSOFirstTime", offers => offers.StartFirst() },
        },
    };

    private void Buy(int id, string payment)
    {
        // An unknown id is logged before the store is asked, so no payment is taken for it.
        if (Settings.special_offers.Find(row => row.id == id) is not { } offer)
        {
            Game.Log($"Player {Player.DbId}: there is no special offer {id}; refused.");
        }
        else if (Player.Store.TakePayment(payment, offer))
        {
            Deliver(offer, payment);
            MarkBought(offer);
            Player.Store.CountPurchase();
        }
    }

    /// <summary>The capsule first: its popup opens before the one with the packs.</summary>
    private void Deliver(SpecialOffer offer, string payment)
    {
        var goods = offer.ureward;
        // The cases are tried in order: an offer without a capsule counts as a spins offer,
        // whatever its type.
        var type = goods.chest_amount == 0 ? SettingRewardType.so_spins
            : offer.so_type == SpecialOfferType.FirstTime ? SettingRewardType.so_first_time
            : offer.so_type == SpecialOfferType.MothersDay ? SettingRewardType.so_mothers_day
            : SettingRewardType.store;
        // The goods are split in three so that capsule, coins and spins become separate rewards.
        // The with expression copies, which leaves the row in the settings as it is.
        UReward[] parts = [goods with { coins = 0, spins = 0 }, new() { coins = goods.coins }, new() { spins = goods.spins }];
        List<Reward> rewards = [.. parts.Select(part => Player.Rewards.Collect(type, part, EFrom.store))];
        // A part that brought nothing is dropped: an offer of a capsule and coins is shown as two
        // rewards, not three.
        rewards.RemoveAll(reward => reward.Elements.Count == 0);
        Player.Store.Show(payment, offer, rewards);
    }

    private void MarkBought(SpecialOffer offer)
    {
        Player.Events.Mark(offer.complete_slot, offer.complete_mask, isDone: true);
        // An offer without an event has an empty key and uses up nothing there.
        if (offer.event_key.Length > 0)
        {
            Player.Events.Spend(Player.Events.Offered(offer.event_key));
        }

        if (offer.so_type == SpecialOfferType.FirstTime)
        {
            Data.FirstBought = Now;
            Push("so_first_time_buy_time");
        }
        else if (offer.so_type == SpecialOfferType.Regular)
        {
            // The priority last: it is what makes the store look for the next offer.
            Data.RegularBought = Now;
            Data.RegularPriority = offer.priority;
            Push("so_regular_buy_time");
            Push("so_last_regular_priority");
        }
    }

    public override void KeepTime()
    {
        // A start of 0 means that the offer has not begun. Once it is set, later calls stop here
        // and push nothing.
        if (Data.FirstStart == 0 && Player.Level > 0 && Player.Tutorial.IsBaseDone)
        {
            StartFirst();
        }
    }

    public override void ForgetTheFuture()
    {
        // The stored times are corrected; the priority is not a time and stays.
        Data.FirstStart = NotLater(Data.FirstStart);
        Data.FirstBought = NotLater(Data.FirstBought);
        Data.RegularBought = NotLater(Data.RegularBought);
    }

    /// <summary>The newcomer's offer begins with the first finished location: until then its coins are worth too little.</summary>
    private void StartFirst()
    {
        // Tested again because the client can ask directly. A repeated request does not restart
        // the offer, but still gets the stored time.
        if (Data.FirstStart == 0 && Player.Level > 0)
        {
            Data.FirstStart = Now;
        }

        Push("so_first_time_last_time");
    }

    public sealed class State
    {
        public long FirstStart { get; set; }
        public long FirstBought { get; set; }
        public long RegularBought { get; set; }
        public int RegularPriority { get; set; }
    }
}
