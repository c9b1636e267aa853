namespace Velmora.Game;

/// <summary>
/// The map of the worlds: every world that the player has opened, the newest on top, and on it the player's plate. It is made
/// once for a session and stays. Who opens it for something new sets a flag before.
/// </summary>
public sealed partial class MapWindow : Window
{
    private WindowsManager _windowsManager = null!;
    private Routine? _showing;

    /// <summary>The layouts: the first for a world of 13 locations, the second for every other.</summary>
    public List<Template> worldTemplates { get; set; } = [];

    [FromTemplate] public Template selectorTemplate { get; set; } = null!;

    /// <summary>What is scrolled: the worlds and, while one is chosen, the selector.</summary>
    [FromTemplate] public SceneObject contentRect { get; set; } = null!;

    [FromTemplate] public CloudsWindow _cloudsWindow { get; set; } = null!;

    [FromTemplate] public SceneObject _inputBlocker { get; set; } = null!;

    /// <summary>The tutorial's flight over the map.</summary>
    [FromTemplate] public Template introTemplate { get; set; } = null!;

    [FromTemplate] public MapBackground _mapBackground { get; set; } = null!;

    [FromTemplate] public SceneObject backButton { get; set; } = null!;

    /// <summary>The plate that shows now.</summary>
    public PlayerAvatarInMapWindow? currentAvatar { get; set; }

    /// <summary>The server has just moved the player to the next location; the map plays how its island opens.</summary>
    public bool IsOpeningNewElement { get; set; }

    /// <summary>The last location of a world is finished: the next world is to be chosen.</summary>
    public bool IsNewWorldOpen { get; set; }

    /// <summary>There is nothing left to play, and the player has been told.</summary>
    public bool endOfContentWasShowed { get; set; }

    public override void Init()
    {
        base.Init();
        ActivateInputBlocker(false);
        Messages.Subscribe(MsgName.CHANGE_VIEW_WORLD_ID, this, ViewedChange);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, DrawReward);
    }

    public void SetManagers(WindowsManager windowsManager, GameManager gm)
    {
        SetManager(gm);
        _windowsManager = windowsManager;
    }

    public override void OpenWindow()
    {
        _windowsManager.villageView?.HoldPages(false);
        CheckShowCompleteWorldPopup();
        base.OpenWindow();
        LoadMap();
        if (_windowsManager.currentState == WindowsManager.States.Slot)
        {
            _windowsManager.slotsWindow?.CloseWindow();
        }

        gameManager!.hudManager?.HideAll();
        backButton.SetActive(!FUEManager.Instance.IsPlaying());
        if (IsNewWorldOpen)
        {
            SetToOpenNewWorld();
        }
        else
        {
            SetToCenteringOnActiveLocation();
        }

        _windowsManager.bottomMenu?.ShowBottomMenu(false);
    }

    public void ActivateInputBlocker(bool isShown) => _inputBlocker.SetActive(isShown);

    public void UpdateTemplatesLocalization() => _templates.ForEach(world => world.UpdateLocalization());
}
