/*
 * Sets up the enemy's village from the last spin's result and decides which buildings may be
 * struck. Init gives the buildings their records, collects the resulting AttackBuilding objects,
 * marks the targets and starts a routine for each target's crosshair. The IsTarget marks then
 * serve SpawnAttackArrow and GetLowestTarget.
 */
namespace Velmora.Game;

/// <summary>Another player's village, whose buildings can be struck.</summary>
public sealed class AttackLocation : LocationBase
{
    /// <summary>
    /// Null while the village is not darkened.
    /// </summary>
    private SceneObject? _darkness;

    public List<AttackBuilding> attackBuilding { get; private set; } = [];

    public override void Init(LocationController controller, GameManager gm, WindowsManager wm)
    {
        base.Init(controller, gm, wm);
        // The spin's result must already hold an enemy here.
        var records = GameManager.account!.lastSpinResult.enemy!.buildings;
        // Zip ends with the shorter list, so a building without a record is not initialised here.
        foreach (var (building, record) in controller.BuildingsArray.Zip(records))
        {
            building.Init<AttackBuilding>(record, gm, wm);
        }

        // Must follow the loop above and precede the two checks below, which read this list.
        attackBuilding = controller.GetBuildingsByType<AttackBuilding>();
        var isOpen = !CheckAllBuildingsComplete() && !CheckAllBuildingsZeroState();
        foreach (var building in controller.BuildingsArray)
        {
            // With levels 0, 2 and 5, the last two are targets; the empty plot is not.
            building.IsTarget = isOpen && building.buildingBase is { buildingLevel: > 0 };
            if (building.IsTarget)
            {
                controller.StartRoutine(SpawnAttackArrow(building));
            }
        }
    }

    public override void Derigister() => attackBuilding = [];

    /// <summary>Finished locations cannot be attacked.</summary>
    public bool CheckAllBuildingsComplete()
    {
        var top = GameManager.gameSettings!.worlds[locationController.worldID].location[locationController.locID].building_level_count;
        return HasBuildings() && attackBuilding.TrueForAll(building => building.buildingLevel >= top);
    }

    /// <summary>Nor can empty ones.</summary>
    public bool CheckAllBuildingsZeroState() => HasBuildings() && attackBuilding.TrueForAll(building => building.buildingLevel == 0);

    /// <summary>Darkens all but the buildings, for a tutorial.</summary>
    public void SetBuildingsAhead(bool isAhead)
    {
        const int Order = 20;
        // A repeated call adds no second layer of darkness.
        if (isAhead && _darkness is null)
        {
            _darkness = locationController.Stage.Assets.Template("tutorial/AttackNight")?.Instantiate(locationController.Object);
        }
        else if (!isAhead)
        {
            _darkness?.Destroy();
            _darkness = null;
        }

        foreach (var building in locationController.BuildingsArray)
        {
            if (isAhead)
            {
                building.Object.GetOrAdd<SortingOrder>().Order = Order;
            }
            else
            {
                building.Object.Get<SortingOrder>()?.Destroy();
            }
        }
    }

    /// <summary>The target that is easiest to reach.</summary>
    public Building? GetLowestTarget() => locationController.BuildingsArray.Where(building => building.IsTarget).MinBy(building => building.Object.WorldPosition.Y);

    /// <summary>
    /// TrueForAll is true for an empty list, so without this test a village with no buildings would
    /// pass as both finished and empty.
    /// </summary>
    private bool HasBuildings()
    {
        if (attackBuilding.Count == 0)
        {
            Log.Error("attackBuilding ia empty -> CheckIt!!!");
        }

        return attackBuilding.Count > 0;
    }

    /// <summary>The crosshairs come one after the other.</summary>
    private static IEnumerator<Wait> SpawnAttackArrow(Building building)
    {
        // Building 3 waits 0.6 seconds. Things may change meanwhile, so the target and its missing
        // crosshair are checked after the wait.
        yield return Wait.Seconds(building.buildingBase!.BuildingID / 5.0);
        if (building.IsTarget && building.attackArrow is null)
        {
            building.attackArrow = building.Stage.Assets.Template("strikes/Crosshair")?.Instantiate<AttackArrowInteract>(building.Object);
            building.attackArrow?.Init(building);
        }
    }
}
