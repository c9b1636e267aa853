/*
 * Sends the retry message after five seconds, or as soon as the button is clicked. Both ways go
 * through OnConnectButtonClick, which stops the countdown first, so that a click does not leave it
 * running to send again.
 */
namespace Velmora.Game;

/// <summary>"Connection lost": counts down to the next attempt, or makes it at once.</summary>
public sealed class DisconnectPopup : CorePopup
{
    private const int SecondsToWait = 5;

    [FromTemplate] private Text timer = null!;
    private Button? connectButton;
    private Routine? _countdown;

    public override void Init()
    {
        base.Init();
        Listen(connectButton, OnConnectButtonClick);
    }

    public override void Open()
    {
        base.Open();
        _countdown?.Stop();
        ShowTime(SecondsToWait);
        _countdown = StartRoutine(Countdown());
    }

    public void OnConnectButtonClick()
    {
        TryLogin();
        Close();
    }

    private IEnumerator<Wait> Countdown()
    {
        // Open has already shown 5, so the loop shows 4 down to 0.
        for (var left = SecondsToWait - 1; left >= 0; left--)
        {
            yield return Wait.Seconds(1);
            ShowTime(left);
        }

        OnConnectButtonClick();
    }

    private void TryLogin()
    {
        _countdown?.Stop();
        Messages.Send(MsgName.DISCONNECT_POPUP_ACTION);
    }

    /// <summary>
    /// There is room for one digit only: 10 would show as 0:010.
    /// </summary>
    private void ShowTime(int seconds) => timer.Value = $"0:0{seconds}";
}
