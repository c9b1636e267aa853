/*
 * Store pack categories; an unset value reads as StorePack_coins, since that is 0.
 */
namespace Velmora.GameData;

public enum OfferCategory
{
    StorePack_coins = 0,
    StorePack_spins = 1,
    StorePack_capsule = 2,
    StorePack_food = 3,
}
