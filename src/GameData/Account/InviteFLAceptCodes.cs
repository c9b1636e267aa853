/*
 * Numbers the outcomes of a friend invite: 0 for an accepted one, 1 to 5 for the other results.
 */
namespace Velmora.GameData;

public enum InviteFLAceptCodes
{
    fl_friend_invite_accepted = 0,
    fl_friend_invite_fl_is_full = 1,
    fl_friend_invite_friends_fl_is_full = 2,
    fl_friend_invite_dbid_alredy_in_list = 3,
    fl_friend_invite_bad_last_deleted_time = 4,
    fl_friend_invite_code_is_bad = 5,
}
