namespace Velmora.Game;

/// <summary>The root of a location.</summary>
public sealed class LocationController : Behaviour
{
    public List<MyBuilding> buildings { get; set; } = [];
}
