/*
 * Keeps the event's button in step with the fuel bar. Init and two messages lead either to
 * ShowIcon, which stores the running event and its bar and then shows the button, or to Hide. A
 * routine rewrites the time left each second until the event ends. A tap hands the stored event
 * and bar to the popup.
 */
namespace Velmora.Game;

/// <summary>Shows what the running event's bar asks for and the time left; opens the event's popup.</summary>
public sealed class FuelBarEventButton : Behaviour
{
    private FuelBar? _fuelBar;
    private Routine? _timer;
    private Routine? _waitForIcon;
    private GameEvent? _event;
    private MainFuelBar? _currBar;

    [FromTemplate] private CanvasGroup group = null!;
    [FromTemplate] private Picture target = null!;
    [FromTemplate] private Text timerText = null!;

    public void Init(FuelBar fuelBar)
    {
        _fuelBar = fuelBar;
        // Reading currState also refreshes the bar's lastState, so for any state but Event the
        // Hide that follows finds nothing to end in EndEvent.
        IsReady(fuelBar.currState == FuelBarStates.Event);
    }

    public void IsReady(bool isReady)
    {
        if (isReady)
        {
            ShowIcon();
        }
        else
        {
            Hide();
        }
    }

    public void ShowIcon()
    {
        StartTimer();
        Show();
    }

    public void Show()
    {
        group.Show(true);
        _waitForIcon?.Stop();
        _waitForIcon = TargetIcons.WhenReady(this, () => TargetIcons.Show(_currBar?.target ?? ESlot.nothing, target));
    }

    /// <summary>The event's bar goes with it.</summary>
    public void Hide()
    {
        _fuelBar?.EndEvent();
        group.Show(false);
        _timer?.Stop();
    }

    public void StartTimer()
    {
        // With no running event the stored event, bar and timer stay as they were.
        if (GameManager.gameSettings?.GetActiveEventsByType(GameEventType.FuelBar) is [var running, ..])
        {
            _event = running;
            _currBar = GameManager.gameSettings.FuelBarOf(running);
            // ShowIcon may run again while a countdown is going; without this stop two routines
            // would write the same text.
            _timer?.Stop();
            _timer = StartRoutine(CountDown(running));
        }
    }

    public void OnButtonClick()
    {
        if (_event is not { } running || _currBar is not { } bar || Object.GetInParents<SlotsWindow>()?.gameManager is not { } game)
        {
            return;
        }

        if (game is { isAutoSpin: false, isBlockInteract: false, IsBlockInput: false })
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.FuelbarEventPopup, new FuelBarEventPopupData(running, bar), false);
        }
        else
        {
            // The whole method is handed over, so its checks run again when the call comes.
            game.turns.Later(OnButtonClick);
        }
    }

    protected override void OnCreated()
    {
        Messages.Subscribe(MsgName.FUELBAR_EVENT_READY, this, IsReady);
        Messages.Subscribe(MsgName.SHOW_FUELBAR_ICON, this, ShowIcon);
    }

    private IEnumerator<Wait> CountDown(GameEvent running)
    {
        while (GameManager.account is { } account)
        {
            // Read afresh on each pass, so late ticks do not add up: end_time 1000 at server time
            // 940 gives 60.
            var left = running.end_time - (long)account.getServerTime();
            if (left <= 0)
            {
                if (GameManager.gameSettings?.GetActiveEventsByType(GameEventType.FuelBar) is [var next, ..] && next.id == account.mfb_cur)
                {
                    // The server has said already that the next event's bar follows.
                    Messages.Send(MsgName.FUELBAR_UPDATE);
                }
                else
                {
                    Hide();
                }

                yield break;
            }

            timerText.Value = EventTexts.TimeLeft((int)Math.Min(left, int.MaxValue));
            yield return Wait.RealSeconds(1);
        }
    }
}
