/*
 * Reports store visits, purchases and special offers through Report. The running offers are read
 * anew from the game settings for each report that needs them, and what led the player to the
 * store comes from local storage. An offer's purchase is matched with the purchases begun in the
 * IAP controller, whose entries are removed once it is told.
 */
namespace Velmora.Game;

/// <summary>Reports on the store and its offers.</summary>
public sealed partial class Account
{
    private static List<SpecialOffer> RunningOffers => GameManager.gameSettings!.GetCurrentSegmentOffers();

    /// <param name="isChosen">The player went there, and was not led there.</param>
    public void analyticsBankOpen(bool isChosen, string source, string trigger) =>
        Report(AnalyticsEvents.BankOpen, new(isChosen, source, trigger, RunningOffers.ConvertAll(offer => offer.key)));

    /// <param name="price">In coins; 0 for what was bought with money.</param>
    public void analyticsBankPurchase(string packId, int price)
    {
        var storage = Core.Instance.localStorage!;
        Report(AnalyticsEvents.BankPurchase, new(
            packId, price, !storage.bankAutoOpen, storage.bankOpentriggerSourceId, storage.bankOpentriggerId, RunningOffers.ConvertAll(offer => offer.id)));
    }

    public void analyticsBuyIAP(IAPProduct product, PurchaseResult result)
    {
        var storage = Core.Instance.localStorage!;
        Report(AnalyticsEvents.BuyIAP, new(product.price_usd, product.store_key, storage.bankOpentriggerId, storage.bankOpentriggerSourceId, result));
    }

    public void analyticsOfferShowUp(SpecialOffer offer, bool autoOpen) => Report(AnalyticsEvents.OfferShowUp, new(autoOpen, offer.key));

    /// <summary>Reports a purchase that was begun at an offer's screen, once.</summary>
    public void analyticsOfferPurchase(IAPProduct product, PurchaseResult result)
    {
        var begun = Core.Instance.IAPController.purchases;
        // The product must belong to a running offer, and a purchase of it must have been begun;
        // the last such entry in the list is used. The productKey test also turns away the default
        // that FindLast returns when nothing matches.
        if (RunningOffers.Find(offer => offer.key == product.store_key) is not { } offer
            || begun.FindLast(purchase => purchase.productKey == offer.key) is not { productKey: not null } purchase)
        {
            return;
        }

        var now = (long)getServerTime();
        // The event gives the time left: an end at 1000 and a clock at 400 give 600, while a
        // missing or ended event gives -1.
        var running = GameManager.gameSettings!.GetActiveEventsByType(GameEventType.SpecialOffer)?.Find(entry => entry.event_key == offer.event_key);
        Report(AnalyticsEvents.OfferPurchase, new(
            purchase.autoOpen,
            running is not null && now < running.end_time ? (int)(running.end_time - now) : -1,
            offer.key,
            product.GetPrice(),
            result,
            analytics_deposit_counter == 1));
        // Drops all begun entries for this offer, whatever the result was, so a repeated call
        // finds nothing and returns early.
        begun.RemoveAll(old => old.productKey == offer.key);
    }
}
