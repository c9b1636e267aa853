using System.Globalization;

namespace Velmora.Game;

/// <summary>What the popup and the store's card of a special offer show alike.</summary>
internal static class OfferTexts
{
    extension(SpecialOffer offer)
    {
        /// <summary>Pictures of the goods, from those of the store; null where there is none of that name.</summary>
        public IEnumerable<Sprite?> Pictures =>
            new[] { offer.item1_asset_name, offer.item2_asset_name, offer.item3_asset_name }.Select(name => Core.Instance.resourceManager.PacksData?.GetRewardSprite(name));

        public string Coins => offer.ureward.CoinsAmount.ToString("n0", CultureInfo.CurrentCulture);

        public string Spins => offer.ureward.spins.ToString("n0", CultureInfo.CurrentCulture);

        /// <summary>Coins, spins and capsules.</summary>
        public string[] Amounts => [offer.Coins, offer.Spins, offer.ureward.chest_amount.ToString(CultureInfo.CurrentCulture)];

        public string Price => Core.Instance.IAPController.GetItemByStoreKey(offer.key)?.PriceText ?? "";
    }
}
