namespace Velmora.Game;

/// <summary>What came of an invitation to be friends.</summary>
public sealed partial class GameManager
{
    private ulong _tempDBID;
    private InviteFLAceptCodes _tempStatus;

    private NetEvent<Account.TUserInfo> TempUserEvent => Events.SERVER_ACCOUNT_USERINFO(_tempDBID);

    public void WarningForFriend(InviteFLAceptCodes status, ulong dbid)
    {
        Net.Event.deregisterOut(TempUserEvent, DrawErrorPopup);
        (_tempStatus, _tempDBID) = (status, dbid);
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            account?.analyticsFriends(FriendsActionIDParam.add_friend);
            return;
        }

        if (status > InviteFLAceptCodes.fl_friend_invite_code_is_bad)
        {
            return;
        }

        core.referrerId = "";
        switch (status)
        {
            case InviteFLAceptCodes.fl_friend_invite_bad_last_deleted_time:
                ShowError(new LastDeleteTimeState());
                break;
            case InviteFLAceptCodes.fl_friend_invite_code_is_bad:
                ShowError(new WrongeCodeState());
                break;
            default:
                Net.Event.registerOut(TempUserEvent, this, DrawErrorPopup);
                account?.GetUserInfo([dbid]);
                break;
        }
    }

    /// <summary>The notice names the other player, whose record has just arrived.</summary>
    public void DrawErrorPopup(Account.TUserInfo user)
    {
        Net.Event.deregisterOut(TempUserEvent, DrawErrorPopup);
        ShowError(
            _tempStatus switch
            {
                InviteFLAceptCodes.fl_friend_invite_friends_fl_is_full => new FullFriendsListState(),
                InviteFLAceptCodes.fl_friend_invite_dbid_alredy_in_list => new DuplicateRequestState(),
                InviteFLAceptCodes.fl_friend_invite_bad_last_deleted_time => new LastDeleteTimeState(),
                _ => new FullListCapacityState(),
            },
            core.Stage.Texts.Player(user.name));
    }

    private static void ShowError(ErrorState state, string name = "") => Messages.Send(
        MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = state, name = name });
}
