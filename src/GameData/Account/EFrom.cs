/*
 * Numbers the causes of a balance change from 0 to 17 without a gap; setCoins, setSpins and
 * setStars carry theirs in a U8 argument called from.
 */
namespace Velmora.GameData;

/// <summary>Cause of a balance change.</summary>
public enum EFrom
{
    colletion = 0,
    building_up = 1,
    building_down = 2,
    extra_building_up = 3,
    attack = 4,
    fuespin = 5,
    reward = 6,
    spin = 7,
    store = 8,
    we_are_raid = 9,
    raidme = 10,
    building_fix = 11,
    change_view_world = 12,
    ads = 13,
    spin_shield = 14,
    spin_up = 15,
    helper = 16,
    spin_timer = 17,
}
