namespace Velmora.Game;

/// <summary>A building of the village that is robbed: it only stands there.</summary>
public sealed class RaidBuilding : BuildingBase
{
    public override void Init(Building place, GameManager gm, WindowsManager wm)
    {
        base.Init(place, gm, wm);
        place.Show(buildingLevel, isBroken);
    }
}
