/*
 * Handles building, repairing and finishing a location, and the extra building that earns a puzzle
 * piece. RaiseBuilding charges for one step, stores the new buildings word and lets FinishLocation
 * check whether the location is done. Its reward is not paid at once: LocationRewardAt holds the
 * due time, 0 meaning none, and PayDueLocationReward pays when the clock reaches it. LeaveLocation
 * can collect it earlier through TakeLocationReward, which clears the time, so it is not paid
 * twice.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>The building's own animation must have begun before its location's reward comes.</summary>
    private const int LocationRewardDelay = 2;

    /// <summary>Seconds from the login until a client surely says that it can show things.</summary>
    private const int LongestStart = 60;

    /// <summary>Seconds it takes the client then to open its first page.</summary>
    private const int ScreenStart = 5;

    private int TopLevel => Settings.worlds[_data.World].location[_data.Location].building_level_count;

    /// <summary>
    /// Levels still missing in all buildings together: with a top level of 4, buildings at 4, 3 and
    /// 2 add 0, 1 and 2.
    /// </summary>
    private int StepsLeft => Enumerable.Range(0, BuildingsWord.Count).Sum(id => TopLevel - BuildingsWord.Level(_data.Buildings, id));

    private bool IsLastLocation => _data.Location + 1 >= Settings.worlds[_data.World].location.Count;

    private long RepairPrice(int id)
    {
        // Based on the step that led to the present level: at level 3 it is prices[2] times the
        // multiplier, with any fraction cut off. The level must be above 0, or the index would be
        // -1; RaiseBuilding makes sure of that.
        var prices = LevelRow.building_prices[id];
        var step = Math.Min(BuildingsWord.Level(_data.Buildings, id), prices.Count) - 1;
        return (long)(Settings.multiplier_price_to_fix_building * prices[step]);
    }

    private void RaiseBuilding(int id, uint seen)
    {
        if (id is < 0 or >= BuildingsWord.Count)
        {
            Call("onReqBuildingUp", false, id, 0);
            return;
        }

        // Compares what the client saw with the stored state, for this building only. A repeated
        // request is refused too: if the first raised level 2 to 3, the second still says 2 and
        // costs nothing.
        var level = BuildingsWord.Level(_data.Buildings, id);
        var isRepair = level > 0 && BuildingsWord.IsBroken(_data.Buildings, id);
        if (level != BuildingsWord.Level(seen, id) || isRepair != (level > 0 && BuildingsWord.IsBroken(seen, id)))
        {
            // The player meant another step, or a repair, than the one he would pay for.
            Push("buildings");
            Call("onReqBuildingUp", false, id, 0);
            return;
        }

        // At the top level there is no next price, so long.MaxValue makes the coin check refuse.
        var price = isRepair ? RepairPrice(id) : level < TopLevel ? LevelRow.building_prices[id][level] : long.MaxValue;
        if ((long)_data.Coins < price)
        {
            Call("onReqBuildingUp", false, id, 0);
            return;
        }

        AddCoins(-price, isRepair ? EFrom.building_fix : EFrom.building_up, (int)EFromSubtype.building, id);
        // Also the number of levels gained: a repair keeps the level and only clears the broken
        // mark.
        var stars = isRepair ? 0 : 1;
        if (stars > 0)
        {
            AddStars(stars, EFrom.building_up);
        }

        _data.Buildings = BuildingsWord.With(_data.Buildings, id, level + stars, isBroken: false);
        Push("buildings");
        // Reads the stored buildings, so it must follow the assignment above.
        FinishLocation();
        Call("onReqBuildingUp", true, id, stars);
        if (!isRepair)
        {
            Advance(QuestType.daily_quest_type_upgrade);
            Advance(QuestType.daily_quest_type_upgrade_building);
        }
    }

    private void FinishLocation()
    {
        // The flag lets this run once per location, even if a building is struck and repaired
        // later; MoveTo resets it.
        if (_data.IsLocationDone || !BuildingsWord.IsFinished(_data.Buildings, TopLevel))
        {
            return;
        }

        _data.IsLocationDone = true;
        _data.LocationRewardAt = Now + LocationRewardDelay;
        WinIslandBonus();
        if (IsLastLocation)
        {
            // Before the reward: with it the client asks whether there is anything left to play.
            _data.Worlds[_data.World].Flags |= WorldsFlags.Passed;
            Push("worlds");
        }

        Advance(QuestType.daily_quest_type_current_location_comlete);
    }

    /// <summary>A reward that is due waits until the client's screens can show it.</summary>
    private void DelayLocationReward(int seconds)
    {
        if (_data.LocationRewardAt > 0)
        {
            // Set anew from now, not added: 60 seconds asked at 1000 and then 5 at 1010 make it
            // due at 1015.
            _data.LocationRewardAt = Now + seconds;
        }
    }

    private void PayDueLocationReward()
    {
        if (_data.LocationRewardAt > 0 && Now >= _data.LocationRewardAt)
        {
            Draw(TakeLocationReward());
        }
    }

    private Reward TakeLocationReward()
    {
        _data.LocationRewardAt = 0;
        // A copy, because the chest filled in below would otherwise be written into the shared
        // level settings.
        var promise = LevelRow.ureward with { };
        if (promise.chest_amount == 0 && LevelRow.complete_reward_id > 0)
        {
            promise.chest_id = LevelRow.complete_reward_id;
            promise.chest_amount = 1;
        }

        return Collect(SettingRewardType.location_complete, promise);
    }

    private void RaiseExtraBuilding()
    {
        var isVisiting = _data.ViewWorld >= 0 && _data.ViewLocation >= 0;
        var (world, location) = isVisiting ? (_data.ViewWorld, _data.ViewLocation) : (_data.World, _data.Location);
        var state = _data.Worlds[world];
        // ChangeView admits only finished locations, so a visited one needs no check of its
        // buildings.
        var isComplete = isVisiting || BuildingsWord.IsFinished(_data.Buildings, TopLevel);
        var price = Settings.levels[Math.Min(LevelOf(world, location), Settings.levels.Count - 1)].extra_building_price;
        if (!isComplete || (state.Puzzles >> location & 1) != 0 || (long)_data.Coins < price)
        {
            Call("onReqExtraBuildingUp", false, 0);
            return;
        }

        AddCoins(-price, EFrom.extra_building_up, (int)EFromSubtype.building, location);
        AddStars(1, EFrom.extra_building_up);
        // One bit per location, so location 3 sets 8. The check above reads it to sell the piece
        // once, and CompletePuzzle waits for all bits of the world.
        state.Puzzles |= 1 << location;
        Push("worlds");
        Call("onReqExtraBuildingUp", true, 1);
        Advance(QuestType.daily_quest_type_get_puzzle_piece);
    }

    /// <summary>At which level the player was, or will be, at a location: worlds count in the order they were opened.</summary>
    private int LevelOf(int world, int location)
    {
        // Index 0 marks an unopened world, which is not counted. If the world opened first has 5
        // locations, location 3 of the second is level 8.
        var index = _data.Worlds[world].Index;
        var before = 0;
        for (var other = 0; other < _data.Worlds.Count; other++)
        {
            if (_data.Worlds[other].Index > 0 && _data.Worlds[other].Index < index)
            {
                before += Settings.worlds[other].location.Count;
            }
        }

        return before + location;
    }
}
