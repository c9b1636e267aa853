/*
 * Numbers reward element kinds 0 to 6, within the I8 type of REWARD_ELEMENT.
 */
namespace Velmora.GameData;

public enum ERewardElementType
{
    coins = 0,
    spins = 1,
    helpers_food = 2,
    collections_card = 3,
    shield = 4,
    chest = 5,
    reward = 6,
}
