/*
 * Numbers the reels from the left; the values index railPositions.
 */
namespace Velmora.Game;

public enum ScrollerPosition
{
    LEFT = 0,
    CENTER = 1,
    RIGHT = 2,
}
