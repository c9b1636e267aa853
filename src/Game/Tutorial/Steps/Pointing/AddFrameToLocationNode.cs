namespace Velmora.Game;

/// <summary>Shows a building of the village through the dark ground.</summary>
public sealed class AddFrameToLocationNode : ActionNode
{
    public int BuildingIndex { get; set; }

    protected override void Start() => GetBuilding(BuildingIndex, building =>
    {
        Elements.Light(building.touch);
        Finish();
    });
}
