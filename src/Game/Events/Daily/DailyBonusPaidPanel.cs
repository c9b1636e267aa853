/*
 * Supplies the base panel with the payed_daily_bonus list and counts down to the end of the
 * server's day. Init empties the timer text, and StartTimer begins the routine that rewrites it
 * about once a second.
 */
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>Further cards for money, and how long it is to the next free one.</summary>
public sealed class DailyBonusPaidPanel : DailyBonusPanel
{
    private Text? _timerText;
    private Routine? _timerCoroutine;

    protected override List<DailyBonusData> Cards => GameManager.gameSettings!.payed_daily_bonus;

    public override void Init(DailyBonusWindow window)
    {
        base.Init(window);
        _timerText?.Value = "";
    }

    public void StartTimer()
    {
        // A countdown that still runs is stopped first, so two routines do not write the same
        // text.
        _timerCoroutine?.Stop();
        _timerCoroutine = StartRoutine(CountDown());
    }

    public static string Convert_Seconds_To_HoursMinutesSeconds(int seconds) => EventTexts.TimeLeft(seconds);

    private IEnumerator<Wait> CountDown()
    {
        if (GameManager.account is not { } player)
        {
            yield break;
        }

        // By the clock, not by counted seconds: the machine may have slept.
        var day = player.getServerDay();
        // The day is compared on each round, so the loop ends at the first check after the
        // server's date has changed.
        while (GameManager.account is { } account && account.getServerDay() == day)
        {
            var time = Convert_Seconds_To_HoursMinutesSeconds(DateTimeUtils.GetSecondsToEndOfDay(account.getServerTime()));
            _timerText?.Value = Stage.Texts.Format("DailyBonusWindow.Timer.FreeTurnIn", "UI", time);
            yield return Wait.RealSeconds(1);
        }

        _timerText?.Value = Stage.Texts.Get("DailyBonusWindow.Timer.FreeTurnAvaliable");
    }
}
