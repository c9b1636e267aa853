using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The place where the player lives now, and its five buildings.</summary>
internal sealed class Village(Player player) : Feature<Village.State>(player, data => data.Village)
{
    /// <summary>The building's own animation must have begun before its location's reward comes.</summary>
    private const int LocationRewardDelay = 2;

    public static AccountPart Part { get; } = new AccountPart<Village>(player => player.Village)
    {
        Properties =
        {
            ["current_world_id"] = village => village.Data.World,
            ["current_location_id"] = village => village.Data.Location,
            ["buildings"] = village => village.Data.Buildings,
        },
        Requests =
        {
            { "reqBuildingUp", (Village village, int id, uint seen) => village.RaiseBuilding(id, seen) },
        },
        DebugRequests =
        {
            { "cheatBoomBuilding", (Village village, int id) => village.Break(id) },
        },
    };

    public long ArrivedAt => Data.ArrivedAt;

    public uint Buildings => Data.Buildings;

    public int Location => Data.Location;

    public int World => Data.World;

    public int TopLevel => Settings.worlds[Data.World].location[Data.Location].building_level_count;

    public int StepsLeft => Enumerable.Range(0, BuildingsWord.Count).Sum(id => TopLevel - BuildingsWord.Level(Data.Buildings, id));

    public bool IsLastLocation => Data.Location + 1 >= Settings.worlds[Data.World].location.Count;

    public long RepairPrice(int id)
    {
        var prices = LevelRow.building_prices[id];
        var step = Math.Min(BuildingsWord.Level(Data.Buildings, id), prices.Count) - 1;
        return (long)(Settings.multiplier_price_to_fix_building * prices[step]);
    }

    private void RaiseBuilding(int id, uint seen)
    {
        if (id is < 0 or >= BuildingsWord.Count)
        {
            Call("onReqBuildingUp", false, id, 0);
            return;
        }

        var level = BuildingsWord.Level(Data.Buildings, id);
        var isRepair = level > 0 && BuildingsWord.IsBroken(Data.Buildings, id);
        if (level != BuildingsWord.Level(seen, id) || isRepair != (level > 0 && BuildingsWord.IsBroken(seen, id)))
        {
            // The player meant another step, or a repair, than the one he would pay for.
            Push("buildings");
            Call("onReqBuildingUp", false, id, 0);
            return;
        }

        var price = isRepair ? RepairPrice(id) : level < TopLevel ? LevelRow.building_prices[id][level] : long.MaxValue;
        if ((long)Player.Coins < price)
        {
            Call("onReqBuildingUp", false, id, 0);
            return;
        }

        Player.AddCoins(-price, isRepair ? EFrom.building_fix : EFrom.building_up, (int)EFromSubtype.building, id);
        var stars = isRepair ? 0 : 1;
        if (stars > 0)
        {
            Player.AddStars(stars, EFrom.building_up);
        }

        Data.Buildings = BuildingsWord.With(Data.Buildings, id, level + stars, isBroken: false);
        Push("buildings");
        FinishLocation();
        if (!isRepair && Player.Level == 0)
        {
            Call("analyticsBuildingUpgrade", (TopLevel * BuildingsWord.Count) - StepsLeft);
        }

        Call("onReqBuildingUp", true, id, stars);
        if (!isRepair)
        {
            Player.Quests.Advance(QuestType.daily_quest_type_upgrade);
            Player.Quests.Advance(QuestType.daily_quest_type_upgrade_building);
        }
    }

    private void FinishLocation()
    {
        if (Data.IsDone || !BuildingsWord.IsFinished(Data.Buildings, TopLevel))
        {
            return;
        }

        Data.IsDone = true;
        Data.RewardAt = Now + LocationRewardDelay;
        Player.IslandBonus.Win();
        if (IsLastLocation)
        {
            // Before the reward: with it the client asks whether there is anything left to play.
            Player.Map.Pass(Data.World);
        }

        Player.Quests.Advance(QuestType.daily_quest_type_current_location_comlete);
    }

    /// <summary>A reward that is due waits until the client's screens can show it.</summary>
    public void DelayReward(int seconds)
    {
        if (Data.RewardAt > 0)
        {
            Data.RewardAt = Now + seconds;
        }
    }

    public override void KeepTime()
    {
        if (Data.RewardAt > 0 && Now >= Data.RewardAt)
        {
            Player.Rewards.Draw(TakeLocationReward());
        }
    }

    public override void ForgetTheFuture()
    {
        Data.ArrivedAt = NotLater(Data.ArrivedAt);
        Data.RewardAt = Math.Min(Data.RewardAt, Now + Player.LongestStart);
    }

    /// <summary>A stranger's blow: a building falls by a step, and its star with it.</summary>
    public void Suffer(int building)
    {
        var before = BuildingsWord.Level(Data.Buildings, building);
        Break(building);
        if (BuildingsWord.Level(Data.Buildings, building) < before)
        {
            Player.AddStars(-1, EFrom.building_down);
        }
    }

    /// <summary>
    /// Whoever leaves has built everything, so what he did not take with him is his all the same: the reward of a
    /// location left with a broken building.
    /// </summary>
    public void Leave()
    {
        if (!Data.IsDone || Data.RewardAt > 0)
        {
            Player.Analytics.Tell(TakeLocationReward());
        }
    }

    public void Settle(int world, int location)
    {
        Data.World = world;
        Data.Location = location;
        Data.Buildings = 0;
        Data.IsDone = false;
        Data.ArrivedAt = Now;
        Push("buildings");
    }

    /// <param name="isCelebrated">What was not built earns nothing otherwise.</param>
    public void BuildAll(bool isCelebrated)
    {
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            Data.Buildings = BuildingsWord.With(Data.Buildings, id, TopLevel, isBroken: false);
        }

        Push("buildings");
        if (isCelebrated)
        {
            FinishLocation();
        }
        else
        {
            Data.IsDone = true;
        }
    }

    private void Break(int building)
    {
        if (building is >= 0 and < BuildingsWord.Count)
        {
            Data.Buildings = BuildingsWord.Strike(Data.Buildings, building);
            Push("buildings");
        }
    }

    private Reward TakeLocationReward()
    {
        Data.RewardAt = 0;
        var promise = LevelRow.ureward with { };
        if (promise.chest_amount == 0 && LevelRow.complete_reward_id > 0)
        {
            promise.chest_id = LevelRow.complete_reward_id;
            promise.chest_amount = 1;
        }

        return Player.Rewards.Collect(SettingRewardType.location_complete, promise);
    }

    public sealed class State
    {
        public int World { get; set; }
        public int Location { get; set; }
        public uint Buildings { get; set; }

        /// <summary>When the finished location's reward is due; 0 while there is none.</summary>
        public long RewardAt { get; set; }

        /// <summary>When the player came to the current location.</summary>
        public long ArrivedAt { get; set; }

        /// <summary>The current location was finished once; repairs after that earn nothing.</summary>
        public bool IsDone { get; set; }
    }
}
