using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>The daily quests' button on the slot screen: what is left of the day, and how many rewards wait.</summary>
public sealed class DailyQuestButton : Behaviour, IFreeSpins
{
    [FromTemplate] private CanvasGroup notification = null!;
    [FromTemplate] private Text nitificationCount = null!;
    [FromTemplate] private Text timerText = null!;
    [FromTemplate] private CanvasGroup canvasGroup = null!;
    [FromTemplate] private Shine _shinyEffect = null!;
    private ADSIcon? adsIcon;
    private GameManager? _gameManager;
    private Routine? _effectCoroutine;
    private Routine? timerRout;

    /// <summary>A reward waits, or a video that pays.</summary>
    public bool HasFreeSpins => canvasGroup.Alpha > 0 && (notification.Alpha > 0 || adsIcon is { IsShown: true });

    public void Init(GameManager gameManager)
    {
        if (_gameManager is null)
        {
            _gameManager = gameManager;
            Messages.Subscribe(MsgName.SHOW_DAILY_QUEST_BUTTON, this, Show);
            Net.Event.registerOut(Events.SERVER_ACCOUNT_INITIALIZE_DAILYQUESTS, this, StartNewDay);
        }
    }

    public void Show(bool state)
    {
        canvasGroup.Show(state);
        timerRout?.Stop();
        if (!state)
        {
            HideEffect();
            return;
        }

        timerRout = StartRoutine(TimerRoutine());
        adsIcon?.Init();
        CheckShowButtonEffect();
    }

    public void ClickOnButton()
    {
        if (_gameManager is { isAutoSpin: false, IsBlockInput: false })
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.DailyQuestPopup, false);
        }
        else
        {
            _gameManager?.turns.Later(ClickOnButton);
        }
    }

    /// <summary>Counts the rewards that wait; while there are any, the button asks to be looked at.</summary>
    public void CheckShowButtonEffect()
    {
        var waiting = GameManager.account?.daily_quests.Count(quest => quest.Has(StatusMask.Completed) && !quest.Has(StatusMask.Claimed)) ?? 0;
        notification.Alpha = waiting > 0 ? 1 : 0;
        if (waiting == 0)
        {
            HideEffect();
            return;
        }

        nitificationCount.Value = waiting.ToString(CultureInfo.CurrentCulture);
        if (_effectCoroutine is not { IsRunning: true })
        {
            _effectCoroutine = StartRoutine(Gleam.Run(_shinyEffect));
        }
    }

    private void StartNewDay()
    {
        if (canvasGroup.Alpha > 0)
        {
            Show(true);
        }
    }

    private void HideEffect()
    {
        _effectCoroutine?.Stop();
        _effectCoroutine = null;
        Gleam.Rest(_shinyEffect);
    }

    private IEnumerator<Wait> TimerRoutine()
    {
        while (GameManager.account is { } account)
        {
            // Goes on over midnight: the new quests may come a moment before the day ends by this clock.
            timerText.Value = EventTexts.TimeLeft(DateTimeUtils.GetSecondsToEndOfDay(account.getServerTime()));
            yield return Wait.RealSeconds(1);
        }
    }
}
