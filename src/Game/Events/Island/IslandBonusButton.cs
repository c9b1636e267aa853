namespace Velmora.Game;

/// <summary>Shows the time left for an island bonus.</summary>
public sealed class IslandBonusButton : Behaviour
{
    private GameIsland? _currentIslandEvent;
    private Routine? timerRout;

    [FromTemplate] private Text timer = null!;
    [FromTemplate] private CanvasGroup group = null!;

    public void Show()
    {
        _currentIslandEvent = GameManager.gameSettings?.GetActivatedIslandBonusEvent();
        group.Show(true);
        StartTimer();
    }

    /// <summary>A bonus that runs since an earlier visit has its button at once; its popup may come much later.</summary>
    public void ShowIfRunning()
    {
        if (new IslandBonus().IsReady())
        {
            Show();
        }
    }

    public void Hide()
    {
        group.Show(false);
        timerRout?.Stop();
    }

    public void StartTimer()
    {
        timerRout?.Stop();
        timerRout = StartRoutine(TimerRoutine());
    }

    public void ClickOnButton() => Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.CompleteIslandEventInfoPopup, false);

    private IEnumerator<Wait> TimerRoutine() => IslandCountdown.Run(_currentIslandEvent, timer, () =>
    {
        if (GameSettings.IslandState is { isReward: false })
        {
            IslandCountdown.TellTimeIsUp();
        }

        Hide();
    });
}
