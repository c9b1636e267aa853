namespace Velmora.Game;

/// <summary>Coupons.</summary>
public sealed partial class GameSettings
{
    /// <summary>The coupon of the running event that fits the player; each event's coupon serves once.</summary>
    /// <param name="level">As the player sees it.</param>
    /// <param name="depositor">The player has paid before.</param>
    public Coupon? GetActiveCoupon(int level, bool depositor)
    {
        if (GetActiveEventsByType(GameEventType.Coupon) is not [var running, ..])
        {
            return null;
        }

        var other = depositor ? DepositorType.NONDepositor : DepositorType.Depositor;
        var found = coupons.Find(coupon =>
            coupon.level_min <= level && level <= coupon.level_max
            && coupon.event_key == running.event_key
            && coupon.depositor_type != other
            && running.id != GameManager.account!.last_coupon_id);
        if (found is not null)
        {
            found.couponEvent = running;
        }
        else if (CouponData.Current is { } state)
        {
            (state.isActivated, state.lastSeenDate) = (false, 0);
        }

        return found;
    }

    /// <summary>The player's coupon, or none.</summary>
    public Coupon? GetActiveCoupon() =>
        GameManager.account is { } account ? GetActiveCoupon(account.level + 1, account.isDepositorClient() != 0) : null;

    /// <summary>The player's coupon, unless its time is over and no other period fits into its event.</summary>
    public Coupon? GetWaitingCoupon() =>
        GetActiveCoupon() is { couponEvent: { } running } coupon
        && CouponData.Current?.IsSpent(coupon, running, (int)GameManager.account!.getServerTime()) == false
            ? coupon
            : null;
}
