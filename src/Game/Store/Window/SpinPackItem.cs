/*
 * Ties a money pack to the spins tab and writes its amounts without digit grouping.
 */
using System.Globalization;

namespace Velmora.Game;

public sealed class SpinPackItem : MoneyPackItem
{
    protected override OfferCategory Tab => OfferCategory.StorePack_spins;

    protected override string Format(long amount) => amount.ToString(CultureInfo.CurrentCulture);
}
