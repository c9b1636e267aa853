namespace Velmora.Game;

/// <summary>The session took new content.</summary>
public sealed class BundleUpgraded : Condition
{
    public override bool IsReady() => Core.Instance.localStorage is { isBudleUpgrade: true };
}
