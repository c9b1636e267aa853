/*
 * Values of IAPProductBase.type; a missing key leaves in_real_currency (0).
 */
namespace Velmora.GameData;

public enum EIAPProductDataType
{
    in_real_currency = 0,
    in_game_currency = 1,
    fuel_bar = 2,
    daily_bonus = 3,
}
