/*
 * Tells CompletePopup what to celebrate; a state never set means LOCATION.
 */
namespace Velmora.Game;

public enum CompleteState
{
    LOCATION = 0,
    PUZZLE_PIECE = 1,
    PUZZLE_FULL = 2,
}
