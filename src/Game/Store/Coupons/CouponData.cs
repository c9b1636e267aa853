namespace Velmora.Game;

/// <summary>The player's coupon, kept on the device.</summary>
public sealed record CouponData
{
    /// <summary>That of the current player.</summary>
    public static CouponData? Current => Core.Instance.localStorage?.user?.coupon;

    /// <summary>
    /// When the coupon's time began to run, by the server; 0 when it has not. A number far below any time marks a coupon that has
    /// run out for good.
    /// </summary>
    public int lastSeenDate { get; set; }

    /// <summary>The player has taken the coupon; until then the store knows nothing of it.</summary>
    public bool isActivated { get; set; }

    /// <summary>The bonus, for the thanks after a purchase.</summary>
    public int percent { get; set; }

    public override string ToString() => $"lastSeenDate:{lastSeenDate} || isActivated:{isActivated} || percent:{percent}";

    /// <summary>Lets the coupon's time begin, or begin anew when a whole period still fits into the event.</summary>
    public void Update(Coupon coupon, GameEvent running, int now)
    {
        if (IsOver(coupon, now))
        {
            lastSeenDate = HasRoom(coupon, running, now) ? now : (int)(running.end_time - now);
            isActivated = false;
        }
        else if (lastSeenDate == 0 && now < running.end_time)
        {
            lastSeenDate = now;
        }
        else
        {
            return;
        }

        percent = coupon.info_panel;
    }

    /// <summary>The coupon will not serve again in this event.</summary>
    public bool IsSpent(Coupon coupon, GameEvent running, int now) => IsOver(coupon, now) && !HasRoom(coupon, running, now);

    /// <summary>Negative when the time is over.</summary>
    public int SecondsLeft(Coupon coupon, GameEvent running, int now) =>
        (int)Math.Min(running.end_time, lastSeenDate + coupon.active_period) - now;

    private static bool HasRoom(Coupon coupon, GameEvent running, int now) => now + coupon.active_period < running.end_time;

    private bool IsOver(Coupon coupon, int now) => lastSeenDate != 0 && lastSeenDate + coupon.active_period < now;
}
