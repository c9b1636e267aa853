namespace Velmora.Game;

/// <summary>The player knows the game and has come back to it, or stayed for another day: the first visit belongs to the machine.</summary>
public sealed class ReturningPlayer : Condition
{
    public override bool IsReady() => FUEManager.Instance.FUESettings.GiftPopupIsShowed() && GameManager.account is { } account && (account.launch_counter > 1 || account.getServerDay() > account.FirstDay);
}
