/*
 * Splits players by traffic; the advert rows cast one bit to it, so 0 and 1 must stay.
 */
namespace Velmora.GameData;

public enum UserTrafficType
{
    cheap = 0,
    expensive = 1,
}
