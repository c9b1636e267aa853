/*
 * Keeps the windows it makes in a dictionary under their class, so that a second request returns
 * the same instance. GetWindow builds a missing one from its template; OpenWindow goes on to Show,
 * which opens it and records it as activeWindow. DestroyWindow drops the entry, destroys the
 * object and passes on to LeaveWindow, which may run the waiting RemoveActiveWindowAction and
 * clears activeWindow if it was that window. The slot machine, collections, friends and store
 * windows are held in properties instead and do not pass through GetWindow here.
 */
namespace Velmora.Game;

/// <summary>The windows that open over the strip: one of each class, made when it is first asked for.</summary>
public sealed partial class WindowsManager
{
    private readonly Dictionary<Type, Window> _windowsDict = [];
    private WindowsDatabase? _windowsDatabase;

    /// <summary>The window opened last.</summary>
    public Window? activeWindow { get; private set; }

    /// <summary>Runs once, when the next window goes; the tutorials wait for that.</summary>
    public Action? RemoveActiveWindowAction { get; set; }

    private WindowsDatabase windowsDatabase =>
        _windowsDatabase ??= Core.Instance.resourceManager.GetResource<WindowsDatabase>(nameof(WindowsDatabase)) ?? new WindowsDatabase();

    public T GetWindow<T>()
        where T : Window
    {
        if (!_windowsDict.TryGetValue(typeof(T), out var window))
        {
            if (windowsDatabase.Find(typeof(T)) is not { } name || Stage.Assets.Template(name) is not { } template)
            {
                throw new InvalidDataException($"There is no template for the window {typeof(T).Name}.");
            }

            window = template.Instantiate<T>(windowsRoot!);
            window.SetManager(_gameManager);
            // Registered before Init, so that a GetWindow call for the same class from inside Init
            // finds this instance and makes no second one.
            _windowsDict[typeof(T)] = window;
            window.Init();
        }

        return (T)window;
    }

    /// <param name="autoOpen">The game opens it, not the player; only counts for a window that did not exist.</param>
    public void OpenWindow<T>(bool autoOpen)
        where T : Window
    {
        // Asked before GetWindow, which adds the entry and would make this false every time.
        var isNew = !_windowsDict.ContainsKey(typeof(T));
        var window = GetWindow<T>();
        if (isNew)
        {
            window.wasOpenedAutomatically = autoOpen;
        }

        Show(window);
    }

    public void Show(Window window)
    {
        window.OpenWindow();
        activeWindow = window;
    }

    /// <summary>Closes the window of a class, if there is one, whatever has opened since.</summary>
    public void CloseWindow<T>()
        where T : Window => _windowsDict.GetValueOrDefault(typeof(T))?.CloseWindow();

    public void DestroyWindow<T>()
        where T : Window
    {
        if (_windowsDict.GetValueOrDefault(typeof(T)) is { } window)
        {
            DestroyWindow(window);
        }
    }

    public void DestroyWindow(Window window)
    {
        // The entry goes by the runtime class, so a repeated call finds nothing and does not run
        // LeaveWindow twice.
        if (_windowsDict.Remove(window.GetType()))
        {
            window.Object.Destroy();
            LeaveWindow(window);
        }
    }

    /// <summary>A window no longer stands before the player; who waited for that goes on.</summary>
    public void LeaveWindow(Window window)
    {
        // While CantPlayNextTutorial is set, the waiting action is kept for a later window.
        if (!FUEManager.Instance.FUESettings.CantPlayNextTutorial)
        {
            RemoveActiveWindow();
        }

        // The action above may already have opened another window through Show; that one must stay
        // active.
        if (activeWindow == window)
        {
            activeWindow = null;
        }
    }

    public void RemoveActiveWindow()
    {
        // Cleared before the call, so that an action which registers a successor does not have it
        // wiped.
        var action = RemoveActiveWindowAction;
        RemoveActiveWindowAction = null;
        action?.Invoke();
    }

    /// <summary>
    /// The first three come from properties and may be null; the other listed types are created on
    /// request, but not opened.
    /// </summary>
    public Window? GetWindowByType(WindowTypes type) => type switch
    {
        WindowTypes.SlotMachineWindow => slotsWindow,
        WindowTypes.CollectionsWindow => collectionsWindow,
        WindowTypes.FriendsWindow => friendsWindow,
        WindowTypes.HelpersWindow => GetWindow<HelpersWindow>(),
        WindowTypes.DailyBonusWindow => GetWindow<DailyBonusWindow>(),
        WindowTypes.MenuWindow => GetWindow<MenuWindow>(),
        WindowTypes.AttackWindow => GetWindow<AttackWindow>(),
        _ => null,
    };

    /// <summary>
    /// Runs at the start and again on each arrival at the machine, so the slot window's Init is
    /// repeated.
    /// </summary>
    public void OpenSlotWindow()
    {
        slotsWindow?.SetManager(_gameManager);
        slotsWindow?.Init();
        slotsWindow?.OpenWindow();
    }

    public void InitStoreWindow()
    {
        store?.SetManager(_gameManager);
        store?.Init();
    }

    public void OpenCollectionsWindow(Action? onComplete)
    {
        collectionsWindow?.OpenWindow();
        onComplete?.Invoke();
    }

    public void OpenDailyBonusWindow(bool autoOpen) => OpenWindow<DailyBonusWindow>(autoOpen);

    public void ReopenDailyBonus()
    {
        var settings = FUEManager.Instance.FUESettings;
        // Keeps LeaveWindow from running the waiting action between the closing and the reopening.
        settings.CantPlayNextTutorial = true;
        GetWindow<DailyBonusWindow>().CloseWindow();
        OpenDailyBonusWindow(autoOpen: true);
        settings.CantPlayNextTutorial = false;
    }

    public void SendOpenWindowAnalytics(States state) => Report(state, ScreenAction.Opened);

    public void SendCloseWindowAnalytics(States state) => Report(state, ScreenAction.Closed);

    /// <summary>Pages are always opened by the player.</summary>
    private static void Report(States state, ScreenAction action) =>
        Messages.Send(MsgName.ANALYTICS_SHOW_SCREEN, state.ToString(), ScreenElement.Window, action, OpenedBy.Player);
}
