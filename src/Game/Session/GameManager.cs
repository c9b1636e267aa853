using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The game session: opens the game once the player is logged in, and is where features find the session's shared objects
/// and flags.
/// </summary>
public sealed partial class GameManager : AppTaskBase
{
    private bool isAuto;
    private Routine? waitForFue;
    private FollowFBInstaManager? _followFBInstaManager;

    /// <summary>The player, from login until the session closes.</summary>
    public static Account? account { get; set; }

    /// <summary>The settings document in use.</summary>
    public static GameSettings? gameSettings { get; set; }

    public static CouponsController? couponController { get; private set; }

    public GameUIManager? uiManager { get; private set; }

    /// <summary>Notices that lie over whatever the session shows.</summary>
    public CoreUIManager? notices { get; private set; }

    public HUDManager? hudManager { get; private set; }

    public WindowsManager? windowsManager { get; private set; }

    public RewardsManager? rewardsManager { get; private set; }

    public RewardLinksManager? rewardLinksManager { get; private set; }

    public MapWindow? mapWindow { get; private set; }

    public Camera? UICamera { get; private set; }

    /// <summary>The daily-bonus card to share.</summary>
    public DailyBonusData? cardToShare { get; set; }

    /// <summary>Buildings with a step that was asked for and is not shown to its end.</summary>
    public IEnumerable<int> buildingsToUpgrade =>
        windowsManager?.villageView?.Location?.myBuildings.Where(static building => building.IsRising).Select(static building => building.BuildingID) ?? [];

    /// <summary>A building is being raised: the pages stay where they are.</summary>
    public bool IsUpgradeAnimation => !turns.May(Act.Move);

    public int CurrentSelectedBuildingID { get; set; } = -1;

    public int SpinsCount { get; set; }

    public bool LastBuildingUpgradeWasWrong { get; set; }

    public bool LastDailyBonusWasFree { get; set; }

    public bool helpersWindowIsOpen { get; set; }

    public Turns turns { get; private set; } = null!;

    /// <summary>The game itself stands still.</summary>
    public bool isBlockInteract => !turns.May(Act.Touch);

    /// <summary>Something is in the way of the player's taps.</summary>
    public bool IsBlockInput => turns.IsBusy;

    /// <summary>The machine spins by itself: the screen stays awake and the bottom menu is shut.</summary>
    public bool isAutoSpin
    {
        get => isAuto;
        set
        {
            core.Stage.Device.KeepAwake = value;
            if (value || FUEManager.Instance.FUESettings.GiftPopupIsShowed())
            {
                windowsManager?.bottomMenu?.SetAllButtonsToBlockedState(value);
            }

            isAuto = value;
        }
    }

    /// <summary>Lets the game stand still until the same owner lets it go on.</summary>
    public void SetBlockInteract(bool state, IOwner owner) => turns.Set(Act.Play, state, owner);

    public SceneObject? GetRootForPopups() => uiManager?.GetRoot();

    /// <summary>Where a point of the world lies on the windows' canvas, from its middle.</summary>
    public Vector2 GetWorldCoordinates(Vector2 position)
    {
        if (windowsManager is not { } windows || core.Stage.MainCamera is not { } camera)
        {
            return Vector2.Zero;
        }

        return (camera.WorldToViewport(position) - new Vector2(0.5f)) * windows.Object.Size;
    }

    /// <summary>One more upgrade finishes the location.</summary>
    public bool IsLastBuildingInLocation()
    {
        if (account is not { } player)
        {
            return false;
        }

        var top = player.GetCurrentBuildingsLevelCount();
        var unfinished = player.buildings.FindAll(building => building.level != top);
        return unfinished.TrueForAll(building => building.level >= top - 1) && unfinished.Count < 2;
    }

    /// <summary>The day's free bonus has not been taken.</summary>
    public bool CheckFreeDailyBonus() => gameSettings is not null && account is { } player && player.last_day_daily_bonus < player.getServerDay();

    public override void Close()
    {
        StopRoutines();
        FUEManager.Instance.Leave();
        Deregister();
        rewardsManager = null;
        couponController?.Deregister();
        couponController = null;
        uiManager?.DestroyAllPopups();
        uiManager = null;
        _followFBInstaManager = null;
        hudManager?.Object.Destroy();
        hudManager = null;
        windowsManager = null;
        notificationElements.ForEach(toast => toast.Object.Destroy());
        notificationElements.Clear();
        mapWindow?.Object.Destroy();
        mapWindow = null;
        clickType = ClickOnNotification.None;
        cardToShare = null;
        account = null;

        // All that still plays there is the player's who has left; the next session makes its own.
        core.DestroyMainScreen();
    }

    public override void OnDestroy()
    {
        SaveSpinsMark();
        Deregister();
    }

    public override void OnQuit()
    {
        base.OnQuit();
        SaveSpinsMark();
    }

    public override void OnFocus(bool focused)
    {
        base.OnFocus(focused);
        if (focused && account is not null)
        {
            rewardLinksManager?.TryGetLinkValues();
        }
    }

    protected override void Init()
    {
        turns = new Turns(this);
        core.Stage.Device.KeepAwake = false;
        rewardLinksManager = new RewardLinksManager(this);
        couponController = new CouponsController();
        _followFBInstaManager = new FollowFBInstaManager();
        windowsManager = core.mainScreenObject?.GetInChildren<WindowsManager>();
        uiManager = core.mainScreenObject?.GetInChildren<GameUIManager>();
        uiManager?.Init(this);
        notices = core.Stage.Root.GetInChildren<CoreUIManager>();
        rewardsManager = new RewardsManager(this);
        Register();
        AudioController.Instance?.SetManager(windowsManager);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            RunInit();
        }
        else
        {
            Deregister();
        }
    }

    /// <summary>The player is logged in and the location is there.</summary>
    private void RunInit()
    {
        if (account is not { } player || gameSettings is not { } settings || windowsManager is not { } windows)
        {
            error = "The session cannot open without a player, settings and a main screen.";
            Log.Error(error);
            return;
        }

        var resources = core.resourceManager;
        rewardLinksManager!.Init();
        _followFBInstaManager!.Init(this);
        RegisterGifts();
        player.SetManager(this);
        player.FirstDay = player.getServerDay();
        resources.PrefabsData?.Init(this);
        UICamera = core.Stage.MainCamera;
        hudManager = resources.PrefabsData?.GetHUDManager();
        hudManager?.Init(UICamera, this, windows);
        windows.Init(this);
        ReportRestoredSpins(player, settings);
        rewardsManager!.SetCompleteAllLocations();
        resources.ImageLoader?.GetImage(null, player.icon, player.dbid, isNewAvatar: false);
        mapWindow = windows.GetWindow<MapWindow>();
        mapWindow.SetManagers(windows, this);
        mapWindow.LoadMap();
        core.localStorage?.user?.ForgetTheFuture(GameSettings.ServerNow, player.getServerDay());
        couponController!.UpdateCouponData();
        Start(GameSettings.WatchEvents());
        if (core.localStorage is { isBudleUpgrade: true })
        {
            windows.InitStoreWindow();
        }

        waitForFue?.Stop();
        waitForFue = Start(WaitFUEInitRoutine(() => Messages.SendImmidiatly(MsgName.SHOW_START_POPUPS)));
        core.ADSController.placementsManager.SetManager(this);
        core.ADSController.ResetPlacementsImpressionsNumber(false);
        uiManager?.Rehearse();
    }
}
