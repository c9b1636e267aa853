namespace Velmora.Game;

/// <summary>Somebody whom the player has brought has really played, and thanks wait for it.</summary>
public sealed class RefferalOwnerReward : Condition
{
    public static Account.TEvent? Next => GameManager.account?.events.Find(entry => entry.event_type == EEventType.refferal_gift);

    public override bool IsReady() => Next is not null;
}
