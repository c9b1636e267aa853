namespace Velmora.Game;

/// <summary>The root of a location.</summary>
public sealed class LocationController : Behaviour
{
    public List<MyBuilding> buildings { get; set; } = [];

    /// <summary>Shows what the player has built at the location being built.</summary>
    public void Show(Account account)
    {
        foreach (var building in buildings)
        {
            if (account.buildings.Find(known => known.id == building.id) is { } state)
            {
                building.Show(account.currentWorldId, account.currentLocationId, state);
            }
        }
    }
}
