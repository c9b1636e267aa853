namespace Velmora.Game;

/// <summary>Buys a special offer at the store.</summary>
internal static class OfferPurchase
{
    public static void Buy(this SpecialOffer offer, PurchaseSource from)
    {
        var store = Core.Instance.IAPController;
        store.purchases.Add(new PurchaseData(offer.key, from, Core.Instance.offerAutoOpen));
        store.Buy(offer.key);
    }
}
