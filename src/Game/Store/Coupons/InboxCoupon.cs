/*
 * Shows the coupon's percentage, its countdown and whether it is taken. Init and Activate both go
 * through UpdateData, which stops the old timer, updates the shared CouponData and starts a timer
 * on the first running coupon event. After showing zero, that timer clears the activation and
 * calls UpdateData again, so the card goes on with the time the state then gives.
 */
namespace Velmora.Game;

/// <summary>The coupon in the inbox: here the player takes it, and goes to the store with it.</summary>
public sealed class InboxCoupon : InboxElementBase
{
    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text panel_info = null!;
    [FromTemplate] private SceneObject activateButton = null!;

    /// <summary>Says that the coupon counts in the store.</summary>
    [FromTemplate] private SceneObject activated = null!;

    private Coupon _coupon = null!;
    private Routine? _timerRoutine;

    private static int Now => (int)(GameManager.account?.getServerTime() ?? 0);

    public void Init(Coupon coupon)
    {
        _coupon = coupon;
        panel_info.Value = $"{coupon.info_panel}%";
        UpdateData();
    }

    /// <summary>The player takes the coupon.</summary>
    public void Activate()
    {
        // The controller sets the flag first; UpdateData then reads it to swap the button for the
        // activated sign.
        GameManager.couponController?.Activate();
        UpdateData();
        Messages.SendImmidiatly(MsgName.DESTROY_GAME_POPUP, GameUIEnum.InboxPopup);
        Messages.Send(MsgName.WM_OPEN_TAB_BY_TYPE, WindowsManager.States.Bank, true);
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, "coupon", "inbox");
        GameManager.account?.analyticsBankOpen(isChosen: true, "inbox", "coupon");
    }

    private void UpdateData()
    {
        _timerRoutine?.Stop();
        if (CouponData.Current is not { } state || GameManager.gameSettings?.GetActiveEventsByType(GameEventType.Coupon) is not { } running)
        {
            Object.Destroy();
            return;
        }

        running.ForEach(entry => state.Update(_coupon, entry, Now));
        var left = GetTime(state, running[0]);
        // Taking the coupon needs time left, while the sign follows the flag alone.
        activateButton.SetActive(!state.isActivated && left > 0);
        activated.SetActive(state.isActivated);
        timer.Value = EventTexts.TimeLeft(Math.Max(0, left));
        _timerRoutine = StartRoutine(TimerRoutine(state, running[0]));
    }

    private int GetTime(CouponData state, GameEvent running) => state.SecondsLeft(_coupon, running, Now);

    private IEnumerator<Wait> TimerRoutine(CouponData state, GameEvent running)
    {
        // A negative time ends the loop without touching the state. Zero is still shown for a
        // second: with 1 left, the next pass shows 0, and the flag is cleared a second after that.
        while (GetTime(state, running) is >= 0 and var left)
        {
            timer.Value = EventTexts.TimeLeft(left);
            yield return Wait.RealSeconds(1);
            if (left == 0)
            {
                state.isActivated = false;
                UpdateData();
                // UpdateData has already started the next timer, so this one must end here.
                yield break;
            }
        }
    }
}
