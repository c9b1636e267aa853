namespace Velmora.Game;

/// <summary>There is a coupon that the player has not taken.</summary>
public sealed class CouponCondition : Condition
{
    public override bool IsReady() => CouponData.Current is { isActivated: false } && GameManager.gameSettings?.GetWaitingCoupon() is not null;
}
