using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>
    /// What a pack holds is a share of one location, in coins or in spins: purchases are free here, and the game
    /// has to last. The larger the pack, the more for a dollar; the largest takes what the trial card pays in a day.
    /// </summary>
    private static readonly (string Name, int Cents, double Share, sbyte Badge)[] Packs =
    [
        ("XXLarge", 2999, 0.5, 2), ("XLarge", 1999, 0.3, 0), ("Large", 999, 0.135, 3),
        ("Medium", 599, 0.075, 0), ("Small", 399, 0.046, 0), ("XSmall", 199, 0.021, 0),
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
            data = [.. settings.levels.Select(row => (ulong)Round(row.building_prices.Sum(steps => steps.Sum(price => (long)price)) * pack.Share))],
        }));
        settings.reward_spins.AddRange(Packs.Select((pack, i) => new SpinsReward
        {
            id = i + 1,
            title = pack.Name,
            data = [.. settings.levels.Select((_, level) => 5 * (long)Math.Ceiling(FirstEffort * Effort(level) * pack.Share / 5))],
        }));

        AddBarter(settings);

        var pick = AddOffer(settings, "DailyBonus-Pick", 199, 1, 0, OfferCategory.StorePack_coins, SettingRewardEntityType.daily_bonus_payed, 0);
        pick.location = StoreOfferLocation.DailyBonusButton;
        pick.type = EIAPProductDataType.in_real_currency;

        AddSpecialOffers(settings);
    }

    private static void AddPacks(SettingsDocument settings, string suffix, OfferCategory category, SettingRewardEntityType kind)
    {
        for (var i = 0; i < Packs.Length; i++)
        {
            var (name, cents, _, badge) = Packs[i];
            AddOffer(settings, name + suffix, cents, Packs.Length - i, badge, category, kind, i + 1);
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

    private static void AddSpecialOffers(SettingsDocument settings)
    {
        (string Asset, SpecialOfferType Type, int Cents, int Priority, UReward Reward, string Key, int Hours)[] offers =
        [
            ("Offer_Regular_3", SpecialOfferType.Regular, 1999, 3, Capsule(ChestType.epic, coins: 600, spins: 90), "", 48),
            ("Offer_Regular_2", SpecialOfferType.Regular, 999, 2, Capsule(ChestType.rare, coins: 400, spins: 60), "", 48),
            ("Offer_Regular_1", SpecialOfferType.Regular, 499, 1, Capsule(ChestType.common, coins: 200, spins: 40), "", 48),
            ("Offer_FirstTime", SpecialOfferType.FirstTime, 199, 10, Capsule(ChestType.epic, coins: 300, spins: 60), "", 72),
            ("Offer_Spins", SpecialOfferType.Spins, 299, 0, Spins(50), "", 24),
            ("Offer_Weekend", SpecialOfferType.Dynamic, 999, 5, Capsule(ChestType.epic, coins: 500, spins: 80), WeekendKey, 72),
            ("Offer_Feast", SpecialOfferType.MothersDay, 1499, 6, Capsule(ChestType.epic, coins: 650, spins: 100), FeastKey, 48),
        ];
        foreach (var (asset, type, cents, priority, reward, key, hours) in offers)
        {
            var index = settings.special_offers.Count;
            var name = "velmora." + asset.ToLowerInvariant();
            settings.special_offers.Add(new SpecialOffer
            {
                id = index + 1,
                key = name,
                level_min = 1,
                level_max = Never,
                price = (ulong)cents,
                product_key_id = AddProductKey(settings, name, cents),
                priority = priority,
                asset_name = asset,
                info_panel = 50,
                so_type = type,
                item1_asset_name = "Large-Package",
                item2_asset_name = "Large-Spins-Packet",
                item3_asset_name = (ChestType)Math.Max(0, reward.chest_id - 1) + "chest",
                ureward = reward,
                param1 = type == SpecialOfferType.Spins ? 20 : 0,
                complete_slot = BitStorageSlot.complete_slot_type_so,

                // Regular offers come round again, so nothing marks them as done.
                complete_mask = type is SpecialOfferType.Regular or SpecialOfferType.Spins ? 0 : 1UL << index,
                time_delay = (ulong)(hours * Hour),
                event_key = key,
            });
        }
    }
}
