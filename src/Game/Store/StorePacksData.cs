namespace Velmora.Game;

/// <summary>Looks of the store's packs and offers.</summary>
public sealed class StorePacksData
{
    /// <summary>Pictures of packs and capsules, by their names.</summary>
    public List<Sprite> rewardSprites { get; set; } = [];

    public List<SpecialOffer> SpecialOffersList { get; set; } = [];

    /// <summary>Looks of one kind of offer.</summary>
    public sealed class SpecialOffer
    {
        public SpecialOfferType ID { get; set; }

        public Template? GetPopupByName(string name)
        {
            var core = Core.Instance;
            return core.resourceManager.GetAsset<Template>(core.gs.GetBundleNameByGraphicQuality("bank"), "Store/OfferPopups", name, "prefab");
        }
    }
}
