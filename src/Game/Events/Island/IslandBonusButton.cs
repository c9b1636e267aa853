namespace Velmora.Game;

/// <summary>Shows the island bonus and the time left for it.</summary>
public sealed class IslandBonusButton : Behaviour
{
    public void Hide() => Object.SetActive(false);
}
