/*
 * Lists the values of StoreOffer.location, which is Store when left unset.
 */
namespace Velmora.GameData;

public enum StoreOfferLocation
{
    Store = 0,
    FuelBar = 1,
    DailyBonusButton = 2,
}
