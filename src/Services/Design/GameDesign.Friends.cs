/*
 * Fills the settings that govern friends as targets and the adverts shown for rewards.
 * AddFriendsAndAdverts first writes the friend chances, then expands a short table of places into
 * full advert rows, so a reward or limit is changed once in the table and reaches the eight rows
 * of its place.
 */
using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>
    /// Rows are appended, so a second call on the same settings would double them.
    /// </summary>
    private static void AddFriendsAndAdverts(SettingsDocument settings)
    {
        FriendTargetChance[] chances =
        [
            new() { friends_count = 1, chance = 10 },
            new() { friends_count = 3, chance = 20 },
            new() { friends_count = 5, chance = 30 },
        ];
        int[] weights = [40, 30, 20, 10];
        // Attacks and raids take the same two tables; to tune one alone, give it a table of its
        // own.
        settings.sm_friend_attack_chance.AddRange(chances);
        settings.sm_friend_raid_chance.AddRange(chances);
        settings.sm_active_friend_attack_chance.AddRange(weights);
        settings.sm_active_friend_raid_chance.AddRange(weights);

        (PlacementType Place, UReward Reward, int Cooldown, int PerDay)[] places =
        [
            (PlacementType.location_placement, Coins(5), Hour, 3),
            (PlacementType.out_of_spins_on_slot_placement, Spins(5), Hour / 4, 10),
            (PlacementType.travel_back_placement, Coins(8), Hour, 3),
            (PlacementType.exit_from_the_shop_placement, Spins(3), Hour, 3),
            (PlacementType.helper_placement, Potions(PotionType.common, 1), 4 * Hour, 2),
            (PlacementType.out_of_coins_placement, Coins(9), Hour, 5),
            (PlacementType.daily_quest_placement, Spins(3), Hour, 3),
        ];

        // One row for every combination the client may look up.
        foreach (var (place, reward, cooldown, perDay) in places)
        {
            // The three bits of mix are the network, the traffic and the payer type. So 6, binary
            // 110, is network 0, expensive traffic and not_payer, and 0 to 7 covers the eight
            // combinations.
            for (var mix = 0; mix < 8; mix++)
            {
                // Eight ids are set aside for a place, so those of two places never meet: a place
                // numbered 2 gets 17 to 24.
                settings.ad_placement.Add(new AdPlacement
                {
                    id = ((int)place * 8) + mix + 1,
                    title = place.ToString(),
                    placement = place,
                    network = (AdvertisingNetworkType)(mix & 1),
                    traffic_type = (UserTrafficType)(mix >> 1 & 1),
                    user_type = (UserPayerType)(mix >> 2 & 1),
                    ureward = reward,
                    cooldown = cooldown,
                    ads_per_day = perDay,
                });
            }

            settings.ad_placement_network_priority.Add(new AdPlacementNetworkPriority
            {
                id = (int)place + 1,
                title = place.ToString(),
                placement = place,
                ad_placement_network_chance = [new AdPlacementNetworkChance { chance = 50 }],
            });
        }
    }
}
