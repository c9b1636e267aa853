namespace Velmora.Game;

/// <summary>Somebody whom the player has brought has built his first island. Every way out takes the thanks for it.</summary>
public sealed class FriendReffererPopup : ThanksPopup
{
    [FromTemplate] private PlayerCard _friend = null!;

    private Account.TEvent? _thanks;

    protected override SettingRewardType Reason => SettingRewardType.reward_type_refferal_reward;

    protected override UReward Promise => GameManager.gameSettings!.reward_refferal.ureward;

    public override void Open()
    {
        if ((_thanks = RefferalOwnerReward.Next) is null)
        {
            DestroyPopup();
            return;
        }

        _friend.Show(_thanks.user_dbID);
        PlayerCard.Ask([_thanks.user_dbID]);
        base.Open();
    }

    public override void Close()
    {
        base.Close();

        // There may be more who thank.
        if (RefferalOwnerReward.Next is not null)
        {
            Messages.Send(MsgName.SHOW_START_POPUP, PopupType.RefferalsOwnerReward);
        }
    }

    protected override void Ask() => GameManager.account?.reqUseEvent(_thanks!.event_id, confirm: true);
}
