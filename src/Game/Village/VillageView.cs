namespace Velmora.Game;

/// <summary>The village that the player builds or visits.</summary>
public sealed class VillageView : Behaviour
{
    public LocationController? locationController { get; set; }

    public void Deregister()
    {
    }
}
