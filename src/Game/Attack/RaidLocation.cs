namespace Velmora.Game;

/// <summary>The village that is robbed. Nothing in it can be touched but the bags.</summary>
public sealed class RaidLocation : LocationBase
{
    /// <summary>Where bags fall.</summary>
    public List<SceneObject> raidPositions { get; } = [];

    /// <summary>The bags, in the order they fell.</summary>
    public List<RaidInteract> RI { get; } = [];

    public override void Init(LocationController controller, GameManager gm, WindowsManager wm)
    {
        base.Init(controller, gm, wm);
        controller.Object.GetAllInChildren<BuildingInteract>().ForEach(touch => touch.Object.SetActive(false));
        raidPositions.AddRange(controller.bagParent.Children);
        foreach (var (building, record) in controller.BuildingsArray.Zip(GameManager.account!.timeLord!.buildings))
        {
            building.Init<RaidBuilding>(record, gm, wm);
        }
    }

    public void DeactivateRaidInteracts() => RI.ForEach(bag => bag.Enabled = false);

    public override void Derigister()
    {
        raidPositions.Clear();
        RI.Clear();
    }
}
