/*
 * Keeps the player's way through the worlds: which are opened, which puzzle pieces and rewards he
 * has, and which finished place he is looking at. Moves by play go through MoveTo, which closes
 * the old place in LeaveLocation and then sets up the new one in Arrive; the debug Travel rewrites
 * the worlds' order and calls Arrive directly. Data.Worlds runs parallel to Settings.worlds, so
 * MatchSettings must have filled it before other methods index it. The client gets the new state
 * through pushes and, for most requests, an answer even when nothing changed.
 */
using System.Numerics;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The worlds: which are open, what is complete there, and the player's travels.</summary>
internal sealed class Map(Player player) : Feature<Map.State>(player, data => data.Map)
{
    public static AccountPart Part { get; } = new AccountPart<Map>(player => player.Map)
    {
        Properties =
        {
            ["worlds"] = map => map.Data.Worlds.Select(world => new Dictionary<string, object>
            {
                ["index_number"] = world.Index,
                ["flags"] = (int)world.Flags,
                ["puzzles"] = world.Puzzles,
            }),
            ["view_world_id"] = map => map.Data.ViewWorld,
            ["view_location_id"] = map => map.Data.ViewLocation,
        },
        Requests =
        {
            { "reqLevelUp", map => map.LevelUp() },
            { "reqWorldComplete", map => map.CompleteWorld() },
            { "reqChangeWorld", (Map map, int world) => map.ChangeWorld(world) },
            { "reqChangeViewWorld", (Map map, int world, int location, ulong _) => map.ChangeView(world, location) },
            { "reqExtraBuildingUp", map => map.RaiseExtraBuilding() },
            { "reqPuzzleComplete", (Map map, int world) => map.CompletePuzzle(world) },
        },
        DebugRequests =
        {
            { "cheatsLevelUp", map => map.SkipLocation() },
            { "cheatsWorldComlete", map => map.SkipWorld() },
            { "cheatTravel", (Map map, int world, int location) => map.Travel(world, location) },
        },
    };

    public List<World> Worlds => Data.Worlds;

    public override void MatchSettings()
    {
        // Adds what the settings have gained and removes nothing. The very first world starts as
        // opened with index 1, later ones as closed with 0.
        while (Data.Worlds.Count < Settings.worlds.Count)
        {
            Data.Worlds.Add(new World { Index = Data.Worlds.Count == 0 ? 1 : 0 });
        }
    }

    /// <summary>Every location of the world is built.</summary>
    public void Pass(int world)
    {
        Data.Worlds[world].Flags |= WorldsFlags.Passed;
        Push("worlds");
    }

    /// <summary>At which level the player was, or will be, at a location: worlds count in the order they were opened.</summary>
    private int LevelOf(int world, int location)
    {
        // If the first two opened worlds have 20 and 15 locations, location 3 of the third is
        // level 20 + 15 + 3 = 38. For a world not opened yet, with index 0, the result is just the
        // location.
        var index = Data.Worlds[world].Index;
        var before = 0;
        for (var other = 0; other < Data.Worlds.Count; other++)
        {
            if (Data.Worlds[other].Index > 0 && Data.Worlds[other].Index < index)
            {
                before += Settings.worlds[other].location.Count;
            }
        }

        return before + location;
    }

    /// <summary>
    /// The answer goes out also after a refusal, and then repeats the unchanged place.
    /// </summary>
    private void LevelUp()
    {
        // Broken buildings do not hold the player back.
        var isAllowed = BuildingsWord.IsTop(Player.Village.Buildings, Player.Village.TopLevel) && !Player.Village.IsLastLocation
            && Game.HasLocation(Player.Village.World, Player.Village.Location + 1);
        if (isAllowed)
        {
            MoveTo(Player.Village.World, Player.Village.Location + 1);
        }

        Call("onReqLevelUp", isAllowed, Player.Level, Player.Village.World, Player.Village.Location, Data.ViewWorld, Data.ViewLocation);
    }

    private void ChangeWorld(int world)
    {
        if (CanEnter(world))
        {
            // One more than the highest so far: after indexes 1 and 2 this world gets 3. It is set
            // before MoveTo, which pushes the worlds.
            Data.Worlds[world].Index = Data.Worlds.Max(other => other.Index) + 1;
            MoveTo(world, 0);
        }

        Call("onReqChangeWorld", Player.Village.World, Player.Village.Location, Data.ViewWorld, Data.ViewLocation);
    }

    /// <summary>
    /// A world can be entered once, while its index is 0, and only from the last location of the
    /// present world with its buildings at the top level. The range check stands first because the
    /// later ones index by world.
    /// </summary>
    private bool CanEnter(int world)
    {
        if (world < 0 || world >= Data.Worlds.Count || world == Player.Village.World || Data.Worlds[world].Index > 0
            || !Player.Village.IsLastLocation || !BuildingsWord.IsTop(Player.Village.Buildings, Player.Village.TopLevel) || !Game.HasLocation(world, 0))
        {
            return false;
        }

        // A pack opens when nothing is left in those before it.
        var pack = Settings.worlds[world].pack_id;
        // A world of pack 2 stays shut while one of pack 1 still has index 0. Here id is the
        // position in the settings, which is also the position in Data.Worlds.
        return !Settings.worlds.Where((other, id) => other.pack_id < pack && id != Player.Village.World && Data.Worlds[id].Index == 0).Any();
    }

    private void MoveTo(int world, int location)
    {
        // Must come first: it reads the village's present place, which Arrive overwrites.
        LeaveLocation();
        Arrive(world, location, Player.Level + 1);
    }

    private void Arrive(int world, int location, int level)
    {
        // Arriving ends any visit, since -1 in both fields means that the player looks at his own
        // place. The pushes below wait until level and village are set, so they carry the new
        // values.
        Data.ViewWorld = -1;
        Data.ViewLocation = -1;
        Player.SetLevel(level);
        Player.Village.Settle(world, location);
        Push("worlds");
        foreach (var name in new[] { "current_world_id", "current_location_id", "view_world_id", "view_location_id" })
        {
            Push(name);
        }

        Player.Helpers.OpenNew();

        // A purse that fits the new level.
        Player.Strikes.RenewRaidTarget();
    }

    /// <summary>
    /// What the player did not take with him is his all the same, also the reward of a world whose popup went down with
    /// the program. Nothing celebrates it: he is at the next place by then.
    /// </summary>
    private void LeaveLocation()
    {
        Player.Strikes.Settle();
        Player.Village.Leave();
        // Asks about the location being left, as the village has not settled elsewhere yet.
        // TakeWorldReward gives null if the reward was paid before, so leaving does not pay it
        // twice.
        if (Player.Village.IsLastLocation && TakeWorldReward() is { } reward)
        {
            Player.Analytics.Tell(Player.Rewards.Collect(SettingRewardType.world_complete, reward));
        }
    }

    private void ChangeView(int world, int location)
    {
        // A negative number and the player's own place both mean home, which is stored as -1 and
        // -1.
        var isHome = world < 0 || location < 0 || (world == Player.Village.World && location == Player.Village.Location);
        if (isHome || HasFinished(world, location))
        {
            Data.ViewWorld = isHome ? -1 : world;
            Data.ViewLocation = isHome ? -1 : location;
            Push("view_world_id");
            Push("view_location_id");
            if (!isHome)
            {
                Player.Quests.Advance(QuestType.daily_quest_type_travel_back);
            }
        }

        // This alone leaves the map, so it comes also when nothing changed.
        Call("onReqChangeViewWorld", Player.Village.World, Player.Village.Location, Data.ViewWorld, Data.ViewLocation);
    }

    /// <summary>
    /// Expects numbers of zero or more, which ChangeView has made sure of. In the present world the
    /// locations before the player's are finished; in another opened world all are, because
    /// CanEnter lets nobody leave earlier.
    /// </summary>
    private bool HasFinished(int world, int location) =>
        world < Data.Worlds.Count && location < Settings.worlds[world].location.Count && Data.Worlds[world].Index > 0
        && (world != Player.Village.World || location < Player.Village.Location);

    private void CompletePuzzle(int world)
    {
        if (world < 0 || world >= Data.Worlds.Count)
        {
            return;
        }

        var state = Data.Worlds[world];
        // One bit for each location: 5 locations give (1 << 5) - 1 = 31, and the puzzle is
        // complete when all five bits are set.
        var all = (1 << Settings.worlds[world].location.Count) - 1;
        if ((state.Puzzles & all) == all && !state.Flags.HasFlag(WorldsFlags.PuzzleComplete))
        {
            // Set before the reward is given, so a second request finds the flag and pays nothing.
            state.Flags |= WorldsFlags.PuzzleComplete;
            Push("worlds");
            Player.Rewards.Give(SettingRewardType.puzzle_complete, Settings.worlds[world].puzzle_ureward);
            Player.Quests.Advance(QuestType.daily_quest_type_puzzle_complete);
        }
        else
        {
            Push("worlds");
        }
    }

    /// <summary>Asked at every closing of the popup until the flag is seen, paid once.</summary>
    private void CompleteWorld()
    {
        // TakeWorldReward stands last because it sets the flags: asked any earlier, it would use
        // up the reward of an unfinished world.
        if (Player.Village.IsLastLocation && BuildingsWord.IsTop(Player.Village.Buildings, Player.Village.TopLevel) && TakeWorldReward() is { } reward)
        {
            Push("worlds");
            Player.Rewards.Give(SettingRewardType.world_complete, reward);
        }
        else
        {
            Push("worlds");
        }
    }

    private UReward? TakeWorldReward()
    {
        // Hands out the reward once for each world and marks it as paid in the same step. Whoever
        // calls this has to give what it returns.
        var state = Data.Worlds[Player.Village.World];
        if (state.Flags.HasFlag(WorldsFlags.WorldComplete))
        {
            return null;
        }

        // Broken buildings do not hold the player back.
        state.Flags |= WorldsFlags.Passed | WorldsFlags.WorldComplete;
        return Settings.worlds[Player.Village.World].world_ureward;
    }

    /// <summary>
    /// The client marks a world before it shows the reward. When it ended in between, the mark is taken
    /// back, so that the reward is offered again.
    /// </summary>
    public void ForgetUnpaidWorlds()
    {
        for (var world = 0; world < Data.Worlds.Count; world++)
        {
            // Called for each world without the flag, whether the client has marked it or not.
            if (!Data.Worlds[world].Flags.HasFlag(WorldsFlags.WorldComplete))
            {
                Player.Events.UnmarkWorld(world);
            }
        }
    }

    private void RaiseExtraBuilding()
    {
        // The building goes up at the place the player is looking at. A visited place passed
        // HasFinished in ChangeView and counts as complete; at home the buildings have to be
        // finished.
        var isVisiting = Data.ViewWorld >= 0 && Data.ViewLocation >= 0;
        var (world, location) = isVisiting ? (Data.ViewWorld, Data.ViewLocation) : (Player.Village.World, Player.Village.Location);
        var state = Data.Worlds[world];
        var isComplete = isVisiting || BuildingsWord.IsFinished(Player.Village.Buildings, Player.Village.TopLevel);
        // Priced by the level of that place, not by the player's. Beyond the end of the table the
        // last row holds.
        var price = Settings.levels[Math.Min(LevelOf(world, location), Settings.levels.Count - 1)].extra_building_price;
        // The shift comes before the mask: with pieces 5 (binary 101), location 2 gives 1 and is
        // taken, while location 1 gives 2 & 1 = 0 and is free.
        if (!isComplete || (state.Puzzles >> location & 1) != 0 || (long)Player.Coins < price)
        {
            Call("onReqExtraBuildingUp", false, 0);
            return;
        }

        Player.AddCoins(-price, EFrom.extra_building_up, (int)EFromSubtype.building, location);
        Player.AddStars(1, EFrom.extra_building_up);
        // Pieces 5 with location 1 become 7, and the count of set bits reported below is then 3.
        state.Puzzles |= 1 << location;
        Push("worlds");
        Call("onReqExtraBuildingUp", true, 1);
        Call("analyticsPuzzles", world, BitOperations.PopCount((uint)state.Puzzles));
        Player.Quests.Advance(QuestType.daily_quest_type_get_puzzle_piece);
    }

    private void SkipLocation()
    {
        Player.Village.BuildAll(isCelebrated: false);
        LevelUp();
    }

    /// <summary>
    /// Each round builds the present location and moves on, until the last one is reached. That one
    /// is built with the celebration and not left, so the world's reward is still to be claimed.
    /// </summary>
    private void SkipWorld()
    {
        while (!Player.Village.IsLastLocation)
        {
            Player.Village.BuildAll(isCelebrated: false);
            MoveTo(Player.Village.World, Player.Village.Location + 1);
        }

        Player.Village.BuildAll(isCelebrated: true);
    }

    /// <summary>Worlds count as opened in their usual order.</summary>
    private void Travel(int world, int location)
    {
        if (world < 0 || world >= Data.Worlds.Count || location < 0 || location >= Settings.worlds[world].location.Count || !Game.HasLocation(world, location))
        {
            return;
        }

        // This jump passes by LeaveLocation, so the open strike is settled here.
        Player.Strikes.Settle();
        // The sort is stable: worlds of the same pack keep their order in the settings.
        var order = Enumerable.Range(0, Data.Worlds.Count).OrderBy(id => Settings.worlds[id].pack_id).ToList();
        var place = order.IndexOf(world);
        for (var i = 0; i < order.Count; i++)
        {
            var state = Data.Worlds[order[i]];
            // With the order 0, 2, 1 and world 2 as the goal, world 0 gets index 1, world 2 gets 2
            // and world 1 is closed with 0. Worlds before the goal also count as paid; a completed
            // puzzle stays so.
            state.Index = i <= place ? i + 1 : 0;
            state.Flags = (state.Flags & WorldsFlags.PuzzleComplete) | (i < place ? WorldsFlags.Passed | WorldsFlags.WorldComplete : 0);
        }

        // LevelOf counts by index, so it has to run after the loop has set them.
        Arrive(world, location, LevelOf(world, location));
    }

    public sealed class State
    {
        public List<World> Worlds { get; set; } = [];
        public int ViewWorld { get; set; } = -1;
        public int ViewLocation { get; set; } = -1;
    }

    public sealed class World
    {
        /// <summary>Order in which worlds were opened; 0 while the map does not show it.</summary>
        public int Index { get; set; }

        public WorldsFlags Flags { get; set; }
        /// <summary>
        /// Bit n is set once the extra building of location n stands.
        /// </summary>
        public int Puzzles { get; set; }
    }
}
