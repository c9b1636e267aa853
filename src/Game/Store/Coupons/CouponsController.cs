namespace Velmora.Game;

/// <summary>The player's coupon: how long it runs, and whether the store has to count with it.</summary>
public sealed class CouponsController
{
    private readonly Lifetime _session = new();
    private Routine? _couponTimerCoroutine;

    /// <summary>The end of a coupon is still to be reported.</summary>
    private bool _canSendCouponAnalytics;

    public CouponsController()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COUPON_ID, _session, UpdateCouponData);
        Messages.Subscribe(MsgName.LIVE_EVENTS_CHANGED, _session, UpdateCouponData);
    }

    /// <summary>Tells whether purchases get a bonus now.</summary>
    public event Action<bool>? OnCuponUpdated;

    public Coupon? coupon { get; private set; }

    /// <summary>The player has taken the coupon, and there is time left.</summary>
    public bool IsUsable => coupon is not null && CouponData.Current is { isActivated: true } && GetTime() > 0;

    /// <summary>What the store shows: the session's coupon, or one whose event has begun since.</summary>
    public static Coupon? Shown => GameManager.couponController?.coupon ?? GameManager.gameSettings?.GetActiveCoupon();

    private static int Now => (int)(GameManager.account?.getServerTime() ?? 0);

    public void Deregister()
    {
        _session.Dispose();
        _couponTimerCoroutine?.Stop();
    }

    public void UpdateCouponData()
    {
        _couponTimerCoroutine?.Stop();
        coupon = GameManager.gameSettings?.GetActiveCoupon();
        if (coupon is { couponEvent: { } running } && CouponData.Current is { } state)
        {
            state.Update(coupon, running, Now);
            _canSendCouponAnalytics |= GetTime() >= 1;
            _couponTimerCoroutine = Core.Instance.StartRoutine(TimerRoutine());
        }

        OnCuponUpdated?.Invoke(IsUsable);
    }

    /// <summary>The player takes the coupon.</summary>
    public void Activate()
    {
        CouponData.Current?.isActivated = true;

        // Its event may have begun since the session did.
        UpdateCouponData();
        Core.Instance.localStorage?.SaveAll();
    }

    /// <summary>Seconds left; 0 without a coupon, negative when its time is over.</summary>
    public int GetTime() => coupon is { couponEvent: { } running } && CouponData.Current is { } state ? state.SecondsLeft(coupon, running, Now) : 0;

    private IEnumerator<Wait> TimerRoutine()
    {
        if (GetTime() < 0)
        {
            yield break;
        }

        do
        {
            yield return Wait.RealSeconds(1);
        }
        while (GetTime() > 0);

        CouponData.Current?.isActivated = false;
        if (_canSendCouponAnalytics)
        {
            _canSendCouponAnalytics = false;
            SendCouponEndAnalytics();
        }

        UpdateCouponData();
    }

    private static void SendCouponEndAnalytics()
    {
        if (GameManager.gameSettings?.GetActiveCoupon() is { } ended)
        {
            GameManager.account?.analyticsStoreCouponActivate(CouponActivation.Ended, ended.id, 0);
        }
    }
}
