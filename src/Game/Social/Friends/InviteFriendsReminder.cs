namespace Velmora.Game;

/// <summary>After a finished island: it is more fun with friends.</summary>
public sealed class InviteFriendsReminder : Popup
{
    [FromTemplate] private Text _reward = null!;

    public override void Init()
    {
        base.Init();
        _reward.Value = $"+{GameManager.gameSettings!.reward_refferal.ureward.spins}";
    }

    public void InviteNotInGameUsers()
    {
        if (IsSeen)
        {
            Invitation.Share();
        }
    }
}
