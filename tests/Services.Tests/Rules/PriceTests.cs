/*
 * Compares what store packs and special offers give for their price, level by level, in settings
 * created for one fixed day so that each run sees the same numbers. Packs lists a category's store
 * packs by price and Amount reads a pack's content at a level. For combines the two into what a
 * given sum would buy, the measure for the offers. Levels are indexes from 0 here, and messages
 * add 1.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>What the store promises holds at every level.</summary>
public class PriceTests
{
    private static readonly SettingsDocument Settings = GameDesign.Create(new(2026, 6, 1, 0, 0, 0, TimeSpan.Zero));

    [Theory]
    [InlineData(OfferCategory.StorePack_coins)]
    [InlineData(OfferCategory.StorePack_spins)]
    public void A_larger_pack_gives_more_for_the_money(OfferCategory category)
    {
        var packs = Packs(category);
        // Also keeps the comparison below from passing on an empty list.
        Assert.Equal(6, packs.Count);
        for (var level = 0; level < Settings.levels.Count; level++)
        {
            var worth = packs.ConvertAll(pack => Amount(pack, level) / (double)pack.price);
            // Each pack is paired with the next dearer one, five pairs for six packs, and equal
            // worth already fails.
            Assert.True(worth.Zip(worth.Skip(1)).All(pair => pair.First < pair.Second), $"level {level + 1}: {string.Join(' ', worth)}");
        }
    }

    /// <summary>Compared with a pack as dear: its coins at least, and as much of its spins as the offer's label says, capsule aside.</summary>
    [Fact]
    public void An_offer_beats_the_shelf_at_a_glance()
    {
        foreach (var offer in Settings.special_offers)
        {
            var isForNewcomers = offer.so_type == SpecialOfferType.FirstTime;
            // The last level to check: the offer's param1 if set, 12 for newcomers, otherwise its
            // highest level as far as levels exist. Levels 3 to 10 become indexes 2 to 9.
            var last = offer.param1 > 0 ? offer.param1 : isForNewcomers ? 12 : Math.Min(offer.level_max, Settings.levels.Count);
            for (var level = offer.level_min - 1; level < last; level++)
            {
                var coins = CoinRounding.GetRoundedValue(offer.ureward.coins, Settings.levels[level].coin_rewards_multiplier)
                    / For(OfferCategory.StorePack_coins, offer.price, level);
                var spins = offer.ureward.spins / For(OfferCategory.StorePack_spins, offer.price, level);
                var says = offer.info_panel / 100.0;
                var holds = $"{offer.asset_name} at level {level + 1} says {says:P0} and holds {coins:P0} of the coins and {spins:P0} of the spins";
                // With a label of 50, a spins offer must hold at least 1.5 times the spins the
                // money buys. Other offers need the full coins and 0.49 of the spins, the 0.01
                // being tolerance.
                Assert.True(offer.so_type == SpecialOfferType.Spins ? spins >= 1 + says : coins >= 1 && spins >= says - 0.01, holds);

                // Who buys everything must not run through the game; the newcomers' is sold once.
                Assert.True(coins + spins < 1 + says + (isForNewcomers ? 1.5 : 0.4), holds);
            }
        }
    }

    private static List<StoreOffer> Packs(OfferCategory category) =>
        [.. Settings.store_offers.Where(offer => offer.category_id == category && offer.location == StoreOfferLocation.Store).OrderBy(offer => offer.price)];

    private static double Amount(StoreOffer pack, int level) => pack.category_id == OfferCategory.StorePack_coins
        ? Settings.reward_coins.Find(row => row.id == pack.entity_id)!.data[level]
        : Settings.reward_spins.Find(row => row.id == pack.entity_id)!.data[level];

    /// <summary>What that money buys in the store; between two packs in proportion.</summary>
    private static double For(OfferCategory category, ulong price, int level)
    {
        // The first pack at least as dear as the price is the upper neighbour. For packs at 200
        // and 500 holding 100 and 400, a price of 300 gives a share of one third and an amount of
        // 200. A price up to the cheapest pack's gets that pack's amount; one above the dearest
        // finds no index and throws.
        var packs = Packs(category);
        var next = packs.FindIndex(pack => pack.price >= price);
        var (smaller, larger) = (packs[Math.Max(0, next - 1)], packs[next]);
        // The smaller pack costs less than the price whenever the two differ, so the unsigned
        // subtraction can't wrap.
        var share = smaller == larger ? 0 : (price - smaller.price) / (double)(larger.price - smaller.price);
        return Amount(smaller, level) + ((Amount(larger, level) - Amount(smaller, level)) * share);
    }
}
