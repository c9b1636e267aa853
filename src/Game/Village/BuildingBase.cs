/*
 * Holds a building's level and broken flag, and keeps its smoke in step with them. Building.Init
 * calls Take first, then Init the first time and Update afterwards. Both end in SetSmoke, so an
 * override that skips the base call leaves the smoke stale.
 */
namespace Velmora.Game;

/// <summary>The state of one building, and the rules it follows on a screen.</summary>
public abstract class BuildingBase
{
    private SceneObject? _brokenSmoke;

    public int buildingLevel { get; private set; }

    public int BuildingID { get; private set; }

    public bool isBroken { get; private set; }

    public GameManager gameManager { get; private set; } = null!;

    protected WindowsManager windowsManager { get; private set; } = null!;

    protected Building building { get; private set; } = null!;

    /// <summary>Once, when it is bound to its building.</summary>
    public virtual void Init(Building place, GameManager gm, WindowsManager wm)
    {
        (building, gameManager, windowsManager) = (place, gm, wm);
        SetSmoke();
    }

    /// <summary>The state has changed.</summary>
    public virtual void Update(Building place) => SetSmoke();

    /// <summary>
    /// Must run before Init or Update, since SetSmoke reads these values.
    /// </summary>
    public void Take(Account.TBuilding record) => (BuildingID, buildingLevel, isBroken) = (record.id, (int)record.level, record.broken_flag);

    public void AddSmokeToBuilding()
    {
        _brokenSmoke ??= Core.Instance.resourceManager.PrefabsData?.smokePrefab?.Instantiate(building.Object);
        // Set on each call, because the effect's height changes with the level.
        _brokenSmoke?.WorldPosition = building.EffectPos(buildingLevel);
    }

    public void RemoveSmokeFromBuilding()
    {
        _brokenSmoke?.Destroy();
        _brokenSmoke = null;
    }

    private void SetSmoke()
    {
        // At level 0 nothing stands there, so a broken flag alone raises no smoke.
        if (isBroken && buildingLevel > 0)
        {
            AddSmokeToBuilding();
        }
        else
        {
            RemoveSmokeFromBuilding();
        }
    }
}
