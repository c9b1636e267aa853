namespace Velmora.Game;

/// <summary>Counts down to the next spins that come by themselves, in large figures.</summary>
public sealed class SpinsClock : Behaviour
{
    [FromTemplate] public Text time { get; set; } = null!;

    /// <summary>How many will come.</summary>
    [FromTemplate] public Text next { get; set; } = null!;

    [FromTemplate] public Picture charge { get; set; } = null!;

    protected override void OnEnabled() => StartRoutine(CountDown());

    private IEnumerator<Wait> CountDown()
    {
        while (GameManager.account is { } account && GameManager.gameSettings is { } settings)
        {
            // At zero the server's news is on its way.
            var left = Math.Max(0, (int)((long)account.spins_add_time - (long)account.getServerTime()));
            time.Value = UISpinsController.Convert_Seconds_To_HoursMinutesSeconds(left);
            next.Value = Stage.Texts.Format("OutOfCoinsPopup.Next", "UI", settings.spins_add_amount);
            charge.FillAmount = 1 - ((float)left / Math.Max(1, settings.spins_add_time));
            yield return Wait.RealSeconds(1);
        }
    }
}
