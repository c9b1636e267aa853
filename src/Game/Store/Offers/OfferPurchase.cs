namespace Velmora.Game;

/// <summary>Buys a special offer at the store.</summary>
internal static class OfferPurchase
{
    public static void Buy(this SpecialOffer offer) => Log.Info($"The offer {offer.asset_name} cannot be bought yet.");
}
