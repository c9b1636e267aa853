/*
 * Kinds of GameEvent, read from the schedule as numbers, so the values must stay fixed.
 */
namespace Velmora.GameData;

public enum GameEventType
{
    Tournament = 0,
    Island = 1,
    SpecialOffer = 2,
    Coupon = 3,
    XBet = 4,
    BalanceMultipliyer = 5,
    FuelBar = 6,
    Follow_FB_Insta = 7,
    RewardLink = 8,
}
