namespace Velmora.Game;

/// <summary>An island bonus was won and not collected.</summary>
public sealed class IslandBonusReward : Condition
{
    public override bool IsReady() => GameSettings.IslandState is { isReward: true };
}
