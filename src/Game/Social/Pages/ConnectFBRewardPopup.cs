namespace Velmora.Game;

/// <summary>The player has an account now, and thanks for it.</summary>
public sealed class ConnectFBRewardPopup : ThanksPopup
{
    protected override SettingRewardType Reason => SettingRewardType.reward_type_fb_connect_reward;

    protected override UReward Promise => GameManager.gameSettings!.reward_fb_connect.ureward;

    protected override void Ask() => GameManager.account?.reqQxConnect();
}
