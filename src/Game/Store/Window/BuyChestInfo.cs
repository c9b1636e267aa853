/*
 * Fills the panel from one capsule offer and keeps that offer so that Buy knows what to sell. Show
 * stores the offer first, because SetPackPreviewSprite reads it from the field. Buy and Hide both
 * end by clearing it, so each showing starts with a new call of Show.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Tells what a capsule can hold, and sells one.</summary>
public sealed class BuyChestInfo : StorePanel
{
    [FromTemplate] private Text coinsCoast = null!;
    [FromTemplate] private Text title = null!;
    [FromTemplate] private Text maxStatuesCount = null!;

    /// <summary>Shown up to the best kind of statue.</summary>
    [FromTemplate] private List<SceneObject> cardCrowns = [];

    [FromTemplate] private Picture _packPreviewImage = null!;
    private StoreOffer? _product_data;

    public void Show(StoreOffer offer)
    {
        _product_data = offer;
        coinsCoast.Value = offer.price.ToString("n0", CultureInfo.CurrentCulture);
        title.Key = $"UI/StorePackages.{offer.asset_name}";
        SetPackPreviewSprite();
        var chest = GameManager.gameSettings!.chests.Find(row => row.id == offer.ureward.chest_id);
        maxStatuesCount.Value = $"X{chest?.number_of_statues_max ?? 0}";
        // The kind of statue serves as an index into the crowns: kind 1 shows crowns 0 and 1 and
        // hides the rest. Without a chest, -1 hides them all.
        var best = chest is null ? -1 : (int)chest.type_of_specific_statues_max;
        for (var i = 0; i < cardCrowns.Count; i++)
        {
            cardCrowns[i].SetActive(i <= best);
        }

        Open();
    }

    public void SetPackPreviewSprite()
    {
        var looks = Core.Instance.resourceManager.PacksData;
        // Keeps the picture already there when the looks are not loaded or hold no sprite of that
        // name.
        _packPreviewImage.Sprite = looks?.GetRewardSprite($"{_product_data!.asset_name}_preview") ?? _packPreviewImage.Sprite;
    }

    public void Buy()
    {
        var store = Object.GetInParents<StorePopup>()!;
        if (_product_data is { } offer && !store.OfferMissingCoins(offer.price))
        {
            store.BuyForCoins(offer, 1);
        }

        Hide();
    }

    public override void Hide()
    {
        base.Hide();
        _product_data = null;
    }
}
