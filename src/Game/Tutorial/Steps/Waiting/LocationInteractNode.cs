namespace Velmora.Game;

/// <summary>Waits until the player taps a building of his village.</summary>
public sealed class LocationInteractNode : ActionNode
{
    public int BuildingIndex { get; set; }

    protected override void Start() => GetBuilding(BuildingIndex, building => building.touch.Get<BuildingInteract>()!.EnableFUE(Finish));
}
