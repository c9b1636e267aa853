/*
 * Puts a capsule item on the shelf for each offer of the player's level, leaving the base pack's
 * coupon list unfilled.
 */
namespace Velmora.Game;

public sealed class CapsuleStorePack : StorePack
{
    public override void InstantiateStoreItems(StorePopup storePopup)
    {
        foreach (var offer in SortedForLevel())
        {
            packItemPrefab.Instantiate<CapsulePackItem>(root).Init(storePopup, offer, ID);
        }
    }
}
