namespace Velmora.Game;

/// <summary>Milestones that the attribution service hears of once in a player's life. The server keeps which; the names are the events'.</summary>
[Flags]
public enum AppsFlyerEvents : uint
{
    NAN = 0,
    sessions_3 = 1 << 0,
    deposit_1 = 1 << 1,
    deposit_2 = 1 << 2,
    complete_tutorial = 1 << 3,
    w1_complete = 1 << 4,
    w2_complete = 1 << 5,
    w3_complete = 1 << 6,
    w4_complete = 1 << 7,
    spins_stats = 1 << 8,
    ret1 = 1 << 9,
    ret3 = 1 << 10,
    ret7 = 1 << 11,
    ret14 = 1 << 12,
    ret30 = 1 << 13,
    location_lvl_5 = 1 << 14,
    location_lvl_10 = 1 << 15,
    location_lvl_15 = 1 << 16,
    location_lvl_20 = 1 << 17,
    location_lvl_25 = 1 << 18,
    location_lvl_30 = 1 << 19,
    location_lvl_35 = 1 << 20,
    location_lvl_40 = 1 << 21,
    location_lvl_45 = 1 << 22,
    location_lvl_50 = 1 << 23,
    ltv1_4 = 1 << 24,
    ltv5_9 = 1 << 25,
    ltv10_14 = 1 << 26,
    ltv15_19 = 1 << 27,
    ltv20_24 = 1 << 28,
    ltv25_29 = 1 << 29,
    ltv30_ = 1 << 30,
    dep_in_3_days = 1u << 31,
}

/// <summary>Events that the attribution service hears of every time.</summary>
public enum AppsFlyerFrequentEvents
{
    bank_press = 0,
    session_time = 1,
    level_pass = 2,
    session_per_day = 3,
}

/// <summary>Milestones that Facebook hears of once.</summary>
[Flags]
public enum FBEvents
{
    sessions_3 = 1,
    deposit_1 = 2,
    deposit_2 = 4,
    complete_tutorial = 8,
}
