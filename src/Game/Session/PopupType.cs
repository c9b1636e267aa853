/*
 * Gives each kind of popup an explicit number, so that adding or moving a member does not shift
 * the others. The numbers set no order of opening: PopupsConditionsDatabase sorts by priority.
 */
namespace Velmora.Game;

/// <summary>Popups that may open by themselves when the game starts.</summary>
public enum PopupType
{
    MissingResource = 0,
    SupportGift = 1,
    FriendRequest = 2,
    SpecialOffer = 3,
    DailyQuest = 4,
    UpdateGame = 5,
    RewardCalendar = 6,
    Inbox = 7,
    ConnectFB = 8,
    TournamentEvent = 9,
    TournamentReward = 10,
    Comics = 11,
    Refferals = 12,
    InviteReminder = 13,
    TournamentLeaderBoard = 14,
    Coupon = 15,
    IslandBonus = 16,
    IslandBonusEnd = 17,
    IslandBonusReward = 18,
    WelcomeBack = 19,
    ConnectTembricIDReward = 20,
    RefferalsOwnerReward = 21,
}
