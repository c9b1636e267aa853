/*
 * Sells store offers, either for coins or against a payment. Buy looks the offer up and chooses
 * the way: Barter checks and takes coins, the other branch delivers only once TakePayment has
 * agreed. In both, goods come from the settings row, and Barter hands them out through Collect and
 * Draw.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What is sold for coins. The client names an offer and an amount; price and goods are looked up here.</summary>
internal sealed partial class Player
{
    /// <summary>
    /// Highest amount Barter accepts in one request, itself included.
    /// </summary>
    private const int MostAtOnce = 10;

    /// <summary>
    /// The amount matters only for coin offers, and payment and couponEvent only for the others.
    /// </summary>
    private void Buy(int id, string payment, int amount, int couponEvent)
    {
        if (Settings.store_offers.Find(row => row.id == id) is not { } offer)
        {
            _game.Log($"Player {DbId}: there is no store offer {id}; refused.");
        }
        else if (offer.type == EIAPProductDataType.in_game_currency)
        {
            Barter(offer, amount);
        }
        else if (TakePayment(payment))
        {
            DeliverPaid(offer, couponEvent);
            CountPurchase();
        }
    }

    private void Barter(StoreOffer offer, int amount)
    {
        // Widened to long before multiplying, so a large amount cannot overflow; amounts below 1
        // are refused on the next line whatever price they give.
        var price = (long)offer.price * amount;
        if (amount is < 1 or > MostAtOnce || !IsSoldAt(offer, ShownLevel) || (long)_data.Coins < price)
        {
            _game.Log($"Player {DbId}: store offer {offer.id} times {amount} at level {ShownLevel} for {_data.Coins} coins; refused.");
            return;
        }

        var isPotion = offer.category_id == OfferCategory.StorePack_food;
        // The coins leave before any goods are collected, as a negative amount on the same path
        // that adds them.
        AddCoins(-price, EFrom.store, (int)(isPotion ? EFromSubtype.potion : EFromSubtype.chest), offer.entity_id);
        if (isPotion)
        {
            // The popup counts rewards, so each potion is one.
            Draw([.. Enumerable.Range(0, amount).Select(_ => Collect(SettingRewardType.store, offer.ureward, EFrom.store))]);
        }
        else
        {
            // The with expression works on a copy, so the row in the settings keeps its own
            // amount. One chest bought 5 times becomes a promise of 5, shown as a single reward.
            Draw(Collect(SettingRewardType.store, offer.ureward with { chest_amount = offer.ureward.chest_amount * amount }, EFrom.store));
        }
    }

    /// <summary>
    /// A level_min of 0 means no limit at all, and level_max is then not read. Otherwise both ends
    /// belong to the range.
    /// </summary>
    private static bool IsSoldAt(IAPProductBase offer, int level) =>
        offer.level_min == 0 || (offer.level_min <= level && level <= offer.level_max);
}
