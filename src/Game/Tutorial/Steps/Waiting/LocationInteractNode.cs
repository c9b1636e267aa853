namespace Velmora.Game;

/// <summary>Waits until the player taps a building of his village.</summary>
public sealed class LocationInteractNode : ActionNode
{
    public int BuildingIndex { get; set; }

    protected override void Start() => GetBuilding(BuildingIndex, building =>
    {
        Elements.Light(building.touch);

        // First the building does what it does.
        building.touch.Get<BuildingInteract>()!.EnableFUE(() => After(0, Finish));
    });

    protected override void Release() => Elements.HideSpotlight();
}
