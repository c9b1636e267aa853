namespace Velmora.Game;

/// <summary>The player knows the game and has come back to it: the first visit belongs to the machine.</summary>
public sealed class ReturningPlayer : Condition
{
    public override bool IsReady() => FUEManager.Instance.FUESettings.GiftPopupIsShowed() && GameManager.account is { launch_counter: > 1 };
}
