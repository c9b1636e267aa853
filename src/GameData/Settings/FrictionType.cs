/*
 * Speeds that a Friction row can choose; a missing key leaves Medium (0).
 */
namespace Velmora.GameData;

public enum FrictionType
{
    Medium = 0,
    High = 1,
}
