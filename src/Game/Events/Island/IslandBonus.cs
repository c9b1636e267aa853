/*
 * Holds while a begun, unwon countdown applies to the place being built and
 * GetActivatedIslandBonusEvent still finds an unsettled island with time left.
 */
namespace Velmora.Game;

/// <summary>The countdown of an island bonus runs.</summary>
public sealed class IslandBonus : Condition
{
    public override bool IsReady() =>
        GameSettings.IslandState is { lastSeenDate: > 0, isActivated: true, isReward: false, IsForNextPlace: false }
        && GameManager.account is { IsAllBuilt: false }
        && GameManager.gameSettings?.GetActivatedIslandBonusEvent() is not null;
}
