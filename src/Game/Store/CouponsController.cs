namespace Velmora.Game;

/// <summary>The player's coupon.</summary>
public sealed class CouponsController
{
    public CouponsController() => Net.Event.registerOut(Events.SERVER_ACCOUNT_COUPON_ID, this, nameof(UpdateCouponData));

    public void UpdateCouponData()
    {
    }

    public void Deregister() => Net.Event.deregisterOut(Events.SERVER_ACCOUNT_COUPON_ID, this, nameof(UpdateCouponData));
}
