namespace Velmora.Game;

/// <summary>The player is at the first location.</summary>
public sealed class FirstGameLevel : Condition
{
    public override bool IsReady() => GameManager.account is { level: 0 };
}
