/*
 * Kinds of reward entry; the explicit values keep each number's meaning when members are moved.
 */
namespace Velmora.GameData;

public enum SettingRewardEntityType
{
    coins = 0,
    spins = 1,
    chest = 2,
    potion = 3,
    daily_bonus = 4,
    daily_bonus_payed = 5,
    direct_coins = 6,
    direct_spins = 7,
    reward_entity_type_box = 8,
    ureward = 9,
}
