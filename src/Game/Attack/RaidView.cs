namespace Velmora.Game;

/// <summary>Another player's village, being robbed.</summary>
public sealed class RaidView : Behaviour, IBuiltSoon
{
    /// <summary>The transition has ended: the bags may fall.</summary>
    public bool isCanShowSpawnBags { get; set; }

    public void Init(GameManager gm, WindowsManager wm)
    {
    }

    public void ShowView()
    {
    }

    public void HideView()
    {
    }
}
