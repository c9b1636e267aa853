namespace Velmora.Game;

/// <summary>Another player's village, under attack.</summary>
public sealed class AttackView : Behaviour
{
    public void Init(GameManager gm, WindowsManager wm)
    {
    }

    public void Deregister()
    {
    }

    public void HideView()
    {
    }
}
