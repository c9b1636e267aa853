namespace Velmora.Game;

/// <summary>The strip of the game's main screens, and the windows that open over it.</summary>
public sealed class WindowsManager : Behaviour
{
    private readonly Dictionary<Type, Window> _windowsDict = [];

    public enum States
    {
        Bank = 0,
        Collections = 1,
        Slot = 2,
        Village = 3,
        Friends = 4,
        Attack = 5,
        Raid = 6,
        Default = 7,
    }

    public TransitionAnimation? transitionAnimation { get; set; }

    /// <summary>Windows and toasts go here.</summary>
    public SceneObject? windowsRoot { get; set; }

    public SlotsWindow? slotsWindow { get; set; }

    public StorePopup? store { get; set; }

    public VillageView? villageView { get; set; }

    public AttackView? attakView { get; set; }

    public RaidView? raidView { get; set; }

    public BottomMenuController? bottomMenu { get; set; }

    public GameHintsManager gameHintsManager { get; } = new();

    public States currentState { get; set; } = States.Slot;

    public Window? activeWindow { get; private set; }

    public void Init(GameManager gm)
    {
    }

    public void Deregister()
    {
    }

    public bool CheckMoveNow() => false;

    public void OpenTabByType(States state, bool ignorePopupOpened) => currentState = state;

    public void InitStoreWindow() => store?.Init();

    public T GetWindow<T>()
        where T : Window, new()
    {
        if (!_windowsDict.TryGetValue(typeof(T), out var window))
        {
            window = new SceneObject(Stage, typeof(T).Name, windowsRoot ?? Object).Add<T>();
            _windowsDict[typeof(T)] = window;
            window.Init();
        }

        return (T)window;
    }

    public void OpenWindow<T>(bool autoOpen)
        where T : Window, new()
    {
        var window = GetWindow<T>();
        window.wasOpenedAutomatically = autoOpen;
        window.OpenWindow();
        activeWindow = window;
    }
}
