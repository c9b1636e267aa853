/*
 * Fills the settings with what players are given: capsules, statue packs, single rewards, the
 * calendar, daily bonus cards, quests and fuel bars. AddRewards is the way in; it appends rows
 * made by CreateChest, CreateBonusCards and CreateFuelBar, and leaves the quests to AddQuests.
 * Many ids come from a row's position or its type's number, so the order of the tables is part of
 * the data. Lists are appended to and not cleared, so it should run once for a settings document.
 */
using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>Stars that open each statue pack.</summary>
    private static readonly int[] PackStars = [0, 30, 90, 170, 270, 400];

    /// <summary>Rarity of the twelve statues of every pack. The client's pictures show rarity + 1 stars.</summary>
    private static readonly StatuesType[] PackCards =
    [
        StatuesType.common, StatuesType.common, StatuesType.common, StatuesType.common, StatuesType.common,
        StatuesType.rare, StatuesType.rare, StatuesType.rare,
        StatuesType.epic, StatuesType.epic,
        StatuesType.legendary, StatuesType.mythic,
    ];

    /// <summary>The title of the capsule that friends send.</summary>
    public const string FriendsCapsule = "friendchest";

    // Raw coins are small on purpose: the level's factor of some ten thousand makes them big, and rounds them up to full
    // hundred thousands from 51 on, to half millions from 200 on, which would be a fortune at the first locations.
    private static void AddRewards(SettingsDocument settings)
    {
        // After the type come coins, spins, statues, their lowest and highest rarity, the chance
        // and rarity of the specific statue, then the number and highest type of potions.
        // CreateChest takes id and title from the type, so the last row, a second common one, must
        // replace both or it would clash with the first.
        settings.chests.AddRange(
        [
            CreateChest(ChestType.common, 5, 10, 2, StatuesType.common, StatuesType.rare, 10, StatuesType.rare, 0, PotionType.common),
            CreateChest(ChestType.rare, 9, 15, 3, StatuesType.common, StatuesType.epic, 20, StatuesType.epic, 1, PotionType.common),
            CreateChest(ChestType.epic, 19, 25, 4, StatuesType.common, StatuesType.epic, 35, StatuesType.legendary, 1, PotionType.rare),
            CreateChest(ChestType.legendary, 30, 40, 5, StatuesType.rare, StatuesType.legendary, 50, StatuesType.legendary, 2, PotionType.rare),
            CreateChest(ChestType.mythic, 50, 60, 6, StatuesType.rare, StatuesType.mythic, 70, StatuesType.mythic, 2, PotionType.epic),
            CreateChest(ChestType.support, 40, 50, 4, StatuesType.common, StatuesType.epic, 30, StatuesType.epic, 1, PotionType.rare),

            // Small, for many may come in a day. It looks like a common one.
            CreateChest(ChestType.common, 2, 4, 1, StatuesType.common, StatuesType.rare, 5, StatuesType.rare, 0, PotionType.common) with { id = 7, title = FriendsCapsule },
        ]);

        // A pack's number is its position in PackStars, and a card's id its position in PackCards,
        // so card ids repeat from pack to pack. Legendary and mythic cards cannot be given away,
        // which leaves ten giftable ones of twelve. The capsule goes up one type with each pack,
        // and Min stops it at mythic; spins grow from 50 for pack 0 to 175 for pack 5.
        settings.collections.AddRange(PackStars.Select((stars, pack) => new Collection
        {
            pack_id = pack,
            stars_to_unlock = stars,
            cards = [.. PackCards.Select((type, id) => new Card { id = id, type = (int)type, giftable = type <= StatuesType.epic })],
            ureward = Capsule((ChestType)Math.Min((int)ChestType.mythic, 1 + pack), coins: 40, spins: 50 + (25 * pack)),
        }));

        // These five rewards are single objects that the settings already hold, so they are
        // replaced and not appended.
        settings.reward_upgrade_bundles.ureward = Spins(15);
        settings.reward_end_of_spins.ureward = Spins(50);
        settings.reward_daily_quest.ureward = Coins(5, spins: 5) with { potion_amount = 1, statue_amount = 1 };
        settings.reward_fb_connect.ureward = Coins(30, spins: 50);
        settings.reward_refferal.ureward = Coins(20, spins: 40);
        settings.push_rewards.AddRange(
        [
            new PushRewardData { id = 1, ureward = Coins(19, spins: 20) },
            new PushRewardData { id = 2, ureward = Coins(40, spins: 40) },
        ]);

        // A day's card shows coins, spins or a capsule, and nothing else.
        UReward[] week = [Spins(10), Coins(6), Spins(15), Capsule(ChestType.common), Coins(19), Spins(20), Capsule(ChestType.rare)];
        // The seven rows get no day number here, unlike the progress rows below, so only their
        // order tells the days apart.
        settings.rewards_calendar_weeks_progress.AddRange(week.Select(reward => new SingleUReward { ureward = reward }));
        settings.rewards_calendar_main_progress.AddRange(
        [
            new RewardCalendarProgress { day = 3, ureward = Coins(5, spins: 10), asset_name = "gift_1" },
            new RewardCalendarProgress { day = 7, ureward = Coins(9, spins: 15), asset_name = "gift_2" },
            new RewardCalendarProgress { day = 14, ureward = Capsule(ChestType.rare, coins: 5, spins: 10), asset_name = "gift_3" },
            new RewardCalendarProgress { day = 30, ureward = Capsule(ChestType.mythic, coins: 19, spins: 20), asset_name = "gift_4" },
        ]);

        // The paid table is the free one with its amounts doubled: 20 spins become 40, and one
        // potion becomes two.
        settings.regular_daily_bonus.AddRange(CreateBonusCards(1));
        settings.payed_daily_bonus.AddRange(CreateBonusCards(2));

        AddQuests(settings);
        // This is the id of the first bar below. The other bars belong to events, whose number is
        // one less than the bar's id: bar 2 goes with "fuel_1".
        settings.current_main_fuel_bar = 1;
        settings.main_fuel_bars.AddRange(
        [
            CreateFuelBar(1, ESlot.attack, "", 30, 50, 75, 100, 130, 165),
            CreateFuelBar(2, ESlot.coin_pack, FuelKey + "1", 10, 15, 25, 35, 45, 55, 65),
            CreateFuelBar(3, ESlot.loot, FuelKey + "2", 20, 30, 45, 60, 75, 95, 120),
            CreateFuelBar(4, ESlot.spin, FuelKey + "3", 15, 20, 30, 40, 50, 65, 80),
        ]);
    }

    /// <summary>
    /// The statue count is a range of two, so 4 means 4 or 5. The specific statue may be one rarity
    /// above the one given, which relies on StatuesType having no gaps: epic becomes epic to
    /// legendary. Mythic is the last value and stays as it is, since one more would be no rarity at
    /// all. Potions range from common up to the given type.
    /// </summary>
    private static Chest CreateChest(
        ChestType type,
        ulong coins,
        int spins,
        int statues,
        StatuesType from,
        StatuesType to,
        int specialChance,
        StatuesType special,
        int potions,
        PotionType potion) => new()
        {
            id = (int)type + 1,
            title = type + "chest",
            type = type,
            coins = coins,
            spins = spins,
            number_of_statues_min = statues,
            number_of_statues_max = statues + 1,
            type_of_statues_min = from,
            type_of_statues_max = to,
            chanse_for_specific_statue = specialChance,
            number_of_specific_statues = 1,
            type_of_specific_statues_min = special,

            // Now and then a rarer one: no pack is full without its rarest statue.
            type_of_specific_statues_max = special == StatuesType.mythic ? special : special + 1,
            number_of_potions = potions,
            type_of_potions_min = PotionType.common,
            type_of_potions_max = potion,
        };

    /// <summary>Nine: three rows of three on the table, the best card in the middle.</summary>
    private static IEnumerable<DailyBonusData> CreateBonusCards(int worth)
    {
        (string Look, UReward Reward)[] cards =
        [
            ("common_coins", Coins((ulong)(4 * worth))),
            ("common_spins", Spins(20 * worth)),
            ("common_potion", Potions(PotionType.common, worth)),
            ("common_statue", new UReward { statue_type = StatuesType.rare, statue_amount = worth }),
            ("gold_coins", Coins((ulong)(40 * worth))),
            ("common_spins", Spins(25 * worth)),
            ("common_coins", Coins((ulong)(18 * worth))),
            ("gold_spins", Spins(50 * worth)),
            ("common_coins", Coins((ulong)(9 * worth))),
        ];
        // Ids run from 0 to 8 by position, so moving a card changes its id too; the best coins
        // card is number 4.
        return cards.Select((card, i) => new DailyBonusData { id = i, asset_name = card.Look, ureward = card.Reward });
    }

    /// <summary>
    /// Rewards repeat in threes: spins, coins, a potion. For sections 0 to 6 that is 10 spins, 9
    /// coins, a common potion, 19 spins, 19 coins, a rare potion and 28 spins. A bar of six
    /// sections thus ends on the rare potion, and one of seven on the spins.
    /// </summary>
    private static MainFuelBar CreateFuelBar(int id, ESlot target, string eventKey, params int[] sections) => new()
    {
        id = id,
        target = target,
        event_key = eventKey,
        sections = [.. sections.Select((amount, i) => new MainFuelBarSection
        {
            amount = amount,
            ureward = (i % 3) switch
            {
                0 => Spins(10 + (3 * i)),
                1 => Coins(i > 1 ? 19ul : 9ul),
                _ => Potions(i > 4 ? PotionType.rare : PotionType.common, 1),
            },
        })],
    };

    /// <summary>
    /// An amount of 0 marks a quest that is done or not done, with nothing to count.
    /// </summary>
    private static void AddQuests(SettingsDocument settings)
    {
        (QuestType Type, int Amount, UReward Reward)[] quests =
        [
            (QuestType.daily_quest_type_sm_spins, 40, Spins(5)),
            (QuestType.daily_quest_type_sm_spins, 80, Coins(9)),
            (QuestType.daily_quest_type_attack, 3, Spins(5)),
            (QuestType.daily_quest_type_attack, 6, Coins(9)),
            (QuestType.daily_quest_type_upgrade, 3, Spins(5)),
            (QuestType.daily_quest_type_upgrade, 6, Coins(9)),
            (QuestType.daily_quest_type_sm_earn_spins, 20, Coins(9)),
            (QuestType.daily_quest_type_bet_x2, 10, Spins(5)),
            (QuestType.daily_quest_type_bet_x3, 10, Coins(9)),
            (QuestType.daily_quest_type_add_stars, 5, Coins(9)),
            (QuestType.daily_quest_type_watch_ad, 0, Spins(5)),
            (QuestType.daily_quest_type_play_daily_bonus, 0, Coins(5)),
            (QuestType.daily_quest_type_statue_ask, 0, Coins(5)),
            (QuestType.daily_quest_type_use_any_helpers_potion, 0, Spins(5)),
            (QuestType.daily_quest_type_friend_invite, 0, Spins(5)),
            (QuestType.daily_quest_type_send_gift, 3, Spins(5)),
            (QuestType.daily_quest_type_receive_gift, 1, Coins(5)),
        ];
        // Three attacks become a Fill quest with param1 3, while an advert with amount 0 becomes a
        // Check quest with param1 1, so the target is never 0. Ids are positions from 1 to 17: a
        // quest put in the middle shifts the ids after it, so add new ones at the end to keep
        // them. Quests of one type share their localization key and differ by amount.
        settings.daily_quests.AddRange(quests.Select((quest, i) => new Daily_quest
        {
            id = i + 1,
            type = quest.Type,
            sub_type = quest.Amount > 0 ? QuestSubType.Fill : QuestSubType.Check,
            localization_key = quest.Type.ToString(),
            ureward = quest.Reward,
            param1 = Math.Max(1, quest.Amount),
        }));
    }
}
