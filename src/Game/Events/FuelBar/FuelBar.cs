namespace Velmora.Game;

/// <summary>
/// The bar at the machine's foot: fills with the symbols it asks for, and pays when a section is full. The server keeps the
/// progress; the bar shows it when the symbols have flown in.
/// </summary>
public sealed partial class FuelBar : Behaviour
{
    private GameManager? gameManager;
    private WindowsManager? _wm;
    private HUDManager? _hud;
    private MainFuelBarSection? _section;
    private Routine? _waitForIcon;

    /// <summary>Symbol and reward are worth their pictures only once.</summary>
    private MainFuelBar? _shownBar;

    public FuelBarEventButton? eventButton { get; set; }

    /// <summary>As it was when last asked for.</summary>
    public FuelBarStates lastState { get; private set; }

    /// <summary>A section is full and its reward has not left the bar: whatever the server says, this bar stays.</summary>
    public bool IsAnimation { get; private set; }

    [FromTemplate] public CanvasGroup group { get; set; } = null!;

    [FromTemplate] private Picture slider = null!;
    [FromTemplate] private Text progress = null!;
    [FromTemplate] private Text rewardAmount = null!;
    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private Picture rewardIcon = null!;
    [FromTemplate] private CanvasGroup lastSectionFlag = null!;
    [FromTemplate] private List<Sprite> rewardIcons = null!;

    public bool isInitialized { get; private set; }

    /// <summary>The player has a bar to show rewards on, though it may be hidden now.</summary>
    public bool isReady => gameManager is not null;

    /// <summary>The bar that shows; null for none.</summary>
    public MainFuelBar? currBar { get; private set; }

    /// <summary>Which bar the player fills now. Asking also chooses the bar, and hides it when there is none.</summary>
    public FuelBarStates currState
    {
        get
        {
            if (!IsAnimation)
            {
                return lastState = Choose();
            }

            if (_receivedReward.TryPeek(out var reward))
            {
                currBar = BarOf(reward) ?? currBar;
            }

            return lastState;
        }
    }

    private static Account Account => GameManager.account!;

    private static GameSettings Settings => GameManager.gameSettings!;

    private bool IsShown => group.Alpha > 0;

    public void Init(GameManager gm, WindowsManager? wm, HUDManager? hud)
    {
        (gameManager, _wm, _hud) = (gm, wm, hud);
        if (isInitialized)
        {
            return;
        }

        eventButton?.Init(this);
        lastSectionFlag.Alpha = currState == FuelBarStates.LastRegSection ? 1 : 0;
        if (lastState == FuelBarStates.Event && Settings.GetActiveEventsByType(GameEventType.FuelBar) is [var running, ..])
        {
            Account.reqMFBCheck(running.id);
        }

        isInitialized = true;
        UpdateData();
    }

    public void Hide()
    {
        group.Alpha = 0;
        isInitialized = false;
        _shownBar = null;
    }

    /// <summary>The event's time is over; a reward of its bar still shows there.</summary>
    public void EndEvent()
    {
        if (!IsAnimation && lastState == FuelBarStates.Event)
        {
            Hide();
        }
    }

    protected override void OnCreated()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEVEL, this, UpdateRewardsAmount);
        Messages.Subscribe(MsgName.RETURN_GAME_POPUP, this, ReturnPopup);
        Messages.Subscribe(MsgName.FUELBAR_EVENT_READY, this, EventReady);
        Messages.Subscribe(MsgName.FUELBAR_UPDATE, this, UpdateBar);
    }

    private static MainFuelBar? BarOf(TReward reward) => reward.elements[0].id1 != 0 ? Settings.EventFuelBar : Settings.RegularFuelBar;

    private FuelBarStates Choose()
    {
        var level = Account.level + 1;
        if (level < Settings.level_main_fuel_bar)
        {
            return None();
        }

        if (level < Settings.level_event_main_fuel_bar)
        {
            currBar = Settings.RegularFuelBar;
            return FuelBarStates.Regular;
        }

        if (Account.mfb_cur == 0)
        {
            currBar = Settings.RegularFuelBar;
            return FuelBarStates.LastRegSection;
        }

        lastSectionFlag.Alpha = 0;
        currBar = Settings.EventFuelBar;
        return currBar is null ? None() : FuelBarStates.Event;

        FuelBarStates None()
        {
            currBar = null;
            Hide();
            return FuelBarStates.NAN;
        }
    }

    /// <summary>The server has changed the bar outside of a spin. An event's bar comes with the next spin.</summary>
    private void UpdateBar()
    {
        if (lastState != FuelBarStates.LastRegSection)
        {
            ShowCurrent();
        }
    }

    /// <summary>The coins of rewards grow with the level.</summary>
    private void UpdateRewardsAmount(int oldLevel, int currentLevel) => ShowCurrent();

    private void ShowCurrent()
    {
        if (gameManager is null || GameManager.account is null || IsAnimation)
        {
            return;
        }

        lastSectionFlag.Alpha = currState == FuelBarStates.LastRegSection ? 1 : 0;
        SetFuelBarDatas();
        if (lastState == FuelBarStates.Event)
        {
            Messages.Send(MsgName.SHOW_FUELBAR_ICON);
        }
    }

    /// <summary>Each spin says whether an event's bar shows. One that does already waits for what the spin brings.</summary>
    private void EventReady(bool isReady)
    {
        if (!isReady)
        {
            Hide();
        }
        else if (gameManager is not null && GameManager.account is not null && (!IsShown || _shownBar != Settings.EventFuelBar))
        {
            UpdateData();
        }
    }
}
