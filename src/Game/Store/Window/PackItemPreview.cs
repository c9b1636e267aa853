/*
 * Fills the preview that BuyMultipleItems places in its panel with the offer's picture, name and
 * price. The price is that of one piece; the panel shows the total itself.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>What is being bought, in the panel that asks how many.</summary>
public sealed class PackItemPreview : Behaviour
{
    [FromTemplate] private Text _itemTitleText = null!;
    [FromTemplate] private Picture _rewardImage = null!;
    [FromTemplate] private Text _costText = null!;

    public void Init(StoreOffer offer, int packID)
    {
        // Without a matching sprite the picture stays as it is.
        _rewardImage.Sprite = Core.Instance.resourceManager.PacksData?.GetRewardSprite(offer.asset_name) ?? _rewardImage.Sprite;
        _costText.Value = offer.price.ToString("n0", CultureInfo.CurrentCulture);
        _itemTitleText.Key = $"UI/StorePackages.{offer.asset_name}";
    }
}
