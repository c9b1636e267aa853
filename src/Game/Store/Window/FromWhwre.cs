namespace Velmora.Game;

/// <summary>Where the player ran out of coins or spins.</summary>
public enum FromWhwre
{
    Slots = 0,
    IslandUp = 1,
    IslandExtraUp = 2,
    Map = 3,
}
