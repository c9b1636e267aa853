/*
 * Chooses which integer comparison Holds makes; Equal is the default value.
 */
namespace Velmora.Game;

public enum ComparerType
{
    Equal = 0,
    GreaterEqual = 1,
    LessEqual = 2,
    Greater = 3,
    Less = 4,
    NotEqual = 5,
}
