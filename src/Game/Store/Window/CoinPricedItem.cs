/*
 * Adds a description to a store item and opens the amount panel when it is tapped. A tap does
 * nothing on a preview or when the store finds coins missing for even one piece.
 */
namespace Velmora.Game;

/// <summary>Goods that are bought with coins, one or several at a time.</summary>
public abstract class CoinPricedItem : StorePackItem
{
    [FromTemplate] private Text about = null!;

    public override void Init(StorePopup storePopup, StoreOffer offer, int packID)
    {
        base.Init(storePopup, offer, packID);
        about.Key = $"UI/StorePopup.About.{offer.asset_name}";
    }

    public override void ClickOnItem()
    {
        if (!isPreview && !store.OfferMissingCoins(product_data.price))
        {
            // The item keeps only its pack's ID, so the pack is looked up among the store's packs.
            store.buyMultipleItems.Show(store, product_data, store.storePacks.Find(pack => pack.ID == _packID)!);
        }
    }
}
