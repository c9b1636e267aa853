/*
 * Splits players by payment; the advert rows cast one bit to it, so 0 and 1 must stay.
 */
namespace Velmora.GameData;

public enum UserPayerType
{
    payer = 0,
    not_payer = 1,
}
