namespace Velmora.Game;

/// <summary>The village being built, the worlds, and visits to earlier locations.</summary>
public sealed partial class Account
{
    /// <summary>The village as the server packs it.</summary>
    private uint _buildings;

    public List<TBuilding> buildings { get; } = [];

    public List<TWorld> worlds { get; } = [];

    public int currentWorldId { get; private set; }

    public int currentLocationId { get; private set; }

    /// <summary>Negative unless the player visits an earlier location.</summary>
    public int viewWorldId { get; private set; } = -1;

    public int viewLocationId { get; private set; } = -1;

    /// <summary>What is done once and for all, one word of bits for each <see cref="BitStorageSlot"/>.</summary>
    public List<ulong> bitStorage { get; } = [];

    public void set_buildings(object? old)
    {
        _buildings = Property<uint>("buildings");
        get_buildings(buildings, _buildings);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_BUILDINGS);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ISLANDNOTIFICATION);
    }

    public void set_worlds(object? old)
    {
        worlds.Clear();
        var known = GameManager.gameSettings?.worlds ?? [];
        foreach (var record in getDefinedList("worlds").Records())
        {
            if (worlds.Count == known.Count)
            {
                Log.Warning($"The server has more than the {known.Count} worlds of the settings; the others are left out.");
                break;
            }

            var id = worlds.Count;
            var puzzles = record.Get<short>("puzzles");
            worlds.Add(new TWorld(
                id,
                known[id].location.Count,
                known[id].pack_id,
                record.Get<sbyte>("index_number"),
                (WorldsFlags)record.Get<byte>("flags"),
                [.. Enumerable.Range(0, 15).Where(bit => puzzles > 0 && (puzzles >> bit & 1) != 0).Select(bit => (short)bit)]));
        }
    }

    public void set_current_world_id(object? old) => currentWorldId = Property<short>("current_world_id");

    public void set_current_location_id(object? old) => currentLocationId = Property<short>("current_location_id");

    public void set_view_world_id(object? old) => viewWorldId = Property<short>("view_world_id");

    public void set_view_location_id(object? old) => viewLocationId = Property<short>("view_location_id");

    public void set_bit_storage(object? old)
    {
        bitStorage.Clear();
        bitStorage.AddRange(getDefinedList("bit_storage").Values<ulong>());
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEOFFRE);
    }

    /// <summary>Upgrades or repairs. The server gets the village as it last sent it, or as it will be after earlier requests.</summary>
    public void reqBuildingUp(int id, uint? village = null) => baseCall("reqBuildingUp", id, village ?? _buildings);

    public void reqExtraBuildingUp() => baseCall("reqExtraBuildingUp");

    public void reqLevelUp() => baseCall("reqLevelUp");

    public void reqWorldComplete() => baseCall("reqWorldComplete");

    public void reqChangeWorld(int id) => baseCall("reqChangeWorld", id);

    /// <summary>Visits an earlier location; -1 and -1 lead home.</summary>
    public void reqChangeViewWorld(int worldID, int locID, ulong cost = 0) => baseCall("reqChangeViewWorld", worldID, locID, cost);

    public void reqIslandEventComplete(bool success, int island_id) => baseCall("reqIslandEventComplete", success, island_id);

    public void reqPuzzleComplete(int worldID) => baseCall("reqPuzzleComplete", worldID);

    public void reqSetBitStorage(BitStorageSlot slot, ulong mask) => baseCall("reqSetBitStorage", (int)slot, mask);

    public void onReqLevelUp(bool success, short newLevel, int currentWorldID, int currentLocationID, int viewWorldID, int viewLocationID)
    {
        SetPlace(currentWorldID, currentLocationID, viewWorldID, viewLocationID);
        Messages.Send(MsgName.CURRENT_LOCATION_ID);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, success);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEBANK);
        AnalyticsMessages.Send(AnalyticsEvents.LevelUp, newLevel);
    }

    public void onReqBuildingUp(bool success, int id, int stars) => Net.Event.fireOut(Events.SERVER_ACCOUNT_ONREQBUILDINGUP, success, id, stars);

    public void onReqExtraBuildingUp(bool success, int stars)
    {
        if (success)
        {
            SendPuzzleAnalytics();
        }

        Net.Event.fireOut(Events.SERVER_ACCOUNT_ONREQEXTRABUILDINGUP, success, stars);
    }

    public void onReqChangeWorld(int currentWorldID, int currentLocationID, int viewWorldID, int viewLocationID)
    {
        SetPlace(currentWorldID, currentLocationID, viewWorldID, viewLocationID);
        if (!Core.Instance.IsReconnectToBaseServer())
        {
            Messages.Send(MsgName.CHANGE_VIEW_WORLD_ID);
        }
    }

    public void onReqChangeViewWorld(int currentWorldID, int currentLocationID, int viewWorldID, int viewLocationID) =>
        onReqChangeWorld(currentWorldID, currentLocationID, viewWorldID, viewLocationID);

    public void setWordlsData(int currentWorldID, int currentLocationID, int viewWorldID, int viewLocationID)
    {
        Log.Error("setWordlsData");
        SetPlace(currentWorldID, currentLocationID, viewWorldID, viewLocationID);
    }

    /// <summary>The player is at the location being built.</summary>
    public bool isCurrentLocation() => viewWorldId < 0 || viewLocationId < 0;

    /// <summary>The location that the player looks at: the one being built, or the one being visited.</summary>
    public (int World, int Location) ShownLocation =>
        isCurrentLocation() ? (currentWorldId, currentLocationId) : (viewWorldId, viewLocationId);

    /// <summary>The location being built is the last of its world.</summary>
    public bool IsLastLocation => worlds.Find(world => world.id == currentWorldId).location_count == currentLocationId + 1;

    /// <summary>The world being built is finished, and its reward paid.</summary>
    public bool HasWorldReward => worlds.Find(world => world.id == currentWorldId).flags.HasFlag(WorldsFlags.WorldComplete);

    /// <summary>The player is in the first locations, where analytics watch each button.</summary>
    public bool IsEarly => currentWorldId == 0 && currentLocationId <= 5;

    /// <summary>Every building of the place where the player lives is at the top. Broken ones do not hold him back.</summary>
    public bool IsLocationBuilt => buildings.TrueForAll(building => building.level >= GetCurrentBuildingsLevelCount());

    /// <summary>Every location of the game is finished: there is nothing left to build.</summary>
    public bool IsAllBuilt => worlds.TrueForAll(world => world.flags.HasFlag(WorldsFlags.Passed)) && IsLastLocation && IsLocationBuilt;

    /// <summary>Levels each building has at the location being built.</summary>
    public int GetCurrentBuildingsLevelCount() => LevelCount(currentWorldId, currentLocationId);

    /// <summary>The same for the location being visited.</summary>
    public int GetViewBuildingsLevelCount() => LevelCount(viewWorldId, viewLocationId);

    /// <summary>The player holds that location's piece of the world's puzzle.</summary>
    public bool IsPuzzleComplete(int worldID, int locID) => worlds.Find(world => world.id == worldID).puzzles?.Contains((short)locID) == true;

    public bool CheckBitStorageComplete(BitStorageSlot slot, ulong mask) =>
        (int)slot < bitStorage.Count && (bitStorage[(int)slot] & mask) != 0;

    public void UpdateBuildingPrices()
    {
        buildings.ForEach(SetPrices);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ISLANDNOTIFICATION);
    }

    private static int LevelCount(int world, int location) =>
        GameManager.gameSettings?.worlds.ElementAtOrDefault(world)?.location.ElementAtOrDefault(location)?.building_level_count ?? 0;

    private void SetPlace(int currentWorldID, int currentLocationID, int viewWorldID, int viewLocationID) =>
        (currentWorldId, currentLocationId, viewWorldId, viewLocationId) = (currentWorldID, currentLocationID, viewWorldID, viewLocationID);

    private void get_buildings(List<TBuilding> list, uint packed)
    {
        list.Clear();
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            var building = new TBuilding
            {
                id = (sbyte)id,
                level = (uint)BuildingsWord.Level(packed, id),
                broken_flag = BuildingsWord.IsBroken(packed, id),
            };
            SetPrices(building);
            list.Add(building);
        }
    }

    private void SetPrices(TBuilding building)
    {
        building.price = [.. LevelRow?.building_prices.ElementAtOrDefault(building.id) ?? []];
        building.fixPrice = GameManager.gameSettings?.GetFixBuildingPrices(building.price) ?? [];
    }

    public sealed class TBuilding
    {
        /// <summary>0 to 4.</summary>
        public sbyte id { get; init; }

        public uint level { get; set; }

        /// <summary>What the step from each level to the next costs.</summary>
        public List<int> price { get; set; } = [];

        public List<int> fixPrice { get; set; } = [];

        public bool broken_flag { get; set; }

        /// <summary>Null when nothing is to repair.</summary>
        public int? RepairPrice => broken_flag && Math.Min((int)level, fixPrice.Count) is > 0 and var repair ? fixPrice[repair - 1] : null;

        /// <summary>The repair, or the step to a further level; null when there is none.</summary>
        public int? NextPrice => broken_flag && level > 0 ? fixPrice.Cast<int?>().ElementAtOrDefault((int)level - 1)
            : price.Cast<int?>().ElementAtOrDefault((int)level);

        public override string ToString() => $"[{level}, {price.Count}, {fixPrice.Count}, {(broken_flag ? 1 : 0)}]";
    }

    /// <summary>A world; its puzzle pieces are named by their locations.</summary>
    public readonly record struct TWorld(int id, int location_count, int packID, sbyte index_number, WorldsFlags flags, IReadOnlyList<short> puzzles)
    {
        public override string ToString() => $"[{index_number}, {(int)flags}]";

        public string TO() =>
            $"id: {id}, location_count: {location_count}, packID: {packID}, index_number: {index_number}, flags: {(int)flags}, puzzles.count: {puzzles.Count}";
    }
}
