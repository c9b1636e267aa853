/*
 * Wires the HUD's counters and buttons to the game and governs whether they take input. Init
 * stores the game manager, finds and initialises the pieces and decides whether the travel button
 * shows; it must run before the input methods, which read _gm. Input is held in two ways in
 * gm.turns: Act.Touch, held in this object's name together with the blocker object, and Act.Press,
 * held for whichever owner asks. Changes to the turns come back through ShowTurns, which switches
 * the child buttons.
 */
namespace Velmora.Game;

/// <summary>The counters and buttons that stay over the game's screens.</summary>
public sealed partial class HUDManager : Behaviour
{
    /// <summary>This button stays alive while the HUD takes no input.</summary>
    private const string FreeButton = "Test_Button_Core";

    private SceneObject? _storeLastBuyingClick;
    private GameManager _gm = null!;
    /// <summary>
    /// The press state last applied to the buttons, compared in ShowTurns so that unrelated turn
    /// changes don't walk the children again.
    /// </summary>
    private bool _isHeld;

    public HUDAnimations? hudAnimations { get; set; }

    public CoinsHUD? coins { get; set; }

    public CoinsForAdHUD? coinsForAd { get; set; }

    public StarsHUD? stars { get; set; }

    public ShieldsHUD? shields { get; set; }

    public VillageShopHUD? villageShop { get; set; }

    public MenuHUD? menu { get; set; }

    public TravelButtonHUD? travelHud { get; set; }

    public HUDIndicators? indicators { get; set; }

    /// <summary>Catches every touch while it is shown.</summary>
    public SceneObject? inputBlocker { get; set; }

    public bool isBlockInput => _gm.turns.IsHeld(Act.Touch, this);

    public NotificationController? notificationController { get; private set; }

    public void Init(Camera? camera, GameManager gm, WindowsManager? wm)
    {
        _gm = gm;
        _gm.turns.Changed += ShowTurns;
        Messages.Subscribe(MsgName.HUD_BLOCK_INPUT, this, BlockInput);
        notificationController = new NotificationController();
        hudAnimations ??= Object.Get<HUDAnimations>();
        hudAnimations?.Init(this);
        // This hold outlasts Init: touches stay blocked until ActivateInputBlocker(false) is
        // called.
        ActivateInputBlocker(true);
        (coins ??= Part<CoinsHUD>())?.Init(gm, wm);
        (travelHud ??= Part<TravelButtonHUD>())?.Init(gm, wm);
        (coinsForAd ??= Part<CoinsForAdHUD>())?.Init(gm, wm);
        (stars ??= Part<StarsHUD>())?.Init(gm, wm);
        (shields ??= Part<ShieldsHUD>())?.Init(gm, wm);
        (villageShop ??= Part<VillageShopHUD>())?.Init(gm, wm);
        (menu ??= Part<MenuHUD>())?.Init(gm, wm);
        indicators ??= Object.Get<HUDIndicators>();
        indicators?.Init(gm);
        notificationController.Init(gm, this, wm);
        ChangeCanvasMatch();
        // World 0 already counts as a visited one; a negative id or no account hides the button.
        // This comes after travelHud's own Init, which hides it and would otherwise undo the
        // choice.
        if (GameManager.account is { viewWorldId: >= 0 })
        {
            ShowTravelButton();
        }
        else
        {
            HideTravelButton();
        }

        // Changed tells only of later changes, so a press hold taken before the subscription is
        // applied here.
        ShowTurns();
    }

    public void ActivateInputBlocker(bool state)
    {
        _gm.turns.Set(Act.Touch, state, this);
        inputBlocker?.SetActive(state);
    }

    public void ChangeCanvasMatch()
    {
        if (Object.Get<Canvas>() is { } canvas)
        {
            CanvasAdaptation.Adapt(canvas);
        }
    }

    /// <summary>Where purchased rewards fly from.</summary>
    public void SetStoreLastBuyingClick(SceneObject? item) => _storeLastBuyingClick = item ?? _storeLastBuyingClick;

    public SceneObject? GetStoreLastBuyingClick() => _storeLastBuyingClick;

    public void BlockInput(bool state, IOwner owner) => _gm.turns.Set(Act.Press, state, owner);

    /// <summary>A blocked HUD's buttons are dead, whoever blocks it.</summary>
    private void ShowTurns()
    {
        var state = !_gm.turns.May(Act.Press);
        if (state == _isHeld)
        {
            return;
        }

        _isHeld = state;
        foreach (var button in Object.GetAllInChildren<Button>())
        {
            // The free button is skipped only when blocking; on release it is enabled like the
            // others.
            if (state && button.Name == FreeButton)
            {
                continue;
            }

            button.Enabled = !state;
            if (button.Object.Get<ButtonClickEffect>() is { } effect)
            {
                effect.Enabled = !state;
            }
        }
    }

    protected override void OnCreated() => Stage.ScreenChanged += ChangeCanvasMatch;

    protected override void OnDestroyed()
    {
        Stage.ScreenChanged -= ChangeCanvasMatch;
        // Despite its null! initialiser, _gm is still null when the object is destroyed before
        // Init has run.
        _gm?.turns.Changed -= ShowTurns;
        notificationController?.StopWaiting();
    }

    private T? Part<T>()
        where T : HUDElement => Object.GetInChildren<T>();
}
