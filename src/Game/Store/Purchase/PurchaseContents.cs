using System.Globalization;

namespace Velmora.Game;

/// <summary>What a purchase brings, in the words of the shelf from which it is taken.</summary>
internal static class PurchaseContents
{
    /// <summary>"Coins: 1,000,000" and below it "Spins: 90"; empty for what its name says already.</summary>
    public static string Contents(this IAPProduct product, Texts texts)
    {
        var settings = GameManager.gameSettings!;
        IEnumerable<(string Kind, long Amount)> goods =
            settings.special_offers.Find(offer => offer.key == product.store_key)?.ureward is { } reward
                ? [("Coins", (long)reward.CoinsAmount), ("Spins", reward.spins), ("Capsule", reward.chest_amount)]
            : settings.store_offers.Find(offer => offer.key == product.store_key) is { location: StoreOfferLocation.Store } pack && settings.GetPackAmount(pack) is { } amount
                ? pack.category_id switch
                {
                    OfferCategory.StorePack_coins => [("Coins", Raised(amount))],
                    OfferCategory.StorePack_spins => [("Spins", Raised(amount))],
                    _ => [],
                }
            : [];
        return string.Join('\n', goods.Where(item => item.Amount > 0)
            .Select(item => $"{texts.Get(item.Kind, "Offers")}: {item.Amount.ToString("n0", CultureInfo.CurrentCulture)}"));
    }

    private static long Raised(long amount) => IAPController.CouponInForce?.Raise(amount) ?? amount;
}
