namespace Velmora.Game;

/// <summary>A gift for coming back waits.</summary>
public sealed class PushRewardsCondition : Condition
{
    public override bool IsReady() => GameManager.account is { pushGifts.Count: > 0 };
}
