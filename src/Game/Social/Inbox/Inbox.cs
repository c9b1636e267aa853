namespace Velmora.Game;

/// <summary>The inbox has something new, or a coupon to take.</summary>
public sealed class Inbox : Condition
{
    public override bool IsReady() =>
        GameManager.account?.events.Exists(entry => !entry.status && InboxPopup.IsShown(entry)) == true
        || (CouponData.Current is { isActivated: false } && GameManager.gameSettings?.GetWaitingCoupon() is not null);
}
