namespace Velmora.Game;

/// <summary>The map of the worlds.</summary>
public sealed class MapWindow : Window
{
    /// <summary>It opens for a world that has just become free.</summary>
    public bool _IsNewWorldOpen { get; set; }

    public void SetManagers(WindowsManager? windowsManager, GameManager gm) => SetManager(gm);

    public void LoadMap()
    {
    }

    public override void OpenWindow()
    {
        gameManager!.isNeedToShowPopupsChain = true;
        base.OpenWindow();
    }

    public override void CloseWindow()
    {
        gameManager!.isMapWilBeOpen = false;
        base.CloseWindow();
    }
}
