namespace Velmora.Game;

public sealed record ShareParam(Account.ShareTrigger TriggerID) : PlayerReport;

/// <summary>What happened on the friends' page.</summary>
public enum FriendsActionIDParam
{
    open = 1,
    closed = 2,
    add_friend = 3,
    remove_friend = 4,
    remove_friend_yes = 5,
    remove_friend_no = 6,
    collect_and_send_all = 7,
    share_code = 8,
    invite_by_code = 9,
    fb_invite = 10,
}

/// <param name="Friends">How many the player has.</param>
public sealed record FriendsParam(FriendsActionIDParam ActionID, int Friends) : PlayerReport;

public sealed record FBInviteParam(uint Friends, int InviteSent) : PlayerReport;

/// <summary>The player gave up logging in at Facebook, or it failed.</summary>
public sealed record FBLoginFailParam(string Error, bool Canceled, Account.FBConnectTrigger TriggerId);

/// <param name="PackId">The statue's pack, 0 for a capsule.</param>
public sealed record GiftParam(Account.GiftType GiftType, int PackId, int StatueId, bool SendBack, bool Request) : PlayerReport;

/// <summary>The player struck or robbed another.</summary>
/// <param name="Action">"attack" or "raid".</param>
/// <param name="OpponentUserId">0 for the game's own players.</param>
public sealed record PlayersInteractParam(
    string Action, ulong OpponentUserId, int CoinsCollect, bool Friend, StrikeOutcome AttackResult, int OpponentLocation, int OpponentWorld) : PlayerReport;

public sealed record ClanCreateParam(int ClanID, int SpentCreate, int NeededWorld, int ClanType) : PlayerReport;

public sealed record JoinClanParam(
    string JoinAction, string TriggeredBy, int ClanType, long ClanID, int ClanRating, long LeaderUserID, int Members) : PlayerReport;

public sealed record LeaveClanParam(long ClanID, string ClanName, bool Quit, int ClanType, int ClanRating, int Members) : PlayerReport;
