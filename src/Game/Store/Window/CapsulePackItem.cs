/*
 * An item for one capsule offer: it picks the background by the chest's type, buys a single
 * capsule at a tap or opens the panel that tells its contents. Buying several goes through the
 * inherited ClickOnItem.
 */
namespace Velmora.Game;

public sealed class CapsulePackItem : CoinPricedItem
{
    [FromTemplate] private CanvasGroup commonBack = null!;
    [FromTemplate] private CanvasGroup rareBack = null!;
    [FromTemplate] private CanvasGroup otherBack = null!;

    public override void SetRewardIcon()
    {
        base.SetRewardIcon();
        // A chest of type none changes no background; a type other than common or rare gets
        // otherBack.
        var back = product_data.ureward.chestType switch
        {
            ChestType.none => null,
            ChestType.common => commonBack,
            ChestType.rare => rareBack,
            _ => otherBack,
        };
        back?.Alpha = 1;
    }

    /// <summary>Buys one at once.</summary>
    public void ClickOnCapsula()
    {
        if (!isPreview && !store.OfferMissingCoins(product_data.price))
        {
            store.BuyForCoins(product_data, 1);
        }
    }

    public void OpenChestInfo() => store.buyChestInfo.Show(product_data);
}
