namespace Velmora.Game;

/// <summary>Another player's village, being robbed.</summary>
public sealed class RaidView : Behaviour, IBuiltSoon
{
    public void Init(GameManager gm, WindowsManager wm)
    {
    }

    public void HideView()
    {
    }
}
