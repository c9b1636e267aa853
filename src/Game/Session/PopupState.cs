/*
 * Names the phases of a popup, two at rest and two animated.
 */
namespace Velmora.Game;

public enum PopupState
{
    Open = 0,
    Closed = 1,
    CloseAnimation = 2,
    OpenAnimation = 3,
}
