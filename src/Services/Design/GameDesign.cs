/*
 * Builds the whole settings document in one pass: Create sets the plain figures, then each Add
 * step appends its tables to the same document. The steps share that document, so their order
 * matters where one reads what another wrote. The small reward helpers at the end are used by
 * those steps.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// Makes the settings document from compact tables. Tune the game here: prices, chances, rewards, the schedule.
/// </summary>
public static partial class GameDesign
{
    /// <summary>
    /// In seconds, because the schedule adds multiples of it to Unix time.
    /// </summary>
    private const int Hour = 3600;
    private const int Day = 24 * Hour;

    /// <summary>A level no player reaches.</summary>
    private const int Never = 1000;

    /// <param name="now">The schedule of live events covers the weeks around this moment.</param>
    public static SettingsDocument Create(DateTimeOffset now)
    {
        var settings = new SettingsDocument
        {
            destroy_timer_value = 300,
            client_pause_min_time = 1800,
            fb_reminder_time = 20 * 60,
            fl_send_gift_time_delay = 20 * Hour, // Who comes at the same hour every day never waits.
            fl_send_card_time_delay = Day,
            fl_send_back_gift_time_delay = 2 * Day,
            fl_send_back_card_time_delay = 2 * Day,
            fl_send_card_amount_per_time = 3,
            raid_attempts_count = 1,
            multiplier_raid = 0.5f,
            helper_time = 4 * Hour,
            spins_add_time = 600,
            spins_add_amount = 5,
            spins_max_amount = 50,
            sm_min_time = 1,
            sm_min_spin_time = 1,
            sm_max_spin_time = 3,
            multiplier_price_to_fix_building = 0.25,
            missing_resources_coins_amount = 20_000,
            missing_resources_time_delay = 2 * Day,
            enough_coins_hint_spins_value = 10,
            enough_coins_hint_waiting_time = 5,
            max_number_for_show_low_on_coins_hint = 3,
            max_number_for_show_enough_coins_hint = 3,
            level_daily_bonus = 1,
            level_main_fuel_bar = 3,
            level_event_main_fuel_bar = 5,
            daily_quest_enabled = true,
            daily_quest_start_level_trigger = 2,
            rewards_calendar_enabled = true,
            level_rewards_calendar = 1,
            save_test_purchases = true,
            ad_max_days_after_registration = 30,
            ad_days_after_last_purchase = 14,
        };

        // Must come before AddStore, which makes one coin and one spin figure for each entry in
        // settings.levels; with no levels, those lists would be empty and no potion or capsule
        // would be on offer.
        AddWorlds(settings);
        AddSlots(settings);
        AddRewards(settings);
        AddStore(settings);
        AddFriendsAndAdverts(settings);
        AddLiveEvents(settings);
        // The only step that depends on the moment: it adds five weeks of 14 events, 70 in all,
        // and gives the same ones throughout a week.
        AddSchedule(settings, now);
        return settings;
    }

    private static UReward Coins(ulong raw, int spins = 0) => new() { coins = raw, spins = spins };

    private static UReward Spins(int spins) => new() { spins = spins };

    /// <summary>
    /// Takes the enum's value as it is, so potions count from 0, unlike capsules.
    /// </summary>
    private static UReward Potions(PotionType type, int amount) => new() { potion_type = type, potion_amount = amount };

    /// <summary>
    /// Capsule ids are the enum's value plus one, as in complete_reward_id and the store's goods;
    /// change all three together.
    /// </summary>
    private static UReward Capsule(ChestType type, ulong coins = 0, int spins = 0) =>
        new() { chest_id = (int)type + 1, chest_amount = 1, coins = coins, spins = spins };
}
