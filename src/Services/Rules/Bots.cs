using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// The other islanders. A bot has no state: what it owns follows from its id, the time and the level of
/// the player who looks, so it is always a match for him. What a player did to it, he brings with him.
/// </summary>
internal sealed class Bots
{
    /// <summary>The tutorial's victim and the one who comes for revenge.</summary>
    public const ulong TutorialTarget = 8;

    public const ulong TutorialAttacker = 9;

    /// <summary>How long a bot's village and purse stay as they are.</summary>
    public const int Slot = 6 * 3600;

    /// <summary>What a bot carries at most, in per cent of what a raid can take.</summary>
    public const int FullestPurse = 70;

    private const int EmptiestPurse = 10;
    private const int FirstRegular = 10;

    private readonly SettingsDocument _settings;
    private readonly List<(int World, int Location, int Top)> _places = [];

    /// <param name="settings">The levels and worlds of the game.</param>
    /// <param name="hasLocation">Whether clients can show a location; bots live nowhere else.</param>
    public Bots(SettingsDocument settings, Func<int, int, bool> hasLocation)
    {
        _settings = settings;
        for (var world = 0; world < settings.worlds.Count; world++)
        {
            for (var id = 0; id < settings.worlds[world].location.Count; id++)
            {
                _places.Add(_places.Count == 0 || hasLocation(world, id) ? (world, id, settings.worlds[world].location[id].building_level_count) : _places[^1]);
            }
        }
    }

    public static IReadOnlyList<ulong> Regular { get; } = [.. Character.All.Select((_, place) => (ulong)(FirstRegular + place))];

    public static bool IsBot(ulong dbid) =>
        dbid is TutorialTarget or TutorialAttacker || (dbid >= FirstRegular && dbid < (ulong)(FirstRegular + Character.All.Count));

    /// <param name="id">One of <see cref="Regular"/>.</param>
    public static Character CharacterOf(ulong id) => Character.All[(int)id - FirstRegular];

    public Neighbour View(ulong id, int viewerLevel, Strikes.BotHit? hit, long now)
    {
        var slot = (ulong)(now / Slot);
        var isTutorial = id < FirstRegular;
        var level = isTutorial ? 0 : Math.Clamp(viewerLevel + Chance.Of(5, id, 1) - 2, 0, _places.Count - 1);
        var (world, location, top) = _places[level];
        var purse = _settings.levels[Math.Clamp(viewerLevel, 0, _settings.levels.Count - 1)].max_raid;
        var coins = (ulong)purse * (ulong)(isTutorial ? 200 : EmptiestPurse + Chance.Of(FullestPurse - EmptiestPurse, id, slot, 2)) / 100;
        var buildings = CreateVillage(id, slot, top);
        if (hit?.Until > now)
        {
            buildings = hit.Buildings;
            coins -= Math.Min(coins, hit.Taken);
        }

        var (name, face) = id switch
        {
            TutorialTarget => ("Grimble", 8),
            TutorialAttacker => ("Snatcher", 9),
            _ => (CharacterOf(id).Name, CharacterOf(id).Face),
        };
        return new Neighbour(
            id,
            name,
            $"%faq%{face}",
            level,
            coins,
            buildings,
            world,
            location,
            Stars: (uint)((level * 27) + Chance.Of(27, id, slot / 4, 3)));
    }

    /// <summary>
    /// A bot's score in a tournament of which this share of the time has passed: from a tenth of the pace to one and a
    /// half times it, and few come far, so that who keeps the pace is among the better third.
    /// </summary>
    public static uint Symbols(ulong id, int tournament, double passed, uint pace) =>
        (uint)(passed * pace * (0.1 + (1.4 * Math.Pow(Chance.Of(1000, id, (ulong)tournament, 4) / 1000.0, 1.8))));

    /// <summary>Always something to strike: nothing is missing, and never is all at the top.</summary>
    private static uint CreateVillage(ulong id, ulong slot, int top)
    {
        uint word = 0;
        for (var building = 0; building < BuildingsWord.Count; building++)
        {
            var level = 1 + Chance.Of(building == 0 ? top - 1 : top, id, slot, (ulong)(10 + building));
            word = BuildingsWord.With(word, building, level, isBroken: Chance.Of(8, id, slot, (ulong)(20 + building)) == 0);
        }

        return word;
    }
}
