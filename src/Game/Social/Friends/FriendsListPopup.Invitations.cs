/*
 * Offers the ways to gain friends from the friends page: signing in, sharing a link, entering a
 * code, or looking up friends who play through Facebook. The lookup starts in InviteByFB, which
 * uses a session that is already there or signs in first, and ends in FBFriendsGeted when the
 * server's list arrives. While a sign-in runs, isClicked and two input blocks are set and released
 * together. ShowInvitations sets the buttons and reward texts each time the window opens.
 */
namespace Velmora.Game;

/// <summary>The ways to new friends, above the list.</summary>
public sealed partial class FriendsListPopup
{
    /// <summary>A login at the social network is under way.</summary>
    private bool isClicked;

    [FromTemplate] private SceneObject _connectButtonGO = null!;
    [FromTemplate] private SceneObject _inviteNotInGameUsersButtonGO = null!;

    /// <summary>What signing in brings: coins, then spins.</summary>
    [FromTemplate] private List<Text> _rewardsAmount = null!;
    [FromTemplate] private Text refferalRewardAmount = null!;
    [FromTemplate] private Picture _ownFace = null!;

    private static bool IsRegistered => TembricId.CurrentAccount is { IsRegistered: true };

    public void ConnectToFB() => Messages.Send(MsgName.CONNECT_TEMBRICID_POPUP_ACTION);

    public void InviteViaCode()
    {
        GameManager.account!.analyticsFriends(FriendsActionIDParam.invite_by_code);
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.AddFriendsPopup, false);
    }

    public void InviteNotInGameUsers() => Invitation.Share();

    public void OpenProfile() => Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.PlayerProfilePopup, false);

    /// <summary>Asks for friends of the social network who play; the list of them opens with the answer.</summary>
    public void InviteByFB()
    {
        // A second press during a sign-in does nothing, so one sign-in has one answer to lift the
        // block.
        if (isClicked)
        {
            return;
        }

        var facebook = Stage.Device.SignIn("facebook");
        // With a session at hand the list is asked for at once, and neither the block nor the
        // login report is needed.
        if (facebook.Current is { } session)
        {
            GameManager.account!.reqGetMyFacebookFriendsList(session.UserId, session.Token);
            return;
        }

        // Must come before SignIn: its answer lifts the block, whether it succeeded or not.
        Block(true);
        AnalyticsMessages.Send(AnalyticsEvents.FacebookLoginStart, Account.FBConnectTrigger.FBMigration);
        facebook.SignIn(answer =>
        {
            Block(false);
            if (answer.Status == SignInStatus.Success)
            {
                GameManager.account?.reqGetMyFacebookFriendsList(answer.UserId, answer.Token);
            }
            else
            {
                FacebookExternalAuthorization.ReportFailure(answer);
            }
        });

        void Block(bool isBlocked)
        {
            isClicked = isBlocked;
            Messages.Send(MsgName.HUD_BLOCK_INPUT, isBlocked, this);
            Messages.Send(MsgName.INPUT_MANAGER_BLOCK, isBlocked, this);
        }
    }

    private void FBFriendsGeted()
    {
        // Some of them are friends here already, and are marked from now on.
        Refresh2();
        // The answer can come after the player has left the page. Then no popup opens, and just
        // the mark for a redraw stays.
        if (IsOpen)
        {
            GameManager.account!.analyticsFriends(FriendsActionIDParam.fb_invite);
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.InviteFriendsListPopup, true);
        }
    }

    private void ShowInvitations()
    {
        var settings = GameManager.gameSettings!;
        _connectButtonGO.SetActive(!IsRegistered);
        _inviteNotInGameUsersButtonGO.SetActive(IsRegistered);
        // The order of the texts in the template matters: index 0 takes coins and index 1 takes
        // spins, so at least two are needed.
        _rewardsAmount[0].Value = EventTexts.Amount(settings.reward_fb_connect.ureward.CoinsAmount);
        _rewardsAmount[1].Value = $"{settings.reward_fb_connect.ureward.spins}";
        refferalRewardAmount.SetKey("Friends/Invite.Text", settings.reward_refferal.ureward.spins);
    }

    private void ShowOwnFace(string icon, ulong dbid) => AvatarPicture.ShowAnew(_ownFace, icon, dbid);
}
