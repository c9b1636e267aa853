namespace Velmora.Game;

/// <summary>The map of the worlds. It is made once for a session and stays.</summary>
public sealed class MapWindow : BuiltSoonWindow
{
    public bool IsOpeningNewElement { get; set; }

    /// <summary>It opens for a world that has just become free.</summary>
    public bool _IsNewWorldOpen { get; set; }

    public void SetManagers(WindowsManager? windowsManager, GameManager gm) => SetManager(gm);

    public void LoadMap()
    {
    }

    public void UpdateTemplatesLocalization()
    {
    }

    public override void OpenWindow()
    {
        gameManager!.isNeedToShowPopupsChain = true;
        gameManager.hudManager?.HideAll();
        base.OpenWindow();
    }

    public override void CloseWindow()
    {
        gameManager!.isMapWilBeOpen = false;
        base.CloseWindow();
    }

    protected override void Leave(WindowsManager? windows) => windows?.LeaveWindow(this);
}
