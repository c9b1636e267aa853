/*
 * Shows the waiting coupon that Init takes from the settings and keeps together with its event.
 * Open then checks once a second that this coupon still waits, and closes the popup when it does
 * not. Claim and CloseByButton both end in Leave, which updates the coupon state, reports the
 * choice and closes.
 */
namespace Velmora.Game;

/// <summary>Tells of a new coupon, which waits in the inbox.</summary>
public sealed class CouponPopup : Popup
{
    [FromTemplate] private Text infoPanel = null!;
    [FromTemplate] private Text description = null!;

    private Coupon? _coupon;
    private GameEvent? _event;

    public override void Init()
    {
        _coupon = GameManager.gameSettings?.GetWaitingCoupon();
        _event = _coupon?.couponEvent;
        infoPanel.Value = $"{_coupon?.info_panel}%";
        description.Value = Stage.Texts.Format("StoreCouponPopup.Info2", "UI", _coupon?.info_panel);
        base.Init();
    }

    public override void Open()
    {
        base.Open();
        // Init found no waiting coupon, so there is nothing to offer or to watch.
        if (_coupon is null)
        {
            Close();
            return;
        }

        StartRoutine(CloseAtEnd());
    }

    public void Claim()
    {
        if (IsSeen)
        {
            Leave(CouponAction.Claimed);
        }
    }

    public void CloseByButton() => Leave(CouponAction.Closed);

    /// <summary>It promises nothing that the store no longer gives.</summary>
    private IEnumerator<Wait> CloseAtEnd()
    {
        // With no waiting coupon the left side is null, which differs from the kept event and ends
        // the loop, as another event does.
        while (GameManager.gameSettings?.GetWaitingCoupon()?.couponEvent == _event)
        {
            yield return Wait.RealSeconds(1);
        }

        Close();
    }

    private void Leave(CouponAction action)
    {
        if (_coupon is not null)
        {
            // Comes before the report, because GetTime reads the same CouponData that this
            // updates.
            SetCouponLastSeen(_coupon);
            GameManager.account?.analyticsStoreCouponPopup(action, _coupon.id, GameManager.couponController?.GetTime() ?? 0);
        }

        Close();
    }

    /// <summary>The coupon's time runs from now on.</summary>
    private static void SetCouponLastSeen(Coupon coupon)
    {
        if (CouponData.Current is { } state && GameManager.account is { } account)
        {
            // Leaving the popup must not change whether the coupon is taken, so the flag is put
            // back after the updates.
            var wasActivated = state.isActivated;
            foreach (var running in GameManager.gameSettings?.GetActiveEventsByType(GameEventType.Coupon) ?? [])
            {
                state.Update(coupon, running, (int)account.getServerTime());
            }

            state.isActivated = wasActivated;
        }
    }
}
