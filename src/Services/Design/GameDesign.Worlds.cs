using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>
    /// Growth of all coins from the first location to the last, however many lie between. Whole amounts must stay below 2^31 at the
    /// highest bet.
    /// </summary>
    private const double Rise = 169.548;

    /// <summary>
    /// Spins that a location takes, about, at the beginning and at the end of the long road. Prices and rewards grow with them,
    /// wins do not.
    /// </summary>
    private const double FirstEffort = 200;

    private const double LastEffort = 500;

    /// <summary>
    /// What the first locations take of that: the first is finished within a newcomer's first spins, for most of the game lies
    /// behind it.
    /// </summary>
    private static readonly double[] FirstSteps = [0.205, 0.55];

    /// <summary>Price of a building's next step where the long road begins, by the level it has.</summary>
    private static readonly int[] Steps = [15_000, 25_000, 90_000, 180_000, 310_000];

    /// <summary>
    /// The map has room for 10 or 13 locations in a world. Worlds of one pack are offered together,
    /// at most three, and the first stands alone.
    /// </summary>
    private static readonly (string Name, int Pack, int Locations)[] WorldTable =
    [
        ("Gearwind Isles", 0, 13),
        ("Ember Foundry", 1, 10),
        ("Mistral Gardens", 1, 10),
        ("Aurora Reach", 2, 10),
    ];

    private static readonly int LastLevel = WorldTable.Sum(world => world.Locations) - 1;

    /// <summary>Growth of all coins from one location to the next.</summary>
    private static readonly double Growth = Math.Pow(Rise, 1.0 / LastLevel);

    private static void AddWorlds(SettingsDocument settings)
    {
        var level = 0;
        for (var world = 0; world < WorldTable.Length; world++)
        {
            var (name, pack, locations) = WorldTable[world];
            settings.worlds.Add(new World
            {
                name = name,
                pack_id = pack,
                location = [.. Enumerable.Range(0, locations).Select(id => new Location
                {
                    location_id = id,
                    building_level_count = Steps.Length,
                    extra_building_id = (id * 2) % BuildingsWord.Count,
                })],
                world_ureward = Capsule(ChestType.legendary, coins: 40, spins: 100),
                puzzle_ureward = Capsule(ChestType.epic, coins: 30, spins: 50),
            });
            for (var id = 0; id < locations; id++, level++)
            {
                settings.levels.Add(CreateLevel(level, isLast: id == locations - 1));
            }
        }

        int[] unlockLevels = [2, 6, 11, 17];
        settings.helpers_list.AddRange(unlockLevels.Select((unlock, i) => new HelperData { id = i + 1, unlock_level = unlock }));
    }

    /// <summary>What a location of the long road costs in spins, compared with its beginning.</summary>
    private static double Effort(int level) => 1 + ((LastEffort / FirstEffort) - 1) * level / LastLevel;

    /// <summary>How much dearer everything is at a level of the long road than at its beginning. The store's goods keep to it from the start.</summary>
    private static double Worth(int level) => Math.Pow(Growth, level) * Effort(level);

    /// <summary>What building a location of the long road costs.</summary>
    private static double Cost(int level) => Worth(level) * Enumerable.Range(0, BuildingsWord.Count).Sum(building => Steps.Sum() * Dearness(building));

    /// <summary>Spins that a location of the long road takes.</summary>
    private static double SpinsAt(int level) => FirstEffort * Effort(level);

    private static double Dearness(int building) => 1 + (0.1 * building);

    private static Level CreateLevel(int level, bool isLast)
    {
        var growth = Math.Pow(Growth, level);
        var worth = Worth(level) * (level < FirstSteps.Length ? FirstSteps[level] : 1);
        return new Level
        {
            building_prices = [.. Enumerable.Range(0, BuildingsWord.Count)
                .Select(building => Steps.Select(step => Round(step * worth * Dearness(building))).ToList())],
            extra_building_price = Round(250_000 * worth),
            coins_big = Round(30_000 * growth),
            coins_package_big = Round(75_000 * growth),
            attack = Round(60_000 * growth),
            failed_attack = Round(20_000 * growth),
            max_raid = Round(1_000_000 * growth),
            coin_rewards_multiplier = Round(10_000 * worth),
            complete_reward_id = (int)(isLast ? ChestType.epic : level % 4 == 3 ? ChestType.rare : ChestType.common) + 1,
            ureward = Coins(19, spins: 20),
        };
    }

    /// <summary>Amounts people can read: two or three figures, then noughts.</summary>
    private static int Round(double amount) => (int)RoundLarge(amount);

    private static long RoundLarge(double amount)
    {
        var step = Math.Pow(10, Math.Max(0, Math.Floor(Math.Log10(amount)) - 2)) * 5;
        return (long)(Math.Round(amount / step) * step);
    }
}
