/*
 * Ties a money pack to the coins tab and writes its amounts with digit grouping.
 */
using System.Globalization;

namespace Velmora.Game;

public sealed class CoinPackItem : MoneyPackItem
{
    protected override OfferCategory Tab => OfferCategory.StorePack_coins;

    protected override string Format(long amount) => amount.ToString("n0", CultureInfo.CurrentCulture);
}
