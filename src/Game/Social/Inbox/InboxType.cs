namespace Velmora.Game;

/// <summary>What a card of the inbox tells, or how a row of the friends' list stands.</summary>
public enum InboxType
{
    ReadedAttack = 0,
    FriendRequest = 1,
    ClanApproved = 2,
    ClanInvite = 3,
    Attack = 4,
    Loot = 5,
    Gift = 6,
    Friend = 7,
    FriendOpen = 8,
    FriendSendBack = 9,
    FriendSend = 10,
    FriendSendInactive = 11,
    FriendInvite = 12,
    FriendDelete = 13,
    FriendSendStatueCheckBox = 14,
    FriendSendStatueCheckBoxInactive = 15,
    ReadedLoot = 16,
    SupportGift = 17,
    Coupon = 18,
}
