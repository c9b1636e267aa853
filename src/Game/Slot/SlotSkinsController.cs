namespace Velmora.Game;

/// <summary>Dresses the slot machine for the player's location.</summary>
public sealed class SlotSkinsController : Behaviour
{
    public void LoadSlotSkin(int world, int location)
    {
    }
}
