/*
 * Keeps the spin counter, the line under it and the spin button in step with the account. Init and
 * the server's events lead to OnSpinsUpdate, which hands the count to Show at once or, while a
 * video's spins are held back, through ShowAfterLanding. Show stores the count in spins and, below
 * the maximum, starts CountDown, which reads that field again each second. Init has to come first,
 * because Show needs the window it stores.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The spins that are left, and when more come.</summary>
public sealed class UISpinsController : Behaviour
{
    private SlotsWindow slots = null!;
    private Routine? _countdown;
    private Routine? _landing;
    private uint spins;
    /// <summary>
    /// The share of the button's gauge that one spin fills: with a maximum of 50 it is 0.02.
    /// </summary>
    private float maxValueDelta;

    [FromTemplate] public SpinButton spinButton { get; set; } = null!;

    public Text? spinsCountText { get; set; }

    /// <summary>The button's label.</summary>
    public Text? spinText { get; set; }

    /// <summary>The line under the counter.</summary>
    public Text? additionslInfoText { get; set; }

    private static GameSettings? Settings => GameManager.gameSettings;

    /// <summary>The spins of a video are shown when they have flown to the button.</summary>
    private static bool IsHeldBack => Core.Instance.ADSController.isSpinFromADS;

    /// <summary>
    /// Missing settings or a negative maximum count as 0, so the cast to uint cannot wrap.
    /// </summary>
    private static uint Most => (uint)Math.Max(0, Settings?.spins_max_amount ?? 0);

    public void Init(SlotsWindow slotsWindow, GameManager gm)
    {
        slots = slotsWindow;
        spinText?.Value = Stage.Texts.Get(gm.isAutoSpin ? "SlotMashineWindow.SpinButton.Stop" : "SlotMashineWindow.SpinButton.Spin");
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINS, this, OnSpinsUpdate);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINSADDTIME, this, UpdateData);
        RestartCountdown();
        spinButton.SetManager(gm);
        OnSpinsUpdate(0, GameManager.account!.spins);
        spinButton.ShowHoldForAutoSpinText(state: true, showForced: false);
    }

    public void OnSpinsUpdate(uint old, uint value)
    {
        // A newer update replaces one that still waits, so that two routines do not both show a
        // count.
        _landing?.Stop();
        if (IsHeldBack)
        {
            // The value is not passed on: the routine reads the account afresh once the spins have
            // landed.
            _landing = StartRoutine(ShowAfterLanding());
        }
        else
        {
            Show(value);
        }
    }

    /// <summary>The time of the next refill has changed.</summary>
    public void UpdateData() => OnSpinsUpdate(0, GameManager.account!.spins);

    /// <summary>Shows fewer spins than there are, until <see cref="IncreaseSpinsCount"/>.</summary>
    public void DecreaseSpinsCount(int decreaseValue)
    {
        var spins = GameManager.account!.spins;
        // The clamp keeps the unsigned subtraction from wrapping: 8 taken from 5 shows 0, and a
        // negative decrease takes nothing.
        Show(spins - (uint)Math.Clamp(decreaseValue, 0, spins));
    }

    public void IncreaseSpinsCount() => Show(GameManager.account!.spins);

    public static string Convert_Seconds_To_HoursMinutesSeconds(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        // Total hours carry whole days along: 90000 seconds give 25:00:00, while 59 seconds give
        // 00:59.
        var hours = (int)Math.Floor(time.TotalHours);
        return hours <= 0
            ? string.Create(CultureInfo.InvariantCulture, $"{time.Minutes:00}:{time.Seconds:00}")
            : string.Create(CultureInfo.InvariantCulture, $"{hours:00}:{time.Minutes:00}:{time.Seconds:00}");
    }

    private void Show(uint value)
    {
        // The lower bound of 1 prevents a division by zero when the maximum is 0.
        maxValueDelta = 1f / Math.Max(1, Most);
        spins = value;
        slots.CheckForADSButton(value == 0 || value < GameManager.account!.comboButton);
        spinButton.SetEnergyValue(maxValueDelta * value);
        // Spins above the maximum are shown apart: 60 of 50 become 50/50 and +10.
        if (value > Most)
        {
            // A countdown left running would find spins at or above the maximum and write its own
            // text over the surplus.
            _countdown?.Stop();
            spinsCountText?.Value = $"{Most}/{Most}";
            additionslInfoText?.Value = $"+{value - Most}";
            return;
        }

        spinsCountText?.Value = $"{value}/{Most}";
        if (value == Most)
        {
            _countdown?.Stop();
            additionslInfoText?.Value = Stage.Texts.Get("SlotMashineWindow.SpinsCountMax");
        }
        else
        {
            RestartCountdown();
        }
    }

    private IEnumerator<Wait> ShowAfterLanding()
    {
        yield return Wait.Until(static () => !IsHeldBack);
        if (GameManager.account is { } account)
        {
            Show(account.spins);
        }
    }

    private void RestartCountdown()
    {
        _countdown?.Stop();
        _countdown = StartRoutine(CountDown());
    }

    private IEnumerator<Wait> CountDown()
    {
        while (GameManager.account is { } account && Settings is { } settings)
        {
            var left = (long)account.spins_add_time - (long)account.getServerTime();
            // Once the refill time has passed, the routine ends and leaves the line as it was; the
            // next Show below the maximum starts it again.
            if (left < 0)
            {
                yield break;
            }

            if (spins >= Most)
            {
                additionslInfoText?.Value = Stage.Texts.Get("SlotMashineWindow.SpinsCountMax");
                yield break;
            }

            var time = Convert_Seconds_To_HoursMinutesSeconds((int)Math.Min(left, int.MaxValue));
            // Promises no more than there is room for: at 48 of 50, a refill of 5 is announced as
            // 2. The check above keeps the difference positive.
            var more = Math.Min(settings.spins_add_amount, Most - spins);
            additionslInfoText?.Value = string.Format(CultureInfo.InvariantCulture, Stage.Texts.Counted("SlotMashineWindow.SpinsCount", more), more, time);
            yield return Wait.RealSeconds(1);
        }
    }
}
