namespace Velmora.Game;

/// <summary>The player is a guest.</summary>
public sealed class ConnectFB : Condition
{
    public override bool IsReady() => TembricId.CurrentAccount is not { IsRegistered: true };
}
