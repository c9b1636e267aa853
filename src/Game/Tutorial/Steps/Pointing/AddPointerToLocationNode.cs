using System.Numerics;

namespace Velmora.Game;

/// <summary>Puts the pointer on a building of the village.</summary>
public sealed class AddPointerToLocationNode : ActionNode
{
    public int BuildingIndex { get; set; }

    public PointerPositions PointerPosition { get; set; }

    protected override void Start() => GetBuilding(BuildingIndex, building =>
    {
        Elements.Point(building.touch, Vector2.Zero, PointerPosition);
        Finish();
    });
}
