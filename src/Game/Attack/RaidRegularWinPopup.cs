namespace Velmora.Game;

/// <summary>There was a larger bag than the player's.</summary>
public sealed class RaidRegularWinPopup : RaidRewardPopup
{
    protected override string Congratulations => "RaidRewardPopup.CongratulationsRegular";

    protected override string Sound => "sfx_small_bag_coins";

    protected override (string Name, double After) Idle => ("COINS_Win", 2.667);
}
