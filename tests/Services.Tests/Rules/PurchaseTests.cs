/*
 * Tests that a payment brings its goods exactly once, to one player and for one offer, whatever
 * breaks off in between. A test builds a TestGame, sends buy requests through a logged-in client
 * and judges by the pushed answers, the balances and the saved state. Purchases are told apart by
 * the payment's text: "TRIAL.1" sent again is a repeat, "TRIAL.2" a new purchase. Pack and Next
 * pick offers and events from the game's settings, and events are reached by letting the game's
 * time pass up to them.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class PurchaseTests
{
    private enum Fault
    {
        KilledBeforeSaving,
        KilledAfterSaving,
        LineCut,
    }

    /// <summary>The store delivers a purchase again until the client has heard of the goods.</summary>
    [Fact]
    public void A_purchase_is_neither_lost_nor_given_twice_whatever_ends_in_between()
    {
        foreach (var fault in Enum.GetValues<Fault>())
        {
            // Slows the refill of spins by time, so that the difference asserted at the end is the
            // pack's alone.
            var game = new TestGame(settings => settings.spins_add_time = 1_000_000);
            var client = game.Login();
            var pack = Pack(game, OfferCategory.StorePack_spins);
            var spins = client["spins"];
            if (fault == Fault.KilledBeforeSaving)
            {
                // AskOnly leaves out the saving, so the kill below takes the purchase along and
                // the repeated request has to grant it afresh.
                client.AskOnly("buyStoreOffer", pack.id, "TRIAL.1", 1, 0, 1f);
            }
            else
            {
                client.Ask("buyStoreOffer", pack.id, "TRIAL.1", 1, 0, 1f);
            }

            if (fault == Fault.LineCut)
            {
                client.Return();
            }
            else
            {
                game.Kill();
                client.Login();
            }

            // Who asks again has not seen the goods.
            client.Ask("buyStoreOffer", pack.id, "TRIAL.1", 1, 0, 1f);
            // The pack's entity_id names its row in reward_spins, whose first number is the
            // amount. The repeat must show that amount even where the goods were already granted.
            var amount = game.Settings.reward_spins.Find(row => row.id == pack.entity_id)!.data[0];
            var shown = Assert.Single((IEnumerable<object>)client.Called("drawRewardList")[0]);
            var element = Assert.Single((IEnumerable<object>)((IReadOnlyDictionary<string, object>)shown)["elements"]);
            Assert.Equal(amount, Convert.ToInt64(((IReadOnlyDictionary<string, object>)element)["amount"]));
            // Another count, coupon and price must not reopen a used payment: since before the
            // first request the balance may have grown by one amount, not by two.
            client.Ask("buyStoreOffer", pack.id, "TRIAL.1", 7, 99, 50f);
            Assert.Equal(amount, client["spins"] - spins);
            Assert.Equal(1, client["analytics_deposit_counter"]);
        }
    }

    /// <summary>
    /// The restart makes the refusals rest on what was saved, not on memory. A refusal pushes
    /// nothing, neither to another player nor to the same player who names another offer.
    /// </summary>
    [Fact]
    public void A_payment_is_good_for_one_player_and_for_one_offer()
    {
        var game = new TestGame();
        var (one, two) = (game.Login(), game.Login(GameSetup.FirstPlayerId + 1));
        one.Ask("buyStoreOffer", Pack(game, OfferCategory.StorePack_coins).id, "TRIAL.1", 1, 0, 1f);
        game.Restart();
        two.Login();
        Assert.Empty(two.Ask("buyStoreOffer", Pack(game, OfferCategory.StorePack_coins).id, "TRIAL.1", 1, 0, 1f).Pushed);
        one.Login();
        Assert.Empty(one.Ask("buySpecialOffer", 1, "TRIAL.1", 1).Pushed);
        Assert.Empty(one.Ask("buySpecialOffer", 1, "", 1).Pushed);
    }

    [Fact]
    public void A_player_whose_state_is_spoilt_keeps_nobody_else_from_the_store()
    {
        var game = new TestGame();
        game.Login(GameSetup.FirstPlayerId + 1);
        game.Rewrite(state => state["Coins"] = -1, GameSetup.FirstPlayerId + 1);
        var client = game.Login();
        Assert.Contains("drawRewardList", client.Ask("buyStoreOffer", Pack(game, OfferCategory.StorePack_coins).id, "TRIAL.1", 1, 0, 1f).Pushed);
        Assert.Contains("onReqGlobalLiderBoard", client.Ask("reqLiderBoard", 1).Pushed);
        // Proves that the state really cannot be read; with a healthy second player the checks
        // above would show nothing.
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => game.Login(GameSetup.FirstPlayerId + 1));
    }

    [Fact]
    public void A_coupon_counts_once_for_its_own_event_and_multiplies_what_is_shown()
    {
        var game = new TestGame(settings => settings.coupons.ForEach(row => row.level_min = 0));
        var client = game.Login();
        var coupon = Next(game, GameEventType.Coupon);
        var pack = Pack(game, OfferCategory.StorePack_spins);
        var amount = game.Settings.reward_spins.Find(row => row.id == pack.entity_id)!.data[0];
        game.Pass(DateTimeOffset.FromUnixTimeSeconds(coupon.start_time) - game.Clock.GetUtcNow());
        var payment = 0;
        // Returns what one purchase adds to the spins. The counter gives each call its own
        // payment, since a repeated one would add 0.
        long Buy(int couponId)
        {
            var spins = client["spins"];
            return client.Ask("buyStoreOffer", pack.id, "TRIAL." + ++payment, 1, couponId, 9f)["spins"] - spins;
        }

        // While the event runs, a wrong coupon or none brings the plain amount. The right one
        // doubles it once; used again below, it is worth nothing more.
        Assert.Equal(amount, Buy(coupon.id + 1));
        Assert.Equal(amount, Buy(0));
        Assert.Equal(amount * 2, Buy(coupon.id));
        Assert.Equal(2.0, client.Called("drawRewardList")[1]);
        Assert.True(client.Pushed.IndexOf("drawRewardList") < client.Pushed.IndexOf("last_coupon_id"));
        Assert.Equal(amount, Buy(coupon.id));

        // The next one ends over the question for the payment, and the program with it.
        coupon = Next(game, GameEventType.Coupon);
        // One day after its end the coupon still counts, eight days after it no longer does. Next
        // wants a start later than now, so it passes over the event whose start was reached above.
        game.Pass(DateTimeOffset.FromUnixTimeSeconds(coupon.end_time + 86400) - game.Clock.GetUtcNow());
        Assert.Equal(amount * 2, Buy(coupon.id));
        coupon = Next(game, GameEventType.Coupon);
        game.Pass(DateTimeOffset.FromUnixTimeSeconds(coupon.end_time + (8 * 86400)) - game.Clock.GetUtcNow());
        Assert.Equal(amount, Buy(coupon.id));
    }

    /// <summary>
    /// The payment opens a pick instead of handing out goods. Once the lost pick has become a
    /// support gift, reqUseDailyBonus must refuse it, or one payment would be rewarded twice.
    /// </summary>
    [Fact]
    public void A_paid_pick_whose_window_was_lost_comes_as_a_gift()
    {
        var game = new TestGame();
        var client = game.Login();
        var pick = game.Settings.store_offers.First(offer => offer.location == StoreOfferLocation.DailyBonusButton);
        client.Ask("buyStoreOffer", pick.id, "TRIAL.1", 1, 0, 1f);
        Assert.Contains("onPayedDailyBonus", client.Pushed);
        Assert.DoesNotContain("drawRewardList", client.Pushed);
        game.Kill();
        client.Login();
        Assert.Contains("addSupportGiftsItem", client.Ask("reqOnClientEnabled").Pushed);
        Assert.DoesNotContain("drawReward", client.Ask("reqUseDailyBonus", 1).Pushed);
    }

    [Fact]
    public void Many_lost_picks_wait_their_turn_and_all_come()
    {
        var game = new TestGame();
        var client = game.Login();
        var pick = game.Settings.store_offers.First(offer => offer.location == StoreOfferLocation.DailyBonusButton);
        for (var i = 0; i < 120; i++)
        {
            client.Ask("buyStoreOffer", pick.id, "TRIAL." + i, 1, 0, 1f);
        }

        var taken = 0;
        for (var visit = 0; visit < 4; visit++)
        {
            client.Login();
            // A login may leave at most 50 gifts in the list. Filled to the limit, the lists hold
            // 50, 50 and 20, so the fourth visit is a spare one.
            Assert.InRange(game.State()["Gifts"]!["Support"]!.AsArray().Count, 0, 50);
            while (client.Ask("useSupportGifts").Pushed.Contains("drawReward"))
            {
                taken++;
            }
        }

        Assert.Equal(120, taken);
    }

    [Fact]
    public void Offers_of_events_come_back_with_them_and_regular_ones_at_once()
    {
        var game = new TestGame();
        var client = game.Login();
        var weekend = game.Settings.special_offers.Find(offer => offer.event_key == "offer_weekend")!;
        for (var week = 0; week < 2; week++)
        {
            // Renewed settings hold the weekend ahead. In the second round the offer must count as
            // not bought again, so last week's mark has to be gone by then.
            game.RenewSettings();
            game.Pass(DateTimeOffset.FromUnixTimeSeconds(Next(game, GameEventType.SpecialOffer, weekend.event_key).start_time) - game.Clock.GetUtcNow());
            Assert.False(IsBought(weekend));
            client.Ask("buySpecialOffer", weekend.id, "TRIAL." + week, 1);
            Assert.True(IsBought(weekend));
            var shown = ((IEnumerable<object>)client.Called("drawRewardList")[0]).Cast<IReadOnlyDictionary<string, object>>().ToArray();
            Assert.Equal([(sbyte)ERewardSubType.Epic, (sbyte)ERewardSubType.None, (sbyte)ERewardSubType.None], shown.Select(reward => reward["sub_type"]));
        }

        var regular = game.Settings.special_offers.Find(offer => offer.so_type == SpecialOfferType.Regular)!;
        client.Ask("buySpecialOffer", regular.id, "TRIAL.regular", 1);
        Assert.Equal(regular.priority, client["so_last_regular_priority"]);
        Assert.True(client.Pushed.IndexOf("so_regular_buy_time") < client.Pushed.IndexOf("so_last_regular_priority"));
        Assert.False(IsBought(regular));

        // complete_slot picks a number from the list and complete_mask a bit in it: with slot 1
        // and mask 4, a second number of 6 means bought, 3 does not.
        bool IsBought(SpecialOffer offer) =>
            (Convert.ToUInt64(((IReadOnlyList<object>)client.Properties["bit_storage"])[(int)offer.complete_slot]) & offer.complete_mask) != 0;
    }

    private static StoreOffer Pack(TestGame game, OfferCategory kind) => game.Settings.store_offers.First(offer => offer.category_id == kind);

    /// <summary>
    /// Finds the nearest event that starts later than this second; the key matches as a prefix. If
    /// there is none the result is null despite the !, and the caller fails on reading it.
    /// </summary>
    private static GameEvent Next(TestGame game, GameEventType type, string key = "") =>
        game.Settings.events.Where(entry => entry.type == type && entry.event_key.StartsWith(key) && entry.start_time > game.Clock.GetUtcNow().ToUnixTimeSeconds()).MinBy(entry => entry.start_time)!;
}
