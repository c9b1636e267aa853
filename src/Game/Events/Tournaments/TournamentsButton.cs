using System.Globalization;

namespace Velmora.Game;

/// <summary>The running tournament on the slot screen: the symbols won so far, and the time left.</summary>
public sealed class TournamentsButton : Behaviour
{
    private GameManager? _gameManager;
    private Text? timer;
    private Text? _symbols;
    private Animator? _animator;
    private Routine? timerRout;

    public void Init(GameManager gameManager)
    {
        _gameManager = gameManager;
        SetSliderValue();
    }

    public void StartTimer()
    {
        timerRout?.Stop();
        timerRout = StartRoutine(CountDown());
    }

    /// <summary>Shows the account's symbols.</summary>
    public void SetSliderValue()
    {
        if (_symbols is not null && GameManager.account is { } account)
        {
            _symbols.Value = account.tournamentSymbols.ToString("n0", CultureInfo.CurrentCulture);
        }
    }

    public void PlayEffectAnimation() => _animator?.SetTrigger("effectTrigger");

    /// <summary>A box of the tournament's progress, shown when the machine rests.</summary>
    public void SetGiftReward(TReward reward) => _gameManager?.rewardsManager?.ShowPacksAtRest(reward);

    private IEnumerator<Wait> CountDown()
    {
        while (timer is not null
            && GameManager.account is { } account
            && GameManager.gameSettings?.GetActiveEventsByType(GameEventType.Tournament)?.Find(e => e.id == account.current_tournament_id) is { } running)
        {
            timer.Value = UISpinsController.Convert_Seconds_To_HoursMinutesSeconds((int)(running.end_time - (long)account.getServerTime()));
            yield return Wait.RealSeconds(1);
        }
    }
}
