namespace Velmora.Game;

/// <summary>Looks of the store's packs and offers.</summary>
public sealed class StorePacksData
{
    /// <summary>Pictures of packs and capsules, by their names.</summary>
    public List<Sprite> rewardSprites { get; set; } = [];

    public List<SpecialOffer> SpecialOffersList { get; set; } = [];

    /// <summary>The settings name pictures without their folder.</summary>
    public Sprite? GetRewardSprite(string name) => rewardSprites.Find(picture => picture.Name.AsSpan(picture.Name.LastIndexOf('/') + 1).SequenceEqual(name));

    /// <summary>The shelves of one category, by the name of its <see cref="OfferCategory"/>.</summary>
    public static Template? GetPackByID(string name) => Find("OfferPacks", name);

    private static Template? Find(string folder, string name)
    {
        var core = Core.Instance;
        return core.resourceManager.GetAsset<Template>(core.gs.GetBundleNameByGraphicQuality("bank"), "Store/" + folder, name, "prefab");
    }

    /// <summary>Looks of one kind of offer.</summary>
    public sealed class SpecialOffer
    {
        public SpecialOfferType ID { get; set; }

        public Template? GetPopupByName(string name) => Find("OfferPopups", name);

        /// <summary>The offer's card in the store.</summary>
        public Template? GetItemByName(string name) => Find("OfferItems", name);
    }
}
