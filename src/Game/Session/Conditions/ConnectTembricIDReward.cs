namespace Velmora.Game;

/// <summary>The reward for linking the identity account waits.</summary>
public sealed class ConnectTembricIDReward : Condition
{
    public override bool IsReady() => GameManager.account is { qx_reward: 1 };
}
