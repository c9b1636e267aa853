/*
 * Tracks whether the button is held: pointer down sets buttonIsPressed; up, click or leaving
 * clears it. An override that skips the base method leaves the flag as it was.
 */
namespace Velmora.Game;

/// <summary>Something that is pressed rather than clicked.</summary>
public abstract class PressButton : Behaviour, IPointerDown, IPointerUp, IPointerClick, IPointerExit
{
    public bool buttonIsPressed { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer) => buttonIsPressed = true;

    public virtual void OnPointerUp(PointerEvent pointer) => buttonIsPressed = false;

    public virtual void OnPointerClick(PointerEvent pointer) => buttonIsPressed = false;

    public virtual void OnPointerExit(PointerEvent pointer) => buttonIsPressed = false;
}
