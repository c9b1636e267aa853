namespace Velmora.Game;

/// <summary>All offers of one category, and their items on the shelves.</summary>
public class StorePack : Behaviour
{
    private const float Stagger = 0.04f;

    /// <summary>The <see cref="OfferCategory"/>.</summary>
    public int ID { get; set; }

    /// <summary>Receives the items.</summary>
    [FromTemplate] public SceneObject root { get; set; } = null!;

    [FromTemplate] public Template packItemPrefab { get; set; } = null!;

    /// <summary>Of every level; once the items are there, in the order of the shelf: the smallest pack stands first.</summary>
    public List<StoreOffer> OffersList { get; } = [];

    /// <summary>Items that a coupon raises.</summary>
    public List<StorePackItem> coinsAndSpinsElements { get; } = [];

    public void Init(int id) => ID = id;

    public virtual void InstantiateStoreItems(StorePopup storePopup)
    {
        coinsAndSpinsElements.Clear();
        foreach (var offer in SortedForLevel())
        {
            // What nobody can buy stays off the shelf.
            if (offer.category_id is OfferCategory.StorePack_coins or OfferCategory.StorePack_spins
                && (GameManager.gameSettings!.GetPackAmount(offer) is null || Core.Instance.IAPController.GetItemByStoreKey(offer.key)?.IsProductInitialized() != true))
            {
                continue;
            }

            var item = packItemPrefab.Instantiate<StorePackItem>(root);
            if (offer.category_id != OfferCategory.StorePack_food)
            {
                coinsAndSpinsElements.Add(item);
            }

            item.Init(storePopup, offer, ID);
        }
    }

    /// <summary>The items pop up one after another.</summary>
    public void PlayAppearance()
    {
        for (var i = 0; i < root.Children.Count; i++)
        {
            root.Children[i].LocalScale = new(0.8f);
            Tween.Scale(root.Children[i], 1, 0.28f).Delay(i * Stagger).Ease(Ease.OutBack);
        }
    }

    /// <summary>Sorts the offers and gives those of the player's level.</summary>
    protected List<StoreOffer> SortedForLevel()
    {
        StoreOffer[] sorted = [.. OffersList.OrderByDescending(offer => offer.priority)];
        OffersList.Clear();
        OffersList.AddRange(sorted);
        var level = GameManager.account!.level + 1;
        return OffersList.FindAll(offer => offer.level_min == 0 || (offer.level_min <= level && level <= offer.level_max));
    }
}
