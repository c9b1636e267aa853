/*
 * Ties UpdateCouponData, whose body is empty, to the server's coupon event for the given session.
 */
namespace Velmora.Game;

/// <summary>The player's coupon.</summary>
public sealed class CouponsController
{
    public CouponsController(IOwner session) => Net.Event.registerOut(Events.SERVER_ACCOUNT_COUPON_ID, session, UpdateCouponData);

    public void UpdateCouponData()
    {
    }
}
