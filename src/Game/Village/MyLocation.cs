using SkiaSharp;

namespace Velmora.Game;

/// <summary>The player's own village: the location being built, or an earlier one that is being visited.</summary>
public sealed class MyLocation : LocationBase
{
    /// <summary>What analytics call the first finished buildings.</summary>
    private static readonly string[] FullSteps = ["first_building_full", "second_building_full", "third_building_full", "fourth_building_full", "fifth_building_full"];

    private readonly Lifetime _lifetime = new();

    /// <summary>What the player has just paid for a building; told right before the building rises.</summary>
    private long? _payment;

    public List<MyBuilding> myBuildings { get; private set; } = [];

    /// <summary>The building that was raised last, until its card has shown the tick for it; -1 for none.</summary>
    public int LastBuildingId { get; private set; } = -1;

    private static Account Account => GameManager.account!;

    /// <summary>The level at which a building is finished here.</summary>
    public static int TopLevel => Account.isCurrentLocation() ? Account.GetCurrentBuildingsLevelCount() : Account.GetViewBuildingsLevelCount();

    /// <summary>Of the extra upgrade, by the level that the player has or had here.</summary>
    public static int ExtraPrice
    {
        get
        {
            var rows = GameManager.gameSettings!.levels;
            var level = Account.isCurrentLocation() ? Account.level : MapWindow.GetLevelByWorldAndLoc(Account.viewWorldId, Account.viewLocationId);
            return rows[Math.Clamp(level, 0, rows.Count - 1)].extra_building_price;
        }
    }

    public override void Init(LocationController controller, GameManager gm, WindowsManager wm)
    {
        base.Init(controller, gm, wm);
        Core.Instance.resourceManager.GraphicData?.GetVBIcons();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQBUILDINGUP, _lifetime, UpgradeBuilding);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_BUILDINGS, _lifetime, UpdateBuildings);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQEXTRABUILDINGUP, _lifetime, UpgradeExtra);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COINS_CHANGED, _lifetime, RememberPayment);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COINS, _lifetime, (_, _) => CheckPrices());
        SyncBuildings();
    }

    public override void UpdateState() => SyncBuildings();

    public override void Derigister() => _lifetime.Dispose();

    /// <summary>Hands out the tick for the last step, once.</summary>
    public bool TakeTick(int buildingID)
    {
        if (LastBuildingId != buildingID)
        {
            return false;
        }

        LastBuildingId = -1;
        return true;
    }

    /// <summary>All five stand unbroken at their top level.</summary>
    public bool IsAllBuildingsComplete() => myBuildings.TrueForAll(building => !building.isBroken && building.buildingLevel == TopLevel);

    /// <summary>What a building's next step costs: the extra upgrade, the repair, or a further level. Null when there is none.</summary>
    public int? NextPrice(int buildingID)
    {
        if (myBuildings.Find(known => known.BuildingID == buildingID) is not { } building)
        {
            return null;
        }

        if (building.isExtra && IsAllBuildingsComplete())
        {
            return ExtraPrice;
        }

        return Account.buildings[buildingID].NextPrice;
    }

    /// <summary>What the player lacks for a building's next step.</summary>
    public ulong MissingCoins(int buildingID) =>
        NextPrice(buildingID) is { } price && (ulong)price > Account.coins ? (ulong)price - Account.coins : 0;

    /// <summary>Marks the building that the puzzle's piece is won with, once all are finished.</summary>
    public void SetPuzzle()
    {
        var (world, location) = Account.ShownLocation;
        var extraId = GameManager.gameSettings!.worlds[world].location[location].extra_building_id;
        var isWon = Account.IsPuzzleComplete(world, location);
        var isComplete = IsAllBuildingsComplete();
        foreach (var building in myBuildings)
        {
            building.isExtra = building.BuildingID == extraId;
            if (!building.isExtra)
            {
                continue;
            }

            if (isComplete && !isWon)
            {
                building.AddPuzzleToBuilding();
            }
            else
            {
                building.RemovePuzzleFromBuilding();
            }
        }
    }

    /// <summary>What hangs over the buildings must not hide what another costs.</summary>
    public void SpreadMarks()
    {
        // The price on a plot stays where it is.
        var taken = new List<SKRect>();
        foreach (var building in myBuildings.OrderBy(building => building.buildingLevel > 0))
        {
            building.GiveWay(taken);
            if (building.MarkArea is { } area)
            {
                taken.Add(area);
            }
        }
    }

    private void SyncBuildings()
    {
        for (var id = 0; id < locationController.BuildingsArray.Count; id++)
        {
            locationController.BuildingsArray[id].Init<MyBuilding>(Record(id), gameManager, windowsManager);
        }

        myBuildings = locationController.GetBuildingsByType<MyBuilding>();
        SetPuzzle();
        myBuildings.FindAll(building => !building.IsUnderWorks).ForEach(building => building.UpdateExtraBuilding());
        SpreadMarks();
        CheckPrices();
    }

    /// <summary>What is visited stands finished, whatever has become of the player's present buildings.</summary>
    private static Account.TBuilding Record(int id) => Account.isCurrentLocation()
        ? Account.buildings.ElementAtOrDefault(id) ?? new Account.TBuilding { id = (sbyte)id }
        : new Account.TBuilding { id = (sbyte)id, level = (uint)Account.GetViewBuildingsLevelCount() };

    /// <summary>While an upgrade is shown, its own animation takes the news. Those of the next location are not for this one.</summary>
    private void UpdateBuildings()
    {
        if (Account.isCurrentLocation() && gameManager is { IsUpgradeAnimation: false, isReqSended: false })
        {
            SyncBuildings();
            if (!IsAllBuildingsComplete())
            {
                // A struck village must be repaired before the player can travel on.
                gameManager.hudManager?.HideTravelButton();
            }
        }
    }

    private void CheckPrices() => myBuildings.ForEach(building => building.CheckCanUpgrade());

    private void RememberPayment(Account.Coins change, bool isFromRaid)
    {
        if (change.from is EFrom.building_up or EFrom.building_fix)
        {
            _payment = change.amount;
        }
    }

    private void UpgradeBuilding(bool success, int buildingID, int stars)
    {
        gameManager.EndUpgradeRequest(buildingID);
        if (myBuildings.Find(known => known.BuildingID == buildingID) is not { } building)
        {
            return;
        }

        if (success)
        {
            if (Account.level == 0 && Account.buildings[buildingID].level == TopLevel)
            {
                FUEManager.Instance.FUESettings.SendFUEAnalytics(4400 + 100 * buildingID, FullSteps[buildingID]);
            }

            LastBuildingId = buildingID;
            building.UpgradeBuilding((int)Account.buildings[buildingID].level, stars, _payment);
        }
        else
        {
            gameManager.RefuseUpgrade(building, FromWhwre.IslandUp);
        }

        _payment = null;
    }

    private void UpgradeExtra(bool success, int stars)
    {
        if (myBuildings.Find(known => known.isExtra) is not { } building)
        {
            return;
        }

        gameManager.EndUpgradeRequest(building.BuildingID);
        if (success)
        {
            var (world, location) = Account.ShownLocation;
            LastBuildingId = -1;
            gameManager.hudManager?.HideTravelButton();
            building.UpgradeExtra();
            Account.analyticsLocation(world, location, building.BuildingID, building.buildingLevel + 1, isComplete: false, isPuzzleComplete: true, isRepair: false);
        }
        else
        {
            gameManager.RefuseUpgrade(building, FromWhwre.IslandExtraUp);
        }
    }
}
