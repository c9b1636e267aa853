namespace Velmora.Game;

/// <summary>The inbox has something new, or a coupon.</summary>
public sealed class Inbox : Condition
{
    public override bool IsReady() =>
        GameManager.account?.events.Exists(entry => !entry.status && InboxPopup.IsShown(entry)) == true
        || GameManager.gameSettings?.GetWaitingCoupon() is not null;
}
