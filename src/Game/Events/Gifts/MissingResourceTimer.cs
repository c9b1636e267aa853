namespace Velmora.Game;

/// <summary>The last gift of missing coins is long enough ago, and there is something to build.</summary>
public sealed class MissingResourceTimer : Condition
{
    public override bool IsReady() => GameManager.account is { IsAllBuilt: false } account
        && account.missing_resources_reward_last_time + (ulong)GameManager.gameSettings!.missing_resources_time_delay < account.getServerTime();
}
