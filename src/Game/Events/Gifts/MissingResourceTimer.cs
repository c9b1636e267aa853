namespace Velmora.Game;

/// <summary>The last gift of missing coins is long enough ago.</summary>
public sealed class MissingResourceTimer : Condition
{
    public override bool IsReady() => GameManager.account is { } account
        && account.missing_resources_reward_last_time + (ulong)GameManager.gameSettings!.missing_resources_time_delay < account.getServerTime();
}
