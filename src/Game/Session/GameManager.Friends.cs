using System.Globalization;

namespace Velmora.Game;

/// <summary>Who wants to be a friend, and what came of an invitation.</summary>
public sealed partial class GameManager
{
    /// <summary>Requests that the player has seen. They wait in the news, and nothing opens for them again.</summary>
    private readonly HashSet<ulong> _seenRequests = [];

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

        if (core.referrerId == dbid.ToString(CultureInfo.InvariantCulture))
        {
            core.referrerId = "";
        }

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

    /// <summary>The oldest request that the player has not seen.</summary>
    public Account.TEvent? NextFriendRequest =>
        account?.events.Find(entry => entry.event_type == EEventType.friend_list_invite && !_seenRequests.Contains(entry.event_id));

    public void SeeFriendRequest(ulong id) => _seenRequests.Add(id);

    /// <summary>One at a time, with play between them: many may ask at once.</summary>
    public void ShowFriendRequests()
    {
        if (NextFriendRequest is not null)
        {
            uiManager?.AskAtLeisure(GameUIEnum.FriendRequestPopup);
        }
    }

    private static void ShowError(ErrorState state, string name = "") => Messages.Send(
        MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = state, name = name });
}
