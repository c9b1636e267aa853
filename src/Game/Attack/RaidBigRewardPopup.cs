namespace Velmora.Game;

/// <summary>The player has found the largest bag.</summary>
public sealed class RaidBigRewardPopup : RaidRewardPopup
{
    protected override string Congratulations => "RaidRewardPopup.CongratulationsBig";

    protected override string Sound => "sfx_big_bag_coins";

    protected override (string Name, double After) Idle => ("COINS_Big_Win", 2.933);
}
