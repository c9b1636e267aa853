namespace Velmora.Game;

/// <summary>An attack on another player's village.</summary>
public sealed class AttackView : Behaviour
{
    public void Deregister()
    {
    }
}
