using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>The newcomer's offer runs while he is at these levels; later ones see it too small, never too large.</summary>
    private const int LastNewcomerLevel = 12;

    /// <summary>Up to this level the hint about the last spins still sells some.</summary>
    private const int LastSpinsLevel = 7;

    /// <summary>Each beats the shelf at a glance: the coins of a pack as dear, as much more in spins as it says, and a capsule.</summary>
    private static readonly Deal[] Deals =
    [
        new("Offer_Regular_3", SpecialOfferType.Regular, 1999, ChestType.epic, 0.35, 3, 48),
        new("Offer_Regular_2", SpecialOfferType.Regular, 999, ChestType.rare, 0.35, 2, 48),
        new("Offer_Regular_1", SpecialOfferType.Regular, 499, ChestType.common, 0.4, 1, 48),
        new("Offer_FirstTime", SpecialOfferType.FirstTime, 499, ChestType.rare, 1, 1000, 72),
        new("Offer_Spins", SpecialOfferType.Spins, 599, null, 0.5, 0, 24),
        new("Offer_Weekend", SpecialOfferType.Dynamic, 999, ChestType.epic, 0.8, 100, 72, WeekendKey),
        new("Offer_Feast", SpecialOfferType.MothersDay, 1499, ChestType.epic, 0.8, 200, 48, FeastKey),
    ];

    /// <summary>Spins are worth less with each level, so most offers are made anew for every few, and for each of the first.</summary>
    private static void AddSpecialOffers(SettingsDocument settings)
    {
        const int band = 5;
        int[] bands = [.. Enumerable.Range(0, settings.levels.Count).Where(level => level < FirstSteps.Length || level % band == FirstSteps.Length)];
        for (var i = 0; i < Deals.Length; i++)
        {
            var deal = Deals[i];

            // Of the newcomer's offers, and of those for the last spins, the client takes the first for everybody.
            var parts = deal.Type switch
            {
                SpecialOfferType.FirstTime => [(1, LastNewcomerLevel)],
                SpecialOfferType.Spins => [(0, LastSpinsLevel)],
                _ => bands.Zip([.. bands[1..], settings.levels.Count]),
            };
            foreach (var (from, to) in parts)
            {
                AddDeal(settings, i, from, to);
            }
        }
    }

    /// <param name="from">First level of the band.</param>
    /// <param name="to">The level after its last.</param>
    private static void AddDeal(SettingsDocument settings, int index, int from, int to)
    {
        var deal = Deals[index];
        var goods = Fill(settings, deal, from, to);
        var key = $"velmora.{deal.Asset.ToLowerInvariant()}_{from + 1}";
        settings.special_offers.Add(new SpecialOffer
        {
            id = settings.special_offers.Count + 1,
            key = key,
            level_min = from + 1,
            level_max = deal.Type is SpecialOfferType.FirstTime or SpecialOfferType.Spins || to == settings.levels.Count ? Never : to,
            price = (ulong)deal.Cents,
            product_key_id = AddProductKey(settings, key, deal.Cents),

            // Of an event's offers the client shows the one that sorts first, and looks at the lower end of its levels only.
            priority = deal.Priority + (deal.Event.Length > 0 ? from : 0),
            asset_name = deal.Asset,
            info_panel = (sbyte)Math.Round(100 * deal.Bonus),
            so_type = deal.Type,
            item1_asset_name = "Large-Package",
            item2_asset_name = "Large-Spins-Packet",
            item3_asset_name = (deal.Capsule ?? ChestType.common) + "chest",
            ureward = goods,
            param1 = deal.Type == SpecialOfferType.Spins ? LastSpinsLevel : 0,
            complete_slot = BitStorageSlot.complete_slot_type_so,

            // Regular offers come round again, so nothing marks them as done.
            complete_mask = deal.Type is SpecialOfferType.Regular or SpecialOfferType.Spins ? 0 : 1UL << index,
            time_delay = (ulong)(deal.Hours * Hour),
            event_key = deal.Event,
        });
    }

    private static UReward Fill(SettingsDocument settings, Deal deal, int from, int to)
    {
        var share = AtPrice(deal.Cents, static pack => Packs[pack].Share);
        int SpinsFor(double part) => (int)Math.Ceiling(SpinsAt(to - 1) * share * part);
        if (deal.Capsule is not { } type)
        {
            return Spins(SpinsFor(1 + deal.Bonus));
        }

        var coins = 1ul;
        while (Enumerable.Range(from, to - from).Any(level =>
            CoinRounding.GetRoundedValue(coins, settings.levels[level].coin_rewards_multiplier)
                < Math.Max(Cost(level) * share * 1.01, AtPrice(deal.Cents, pack => settings.reward_coins[pack].data[level]))))
        {
            coins++;
        }

        return Capsule(type, coins, SpinsFor(deal.Bonus));
    }

    /// <summary>What the pack of a price holds. Between the prices of two packs it lies between what they hold.</summary>
    private static double AtPrice(int cents, Func<int, double> of)
    {
        var larger = Array.FindLastIndex(Packs, pack => pack.Cents >= cents);
        var smaller = Math.Min(larger + 1, Packs.Length - 1);
        return Packs[larger].Cents == cents ? of(larger)
            : of(smaller) + ((of(larger) - of(smaller)) * (cents - Packs[smaller].Cents) / (Packs[larger].Cents - Packs[smaller].Cents));
    }

    /// <param name="Bonus">What it holds beyond a pack: 1 is as much again.</param>
    private sealed record Deal(
        string Asset,
        SpecialOfferType Type,
        int Cents,
        ChestType? Capsule,
        double Bonus,
        int Priority,
        int Hours,
        string Event = "");
}
