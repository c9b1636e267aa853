/*
 * Sets up the events that run beside the normal game: tournaments, islands, a coupon, page links
 * and a reward link. AddLiveEvents appends them to the settings, with CreateTournament building
 * the largest rows. The key constants name the events, and the other parts of GameDesign use some
 * of them for offers and fuel bars, so one key ties an event to its goods.
 */
using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>
    /// Keys that end in an underscore are prefixes and get a number, as in "island_2"; the others
    /// are used whole.
    /// </summary>
    private const string FuelKey = "fuel_";
    private const string TournamentKey = "tournament_";
    private const string IslandKey = "island_";
    private const string CouponKey = "coupon_weekend";
    private const string WeekendKey = "offer_weekend";
    private const string FeastKey = "offer_feast";
    private const string LinkKey = "link_welcome";
    private const string PagesKey = "pages";

    private static void AddLiveEvents(SettingsDocument settings)
    {
        settings.tournaments.AddRange([CreateTournament(1), CreateTournament(2)]);
        // The id also picks the completion bit: island 1 has mask 2 and island 2 has mask 4. Two
        // islands with one bit would count as completed together, as they share the slot.
        settings.islands.AddRange(Enumerable.Range(1, 2).Select(id => new GameIsland
        {
            id = id,
            title = IslandKey + id,
            event_key = IslandKey + id,
            ureward = Coins(19, spins: 80) with { potion_type = PotionType.rare, potion_amount = 1 },
            timer = 36 * Hour,
            complete_slot = BitStorageSlot.complete_slot_type_island,
            complete_mask = 1UL << id,
        }));
        settings.coupons.Add(new Coupon
        {
            id = 1,
            title = CouponKey,
            event_key = CouponKey,
            rate = 2,
            level_min = 3,
            level_max = Never,
            info_panel = 100,
            active_period = 4 * Hour,
        });
        settings.follow_fb_insta.Add(new FollowFBInsta
        {
            id = 1,
            title = PagesKey,
            event_key = PagesKey,
            time_delay = 2 * Day,
            fb_link = "page:News",
            insta_link = "page:Tales",
            mp_time_delay = 7 * Day,
            mp_link1 = "page:Tips",
            mp_link2 = "page:Crew",
        });
        settings.reward_links.Add(new RewardLink { id = 1, title = LinkKey, event_key = LinkKey, ureward = Coins(250_000, spins: 25) });
    }

    /// <summary>
    /// The tournaments differ only in number, title and key. Places 4 to 10 lose two spins a step,
    /// from 27 down to 15, and place 11 gets a flat reward. The eight progress steps fall in pairs
    /// into segments 0 to 3. The i % 3 test comes before the even one, so steps 2 and 5 give coins
    /// with spins; of the rest, even steps give spins and odd ones coins, as step 4 gives 5 spins
    /// and step 7 gives 7 coins.
    /// </summary>
    private static GameTournament CreateTournament(int type) => new()
    {
        id = type,
        title = TournamentKey + type,
        event_key = TournamentKey + type,
        type = type,
        start_trigger_amount = 3,
        slots_reward_amount = 10,
        attack_reward_amount = 5,
        attack_shield_reward_amount = 2,
        raid_reward_amount = 3,
        big_raid_reward_amount = 8,
        reward_id_by_place = [.. Enumerable.Range(1, 11).Select(place => new TournamentRewards
        {
            place = place,
            ureward = place switch
            {
                1 => Capsule(ChestType.mythic, coins: 19, spins: 50),
                2 => Capsule(ChestType.legendary, coins: 19, spins: 40),
                3 => Capsule(ChestType.epic, coins: 19, spins: 30),
                <= 10 => Coins(9, spins: 35 - (2 * place)),
                _ => Coins(5, spins: 5),
            },
        })],
        main_progress_reward = [.. new[] { 15, 40, 80, 140, 220, 330, 480, 680 }.Select((amount, i) => new TournamentSlider
        {
            segment = i / 2,
            amount = amount,
            ureward = i % 3 == 2 ? Coins(5, spins: 3 + i) : i % 2 == 0 ? Spins(3 + (i / 2)) : Coins((ulong)(4 + (i / 2))),
        })],
    };
}
