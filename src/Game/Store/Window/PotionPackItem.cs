/*
 * Colours the background of a potion's item by its kind, found from the offer's picture name.
 */
using SkiaSharp;

namespace Velmora.Game;

public sealed class PotionPackItem : CoinPricedItem
{
    /// <summary>
    /// The order must match that of the colours: "Potion_Rare" is at 1 and takes the second colour.
    /// </summary>
    private static readonly string[] Kinds = ["Potion_Common", "Potion_Rare", "Potion_Epic"];

    /// <summary>Behind common, rare and epic potions.</summary>
    [FromTemplate] private List<SKColor> colors = [];

    [FromTemplate] private Picture back = null!;

    public override void SetRewardIcon()
    {
        base.SetRewardIcon();
        // An unknown name gives -1 and leaves the background alone, as does a kind for which the
        // list has no colour.
        if (Array.IndexOf(Kinds, product_data.asset_name) is >= 0 and var kind && kind < colors.Count)
        {
            back.Color = colors[kind];
        }
    }
}
