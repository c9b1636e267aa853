namespace Velmora.Game;

/// <summary>A raid on another player's village.</summary>
public sealed class RaidView : Behaviour
{
    public void Deregister()
    {
    }
}
