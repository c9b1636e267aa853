using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>
    /// What a pack holds is a multiple of what one location of the long road takes, in coins or in spins. The larger the pack, the
    /// more for a dollar. Purchases are free here, and the game has to last: the largest takes what the trial card pays in a week.
    /// </summary>
    private static readonly (string Name, int Cents, double Share, sbyte Badge)[] Packs =
    [
        ("XXLarge", 2999, 3.2, 2), ("XLarge", 1999, 2, 0), ("Large", 999, 0.93, 3),
        ("Medium", 599, 0.52, 0), ("Small", 399, 0.325, 0), ("XSmall", 199, 0.15, 0),
    ];

    private static void AddStore(SettingsDocument settings)
    {
        // Coins first, then spins: other screens know the packs by their position.
        AddPacks(settings, "-Package", OfferCategory.StorePack_coins, SettingRewardEntityType.coins);
        AddPacks(settings, "-Spins-Packet", OfferCategory.StorePack_spins, SettingRewardEntityType.spins);
        settings.reward_coins.AddRange(Packs.Select((pack, i) => new CoinsReward
        {
            id = i + 1,
            title = pack.Name,
            data = [.. settings.levels.Select((_, level) => (ulong)RoundLarge(Cost(level) * pack.Share))],
        }));
        settings.reward_spins.AddRange(Packs.Select((pack, i) => new SpinsReward
        {
            id = i + 1,
            title = pack.Name,
            data = [.. settings.levels.Select((_, level) => SpinsIn(i, level))],
        }));

        AddBarter(settings);

        var pick = AddOffer(settings, "DailyBonus-Pick", 99, 1, 0, OfferCategory.StorePack_coins, SettingRewardEntityType.daily_bonus_payed, 0);
        pick.location = StoreOfferLocation.DailyBonusButton;
        pick.type = EIAPProductDataType.in_real_currency;

        AddSpecialOffers(settings);
    }

    /// <summary>Whole spins are coarse in a small pack: it gets one less where it would else be the better buy.</summary>
    private static long SpinsIn(int pack, int level)
    {
        var spins = (long)Math.Round(SpinsAt(level) * Packs[pack].Share);
        return pack == 0 ? spins : Math.Min(spins, ((SpinsIn(pack - 1, level) * Packs[pack].Cents) - 1) / Packs[pack - 1].Cents);
    }

    private static void AddPacks(SettingsDocument settings, string suffix, OfferCategory category, SettingRewardEntityType kind)
    {
        // The smallest stand first on the shelf: a player who is short of something is offered the first that covers it.
        for (var i = 0; i < Packs.Length; i++)
        {
            var (name, cents, _, badge) = Packs[i];
            AddOffer(settings, name + suffix, cents, i, badge, category, kind, i + 1);
        }
    }

    /// <summary>
    /// Potions and capsules cost coins, dearer in each band of levels. A capsule costs more than the coins in it and
    /// those its spins win, or buying and spinning would go on for ever.
    /// </summary>
    private static void AddBarter(SettingsDocument settings)
    {
        const int band = 5;
        (string Asset, int Price, OfferCategory Category, SettingRewardEntityType Kind, int Id)[] goods =
        [
            ("commonchest", 750_000, OfferCategory.StorePack_capsule, SettingRewardEntityType.chest, 1),
            ("rarechest", 1_250_000, OfferCategory.StorePack_capsule, SettingRewardEntityType.chest, 2),
            ("epicchest", 2_200_000, OfferCategory.StorePack_capsule, SettingRewardEntityType.chest, 3),
            ("Potion_Common", 150_000, OfferCategory.StorePack_food, SettingRewardEntityType.potion, 0),
            ("Potion_Rare", 270_000, OfferCategory.StorePack_food, SettingRewardEntityType.potion, 1),
            ("Potion_Epic", 480_000, OfferCategory.StorePack_food, SettingRewardEntityType.potion, 2),
        ];
        foreach (var (asset, price, category, kind, id) in goods)
        {
            for (var from = 0; from < settings.levels.Count; from += band)
            {
                var offer = AddOffer(settings, asset, Round(price * Worth(from)), 10 - id, 0, category, kind, id, $"_{from + 1}");
                offer.type = EIAPProductDataType.in_game_currency;
                offer.level_min = from + 1;
                offer.level_max = from + band >= settings.levels.Count ? Never : from + band;
                offer.ureward = kind == SettingRewardEntityType.chest
                    ? new UReward { chest_id = id, chest_amount = 1 }
                    : Potions((PotionType)id, 1);
            }
        }
    }

    private static StoreOffer AddOffer(
        SettingsDocument settings,
        string asset,
        int price,
        int priority,
        sbyte badge,
        OfferCategory category,
        SettingRewardEntityType kind,
        int entity,
        string suffix = "")
    {
        var offer = new StoreOffer
        {
            id = settings.store_offers.Count + 1,
            key = "velmora." + asset.ToLowerInvariant().Replace('-', '_') + suffix,
            level_min = 0,
            level_max = Never,
            price = (ulong)price,
            priority = priority,
            asset_name = asset,
            info_panel = badge,
            category_id = category,
            entity_type = kind,
            entity_id = entity,
        };
        if (suffix.Length == 0)
        {
            offer.product_key_id = AddProductKey(settings, offer.key, price);
        }

        settings.store_offers.Add(offer);
        return offer;
    }

    private static int AddProductKey(SettingsDocument settings, string key, int cents)
    {
        var id = settings.product_keys.Count + 1;
        settings.product_keys.Add(new ProductKey
        {
            id = id,
            title = key,
            apple_ios = key,
            android = key,
            webgl = key,
            apple_ios_price = cents / 100.0,
            android_price = cents / 100.0,
            webgl_price = cents / 100.0,
        });
        return id;
    }
}
