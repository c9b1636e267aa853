/*
 * Values of Daily_quest.sub_type; a missing key leaves Check (0).
 */
namespace Velmora.GameData;

public enum QuestSubType
{
    Check = 0,
    Fill = 1,
}
