/*
 * Gives each state its own bit: Passed with PuzzleComplete is 1 | 2 = 3.
 */
namespace Velmora.GameData;

[Flags]
public enum WorldsFlags
{
    None = 0,
    Passed = 1,
    PuzzleComplete = 2,
    WorldComplete = 4,
}
