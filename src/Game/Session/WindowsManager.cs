using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The game's main screens: five pages side by side on one strip, the views of villages in the world behind it, and the
/// windows that open over them.
/// </summary>
public sealed partial class WindowsManager : Behaviour
{
    /// <summary>Width of a page.</summary>
    public const float PageWidth = 1536;

    /// <summary>A backdrop with its mirror images is as many pages wide.</summary>
    private const float WideStep = 3.2f;

    private GameManager _gameManager = null!;
    private float _step = PageWidth;
    private bool _isInited;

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

    /// <summary>The canvas of the strip.</summary>
    [FromTemplate] public Canvas canvas { get; set; } = null!;

    /// <summary>The strip: its x selects the page.</summary>
    [FromTemplate] public SceneObject slotsRoot { get; set; } = null!;

    /// <summary>What belongs to the village but lies flat on the screen.</summary>
    [FromTemplate] public SceneObject villageRoot { get; set; } = null!;

    /// <summary>Windows and toasts go here.</summary>
    public SceneObject? windowsRoot { get; set; }

    public TransitionAnimation? transitionAnimation { get; set; }

    public AttackTransitionAnimation? AttackTransition { get; set; }

    public RaidTransitionAnimation? RaidTransition { get; set; }

    public SlotsWindow? slotsWindow { get; set; }

    public StorePopup? store { get; set; }

    public CollectionsWindow? collectionsWindow { get; set; }

    public FriendsListPopup? friendsWindow { get; set; }

    public VillageView? villageView { get; set; }

    public AttackView? attakView { get; set; }

    public RaidView? raidView { get; set; }

    public BottomMenuController? bottomMenu { get; set; }

    public GameHintsManager gameHintsManager { get; } = new();

    public UICoinTexts? uiCoinsTexts { get; set; }

    /// <summary>Stretched on the narrowest screens.</summary>
    public List<SceneObject> windowsBackgrounds { get; set; } = [];

    /// <summary>Fills the slot page's foot on tall screens.</summary>
    public SceneObject? _slotGrassGO { get; set; }

    /// <summary>The camera that sees the world; it moves along x with the strip.</summary>
    public Camera UICamera => Stage.MainCamera!;

    /// <summary>From one page of the strip to the next: in a wide window they stand apart, so that none looks into its neighbour.</summary>
    public float PageStep
    {
        get => _step;
        private set
        {
            foreach (var page in slotsRoot.Children)
            {
                page.AnchoredPosition *= new Vector2(value / _step, 1);
            }

            _step = value;
        }
    }

    /// <summary>Between two pages the camera moves this far.</summary>
    public float CamConst { get; private set; } = 15.33f;

    /// <summary>The portal plays: other screens do not switch now.</summary>
    public bool CantSwapWindow => !turns.May(Act.Leave);

    public Turns turns => _gameManager.turns;

    private States Shown => currentState is States.Attack or States.Raid ? States.Village : currentState;

    public void Init(GameManager gm)
    {
        _gameManager = gm;
        UICamera.Object.GetOrAdd<_MainCamera>();
        uiCoinsTexts?.Init(UICamera);
        Messages.Subscribe(MsgName.WM_OPEN_TAB_BY_TYPE, this, OpenTabByType);
        transitionAnimation?.Init(this);
        attakView?.Init(gm, this);
        raidView?.Init(gm, this);
        gameHintsManager.Init(this, gm);
        villageView?.Init(gm, this);
        InitStoreWindow();
        collectionsWindow?.Init();
        collectionsWindow?.SetManager(gm);
        friendsWindow?.Init();
        friendsWindow?.SetManager(gm);
        _isInited = true;
        FitScreen();
        OpenSlotWindow();
        bottomMenu?.Init(this, gm);
        CloseUnseenPages();
        SetSounds();
    }

    /// <summary>The village plays its own music, everything else the slot machine's.</summary>
    public void SetSounds()
    {
        if (GameManager.account is not { } account || AudioController.Instance is not { } audio)
        {
            return;
        }

        if (currentState == States.Village)
        {
            var (world, location) = account.ShownLocation;
            audio.CheckLocationSoundtrack(world, location);
        }
        else
        {
            audio.StopLocationSoundtrack();
            audio.PlayLoopSoundtrackByType(SoundtrackType.Slot);
        }
    }

    /// <summary>The narrower the screen, the more its width counts for the size of the interface.</summary>
    public void ChangeCanvasMatch()
    {
        CanvasAdaptation.Adapt(canvas);
        if (Stage.Aspect < _MainCamera.aspectMin)
        {
            _slotGrassGO?.SetActive(true);
        }

        foreach (var background in windowsBackgrounds)
        {
            background.LocalScale = new Vector2(1, Stage.Aspect <= 0.45f ? 1.07f : 1);
        }
    }

    public void CheckSmallestCanvasMatch(SceneObject background) => CanvasAdaptation.CoverNarrowScreen(background);

    protected override void OnCreated() => Stage.ScreenChanged += FitScreen;

    protected override void OnDestroyed() => Stage.ScreenChanged -= FitScreen;

    /// <summary>A window may change its shape while it runs.</summary>
    private void FitScreen()
    {
        if (!_isInited)
        {
            return;
        }

        CamConst = _MainCamera.IsNarrow(Stage) ? 14.5f : 15.33f;
        ChangeCanvasMatch();
        PageStep = WideScenery.IsWide(Stage) ? PageWidth * WideStep : PageWidth;
        if (!CheckMoveNow() && !isOnValueChange)
        {
            Place(Shown);
        }
    }
}
