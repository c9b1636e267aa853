/*
 * Shows that a connection is being made and, unless its data turns the limit off, counts 40
 * seconds from Open. SetData has to come before Open, which reads the flag once.
 */
namespace Velmora.Game;

/// <summary>"Connecting": gives up after a while.</summary>
public sealed class ConnectPopup : CorePopup
{
    private const int SecondsToWait = 40;

    private bool _isNeedCheckTime = true;
    private Routine? _countdown;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Null data, or data of another type, keeps the time limit on.
        _isNeedCheckTime = (data as ConnectPopupData)?.isNeedCheckTime ?? true;
    }

    public override void Open()
    {
        base.Open();
        if (_isNeedCheckTime)
        {
            _countdown?.Stop();
            _countdown = StartRoutine(Countdown());
        }
    }

    public override void Close()
    {
        _countdown?.Stop();
        base.Close();
    }

    private IEnumerator<Wait> Countdown()
    {
        for (var left = SecondsToWait; left > 0; left--)
        {
            yield return Wait.RealSeconds(1);
        }

        // With an account the popup only makes this request and stays open; without one it gives
        // way to the lost-connection popup.
        if (GameManager.account is { } account)
        {
            account.reqGoodBye();
            yield break;
        }

        Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectionLostPopup);
        Close();
    }
}
