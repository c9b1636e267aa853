namespace Velmora.Game;

/// <summary>What gives way when a button is pressed.</summary>
public enum ButtonClickAnimationTypes
{
    NONE = 0,
    PUNCH_PARENT = 1,
    PUNCH_BUTTON = 2,
    PUNCH_CARD = 3,
}
