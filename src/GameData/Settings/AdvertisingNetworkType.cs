/*
 * Advertising networks that placements name; the settings JSON carries the numbers.
 */
namespace Velmora.GameData;

public enum AdvertisingNetworkType
{
    guru = 0,
    iron_source = 1,
}
