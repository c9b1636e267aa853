/*
 * Turns the settings JSON into typed records and back. Text enters through a Parse overload, which
 * shares Options with ToJson; later steps then fill what the JSON does not carry, such as
 * extraBuildingPrices from the levels. bitStorageIdToMask needs no such step: each instance builds
 * its 64 masks itself, so index 3 holds 8. Enums such as ChestType travel as numbers, so
 * renumbering a member changes what existing documents mean.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.GameData;

/// <summary>
/// The game-design settings, one JSON object. Property names are the document's keys to the letter;
/// a key that is missing leaves the value given here.
/// </summary>
public class SettingsDocument
{
    /// <summary>
    /// With this flag an explicit null for a non-nullable property throws a JsonException instead
    /// of replacing the default. It does not check list elements, so "levels": [null] still gets
    /// through. One shared instance also lets the serializer reuse the type metadata it caches
    /// there.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new()
    {
        RespectNullableAnnotations = true,
    };

    public int destroy_timer_value { get; set; }
    public int client_pause_min_time { get; set; }
    public int fl_send_gift_time_delay { get; set; }
    public int fl_send_card_time_delay { get; set; }
    public int fl_send_back_gift_time_delay { get; set; }
    public int fl_send_back_card_time_delay { get; set; }
    public int fl_send_card_amount_per_time { get; set; }
    public int fb_reminder_time { get; set; }
    public int raid_attempts_count { get; set; }
    public int helper_time { get; set; }
    public int spins_add_time { get; set; }
    public int spins_add_amount { get; set; }
    public int spins_max_amount { get; set; }
    /// <summary>
    /// A missing key leaves 0 and not a neutral 1; the same holds for multiplier_raid and
    /// multiplier_raid_bag5.
    /// </summary>
    public double multiplier_price_to_fix_building { get; set; }
    public float sm_min_time { get; set; }
    public float sm_min_spin_time { get; set; }
    public float sm_max_spin_time { get; set; }
    public bool save_test_purchases { get; set; }
    public float multiplier_raid { get; set; }
    public float multiplier_raid_bag5 { get; set; }
    /// <summary>
    /// Parse does not link these to the offers; product_key is set from this list in a later step.
    /// </summary>
    public List<ProductKey> product_keys { get; set; } = [];
    public List<StoreOffer> store_offers { get; set; } = [];
    public List<CoinsReward> reward_coins { get; set; } = [];
    public List<SpinsReward> reward_spins { get; set; } = [];
    public List<Chest> chests { get; set; } = [];
    public List<Collection> collections { get; set; } = [];
    /// <summary>
    /// Rows are found by position, so their order matters. CoinRounding.GetCoinsRewardMultipliyer
    /// clamps its index: with 3 rows, index 7 reads row 2 and −1 reads row 0, while an empty list
    /// gives a factor of 1.
    /// </summary>
    public List<Level> levels { get; set; } = [];
    public List<World> worlds { get; set; } = [];

    /// <summary>Not configuration: filled from the levels once the document is in use.</summary>
    [JsonIgnore]
    public List<int> extraBuildingPrices { get; set; } = [];

    public SingleUReward reward_upgrade_bundles { get; set; } = new();
    public SingleUReward reward_end_of_spins { get; set; } = new();
    public int missing_resources_coins_amount { get; set; }
    public int missing_resources_time_delay { get; set; }
    /// <summary>
    /// A byte, like the three hint values after it: a number outside 0 to 255, such as 256, makes
    /// Parse throw.
    /// </summary>
    public byte enough_coins_hint_spins_value { get; set; }
    public byte enough_coins_hint_waiting_time { get; set; }
    public byte max_number_for_show_low_on_coins_hint { get; set; }
    public byte max_number_for_show_enough_coins_hint { get; set; }
    public SingleUReward reward_daily_quest { get; set; } = new();
    public List<Daily_quest> daily_quests { get; set; } = [];
    public bool daily_quest_enabled { get; set; }
    public int daily_quest_start_level_trigger { get; set; }
    public bool rewards_calendar_enabled { get; set; }
    public int level_rewards_calendar { get; set; }
    public List<RewardCalendarProgress> rewards_calendar_main_progress { get; set; } = [];
    public List<SingleUReward> rewards_calendar_weeks_progress { get; set; } = [];
    public List<HelperData> helpers_list { get; set; } = [];
    public List<Friction> slots_friction { get; set; } = [];
    public SingleUReward reward_fb_connect { get; set; } = new();
    public SingleUReward reward_refferal { get; set; } = new();
    public int level_main_fuel_bar { get; set; }
    public int level_event_main_fuel_bar { get; set; }
    public int current_main_fuel_bar { get; set; }
    public List<MainFuelBar> main_fuel_bars { get; set; } = [];
    public List<AdPlacement> ad_placement { get; set; } = [];
    /// <summary>
    /// A coupon's running event is looked up by event_key while playing, so the keys in both lists
    /// must agree.
    /// </summary>
    public List<GameEvent> events { get; set; } = [];
    public List<GameTournament> tournaments { get; set; } = [];
    public List<GameIsland> islands { get; set; } = [];
    public List<Coupon> coupons { get; set; } = [];
    public List<SpecialOffer> special_offers { get; set; } = [];
    public List<FollowFBInsta> follow_fb_insta { get; set; } = [];
    public string slot_xbets_regular { get; set; } = "";
    public List<XBet> slot_xbets { get; set; } = [];
    public List<AdPlacementNetworkPriority> ad_placement_network_priority { get; set; } = [];
    public int ad_max_days_after_registration { get; set; }
    public int ad_days_after_last_purchase { get; set; }
    public List<FriendTargetChance> sm_friend_attack_chance { get; set; } = [];
    public List<FriendTargetChance> sm_friend_raid_chance { get; set; } = [];
    public List<int> sm_active_friend_attack_chance { get; set; } = [];
    public List<int> sm_active_friend_raid_chance { get; set; } = [];
    public int level_daily_bonus { get; set; }
    public List<DailyBonusData> regular_daily_bonus { get; set; } = [];
    public List<DailyBonusData> payed_daily_bonus { get; set; } = [];
    public List<PushRewardData> push_rewards { get; set; } = [];
    public List<RewardLink> reward_links { get; set; } = [];

    /// <summary>
    /// In the document a Slots row keeps kind, amount and targetIconAmount in the same array as its
    /// cells; the default mapping would read them all as ESlot cells.
    /// </summary>
    [JsonConverter(typeof(SlotsBalancesConverter))]
    public List<SlotsBalance> slots_balances_array { get; set; } = [];

    /// <summary>Mask of each bit of a bit-storage word.</summary>
    [JsonIgnore]
    public List<ulong> bitStorageIdToMask { get; set; } = [.. Enumerable.Range(0, 64).Select(i => 1UL << i)];

    public List<Balance> sm_balance_multiplier { get; set; } = [];

    /// <summary>Not configuration: the shop's own offset of its current regular offer.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long hjbzsfgvbki { get; set; }

    /// <exception cref="JsonException">The text is no settings document.</exception>
    public static T Parse<T>(string text)
        where T : SettingsDocument =>
        JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException("The settings document is empty.");

    /// <summary>
    /// Reads the base type; a derived settings class goes through the generic overload. "{}" gives
    /// an instance with all defaults, while the JSON text "null" ends in the JsonException thrown
    /// there.
    /// </summary>
    public static SettingsDocument Parse(string text) => Parse<SettingsDocument>(text);

    /// <summary>
    /// Serializes by the declared type, so properties that a derived class adds are not written.
    /// The two lists under a plain JsonIgnore are left out as well, and hjbzsfgvbki appears only
    /// when it is not 0.
    /// </summary>
    public string ToJson() => JsonSerializer.Serialize(this, typeof(SettingsDocument), Options);
}
