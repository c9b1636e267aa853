/*
 * Works out the trigger and source texts of movement reports. Cause serves changes of coins and
 * spins, SetTriggers serves rewards, and ServerTrigger with ServerSource serve movements composed
 * by the server; SetProductType names a part of a reward and gives its balance. They read the
 * account's current location, world, bet and progress, so they must run while that state still
 * belongs to the movement. Kinds without an arm give empty texts, but an unlisted reward part
 * gives its type's name and a balance of 0.
 */
namespace Velmora.Game;

/// <summary>What caused a movement, and where, in the back office's words.</summary>
public sealed partial class Account
{
    /// <summary>
    /// A comboButton of 3 gives x3. It is read when the report is made, so the bet must not have
    /// changed since the spin.
    /// </summary>
    private string Bet => Invariant($"x{comboButton}");

    /// <summary>Of a change of coins or spins.</summary>
    private (string Trigger, string Source) Cause(IncomingValues change, EFromSubtype subtype1, uint subtype2)
    {
        // The subtype goes in by name and the number follows it: chest with 4 gives chest4. Only
        // the building and store arms use it.
        var thing = Invariant($"{subtype1}{subtype2}");
        // Only spending spins can be told as autospin: with auto spin on, a change of -3 spins
        // gives autospin, but 500 coins won by that same spin give spin. Without a game manager it
        // is spin too. In the store arm, a subtype other than chest or potion leaves the source
        // empty; gains from the store never get here, because SendAnalytics drops them first.
        return change.from switch
        {
            EFrom.building_up or EFrom.extra_building_up or EFrom.building_fix => (thing, Invariant($"location{currentLocationId}")),
            EFrom.attack => (Bet, "attack"),
            EFrom.spin or EFrom.spin_up => (Bet, change is Spins { amount: < 0 } && _gameManager is { isAutoSpin: true } ? "autospin" : "spin"),
            EFrom.store => (thing, subtype1 switch { EFromSubtype.chest => "chest", EFromSubtype.potion => "potion", _ => "" }),
            EFrom.we_are_raid => (Bet, "raid"),
            EFrom.change_view_world => ("return_for_puzzle", Invariant($"world{subtype2}")),
            EFrom.ads => ("ad", "extraspin"),
            EFrom.spin_shield => ("shields", "spin"),
            EFrom.helper => ("helper", "helper_3"),
            EFrom.spin_timer => ("timer_spins", "timer_spins_reward"),
            _ => ("", ""),
        };
    }

    /// <summary>Of a reward.</summary>
    private (string Trigger, string Source) SetTriggers(TReward reward) => reward.type switch
    {
        SettingRewardType.from_gift or SettingRewardType.from_gift_statues => ("gift", "friends"),
        SettingRewardType.puzzle_complete => (Invariant($"puzzle_complete_{(viewWorldId < 0 ? currentWorldId : viewWorldId)}"), "puzzles"),
        SettingRewardType.statues_pack_complete => (Invariant($"collection_complete{completedCollectionId}"), "collections"),
        SettingRewardType.location_complete => (Invariant($"location_{currentLocationId}"), "location_complete"),
        SettingRewardType.world_complete => (Invariant($"world_{currentWorldId}"), "world_complete"),
        SettingRewardType.fuel_bar or SettingRewardType.fuel_bar_end => ("fuelbar", "mainscene"),
        SettingRewardType.daily_bonus or SettingRewardType.daily_bonus_payed or SettingRewardType.paid_daily_bonus => ("dailybonus", "mainscene"),
        SettingRewardType.video_ads => ("ad", Core.Instance.localStorage?.user?.lastShowedPlacement.ToString() ?? ""),
        SettingRewardType.upgrade_bundles => ("bundle", Invariant($"bundle_{Core.Instance.environmentSettings.bundlesJSONVersion}")),
        SettingRewardType.end_of_spins => ("spins", "game_start"),
        SettingRewardType.missing_resources => ("coins", "return_in_game"),
        SettingRewardType.support_gift => ("tembric_capsule", "support_gifts"),
        SettingRewardType.daily_quest_reward => ("reward_bar", "daily_tasks"),
        SettingRewardType.quest_item_reward => (Invariant($"task_{last_claimed_quest_id}"), "daily_tasks"),
        SettingRewardType.reward_calendar => (Invariant($"checkpoint_{rewards_calendar_progress + 1}"), "reward_calendar"),
        SettingRewardType.weeks_reward_calendar => (Invariant($"day{rewards_calendar_weeks_progress + 1}"), "reward_calendar"),
        SettingRewardType.tournament_place => (Invariant($"place_{ReportedPlace}"), Invariant($"tournament_{ReportedTournament}")),
        SettingRewardType.Tournament_progress => (
            Invariant($"Checkpoint_{GameManager.gameSettings!.GetClaimedBoxesCount(tournamentSymbols) + 1}"), Invariant($"tournament_{tournament_id}")),
        SettingRewardType.reward_type_refferal_reward => ("referral", "referral_link"),
        SettingRewardType.reward_type_fb_connect_reward => ("connect", "tid_connect"),
        SettingRewardType.reward_type_event_island => ("complete_island_bonus", Invariant($"{currentLocationId}")),
        SettingRewardType.reward_type_push_gifts => ("push", "push_gift"),
        SettingRewardType.reward_type_reward_link => ("reward_link", "reward_link"),
        _ => ("", ""),
    };

    /// <summary>What a part of a reward is called, and how much of it the player has.</summary>
    private (string Product, ulong Balance) SetProductType(TRewardElement part) => part.type switch
    {
        ERewardElementType.coins => ("coins", coins),
        ERewardElementType.spins => ("spins", spins),
        ERewardElementType.helpers_food => (Invariant($"potion{part.id1}"), (ulong)part.amount + helpers_food.ElementAtOrDefault(part.id1)),
        ERewardElementType.collections_card => (
            Invariant($"statue_{part.id1}_{part.id2}"),
            (ulong)(part.amount + (collections.ElementAtOrDefault(part.id1)?.cards.ElementAtOrDefault(part.id2)?.amount ?? 0))),
        _ => (part.type.ToString(), 0),
    };

    /// <summary>
    /// The number completes the text where the kind needs one: Multiplier with 5 gives x5 and
    /// Helper with 2 gives helper2, while Fuelbar ignores it. The trigger is cast from a raw number
    /// on the wire, so an undefined value can arrive; it gives an empty text instead of an
    /// exception.
    /// </summary>
    private static string ServerTrigger(AnalyticsTrigger trigger, ulong about) => trigger switch
    {
        AnalyticsTrigger.Fuelbar => "fuelbar",
        AnalyticsTrigger.Multiplier => Invariant($"x{about}"),
        AnalyticsTrigger.Helper => Invariant($"helper{about}"),
        AnalyticsTrigger.Location => Invariant($"location{about}"),
        _ => "",
    };

    /// <summary>
    /// The server's number only says that it was a spin; whether it was an automatic one is known
    /// here from the game manager, which is why this method is not static. The answer reflects the
    /// moment the movement is handled, so it can differ from the moment of the spin if auto spin
    /// was switched in between.
    /// </summary>
    private string ServerSource(AnalyticsTriggerSource source) => source switch
    {
        AnalyticsTriggerSource.Mainscene => "mainscene",
        AnalyticsTriggerSource.Spin => _gameManager is { isAutoSpin: true } ? "autospin" : "spin",
        AnalyticsTriggerSource.Attack => "attack",
        AnalyticsTriggerSource.Potion => "potion",
        _ => "",
    };
}
