namespace Velmora.Game;

/// <summary>An offer that closes when its time is over.</summary>
public abstract class TimedOfferPopup : SpecialOfferPopup
{
    [FromTemplate] private Text timerText = null!;

    private Routine? timerRout;

    /// <summary>Holds the countdown.</summary>
    [FromTemplate] public SceneObject TimerGO { get; set; } = null!;

    /// <summary>The countdown shows when fewer seconds are left.</summary>
    protected virtual int ShownBelow => 2 * DateTimeUtils.SECONDS_IN_DAY;

    public override void Open()
    {
        base.Open();
        TimerGO.SetActive(false);
        timerRout?.Stop();
        if (product_data is { } offer && IsOpen)
        {
            timerRout = StartRoutine(OfferCountdown.Run(offer, ShowTime, CloseByClick));
        }
    }

    private void ShowTime(int left)
    {
        TimerGO.SetActive(left <= ShownBelow);
        timerText.Value = EventTexts.TimeLeft(left);
    }
}
