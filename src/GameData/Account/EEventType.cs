/*
 * Numbers the kinds of inbox entry explicitly, leaving out 6, so gift_statues at 5 is followed by
 * clan_invite at 7.
 */
namespace Velmora.GameData;

/// <summary>Kinds of inbox entry.</summary>
public enum EEventType
{
    server_info = 0,
    attack = 1,
    attack_failed = 2,
    loot = 3,
    gift = 4,
    gift_statues = 5,
    clan_invite = 7,
    clan_join_reject = 8,
    clan_leave = 9,
    clan_cant_leave = 10,
    friend_list_invite = 11,
    refferal_gift = 12,
}
