using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private void LevelUp()
    {
        // Broken buildings do not hold the player back.
        var isAllowed = BuildingsWord.IsTop(_data.Buildings, TopLevel) && !IsLastLocation
            && _game.HasLocation(_data.World, _data.Location + 1);
        if (isAllowed)
        {
            MoveTo(_data.World, _data.Location + 1);
        }

        Call("onReqLevelUp", isAllowed, _data.Level, _data.World, _data.Location, _data.ViewWorld, _data.ViewLocation);
    }

    private void ChangeWorld(int world)
    {
        if (CanEnter(world))
        {
            _data.Worlds[world].Index = _data.Worlds.Max(other => other.Index) + 1;
            MoveTo(world, 0);
        }

        Call("onReqChangeWorld", _data.World, _data.Location, _data.ViewWorld, _data.ViewLocation);
    }

    private bool CanEnter(int world)
    {
        if (world < 0 || world >= _data.Worlds.Count || world == _data.World || _data.Worlds[world].Index > 0
            || !IsLastLocation || !BuildingsWord.IsTop(_data.Buildings, TopLevel) || !_game.HasLocation(world, 0))
        {
            return false;
        }

        // A pack opens when nothing is left in those before it.
        var pack = Settings.worlds[world].pack_id;
        return !Settings.worlds.Where((other, id) => other.pack_id < pack && id != _data.World && _data.Worlds[id].Index == 0).Any();
    }

    private void MoveTo(int world, int location)
    {
        LeaveLocation();
        _data.World = world;
        _data.Location = location;
        _data.Buildings = 0;
        _data.IsLocationDone = false;
        _data.Level++;
        _data.ArrivedAt = Now;
        _data.ViewWorld = -1;
        _data.ViewLocation = -1;
        Push("level");
        Push("buildings");
        Push("worlds");
        foreach (var name in new[] { "current_world_id", "current_location_id", "view_world_id", "view_location_id" })
        {
            Push(name);
        }

        OpenHelpers();

        // A purse that fits the new level.
        ChooseRaidTarget();
        PushRaidTarget();
    }

    /// <summary>
    /// Whoever leaves has built everything, so what he did not take with him is his all the same: the reward of a
    /// location left with a broken building, and that of a world whose popup went down with the program. Nothing
    /// celebrates them: the player is at the next place by then.
    /// </summary>
    private void LeaveLocation()
    {
        SettleStrike();
        if (!_data.IsLocationDone || _data.LocationRewardAt > 0)
        {
            TakeLocationReward();
        }

        if (IsLastLocation && TakeWorldReward() is { } reward)
        {
            Collect(SettingRewardType.world_complete, reward);
        }
    }

    private void ChangeView(int world, int location)
    {
        var isHome = world < 0 || location < 0 || (world == _data.World && location == _data.Location);
        if (isHome || HasFinished(world, location))
        {
            _data.ViewWorld = isHome ? -1 : world;
            _data.ViewLocation = isHome ? -1 : location;
            Push("view_world_id");
            Push("view_location_id");
            if (!isHome)
            {
                Advance(QuestType.daily_quest_type_travel_back);
            }
        }

        // This alone leaves the map, so it comes also when nothing changed.
        Call("onReqChangeViewWorld", _data.World, _data.Location, _data.ViewWorld, _data.ViewLocation);
    }

    private bool HasFinished(int world, int location) =>
        world < _data.Worlds.Count && location < Settings.worlds[world].location.Count && _data.Worlds[world].Index > 0
        && (world != _data.World || location < _data.Location);

    private void CompletePuzzle(int world)
    {
        if (world < 0 || world >= _data.Worlds.Count)
        {
            return;
        }

        var state = _data.Worlds[world];
        var all = (1 << Settings.worlds[world].location.Count) - 1;
        if ((state.Puzzles & all) == all && !state.Flags.HasFlag(WorldsFlags.PuzzleComplete))
        {
            state.Flags |= WorldsFlags.PuzzleComplete;
            Push("worlds");
            Give(SettingRewardType.puzzle_complete, Settings.worlds[world].puzzle_ureward);
            Advance(QuestType.daily_quest_type_puzzle_complete);
        }
    }

    /// <summary>Asked at every closing of the popup until the flag is seen, paid once.</summary>
    private void CompleteWorld()
    {
        if (IsLastLocation && BuildingsWord.IsTop(_data.Buildings, TopLevel) && TakeWorldReward() is { } reward)
        {
            Push("worlds");
            Give(SettingRewardType.world_complete, reward);
        }
    }

    private UReward? TakeWorldReward()
    {
        var state = _data.Worlds[_data.World];
        if (state.Flags.HasFlag(WorldsFlags.WorldComplete))
        {
            return null;
        }

        // Broken buildings do not hold the player back.
        state.Flags |= WorldsFlags.Passed | WorldsFlags.WorldComplete;
        return Settings.worlds[_data.World].world_ureward;
    }

    private void SetWorldBits(int slot, ulong mask)
    {
        // The other words mark what was bought or won, and only the rules write them.
        if (slot == (int)BitStorageSlot.complete_slot_world)
        {
            _data.Bits[slot] |= mask;
        }

        Push("bit_storage");
    }

    /// <summary>
    /// The client marks a world before it shows the reward. When it ended in between, the mark is taken
    /// back, so that the reward is offered again.
    /// </summary>
    private void ForgetUnpaidWorlds()
    {
        for (var world = 0; world < _data.Worlds.Count; world++)
        {
            if (!_data.Worlds[world].Flags.HasFlag(WorldsFlags.WorldComplete))
            {
                _data.Bits[(int)BitStorageSlot.complete_slot_world] &= ~(1UL << world);
            }
        }
    }
}
