/*
 * Keeps one action for the skip button: SetSkipAction replaces it and shows the object, Hide drops
 * it, and a click without one does nothing.
 */
namespace Velmora.Game;

/// <summary>Ends what a tutorial only shows.</summary>
public sealed class FUESkipButton : Behaviour
{
    private Action? clickAction;

    public void SetSkipAction(Action action)
    {
        clickAction = action;
        Object.SetActive(true);
    }

    /// <summary>The button.</summary>
    public void ClickOnSkipButton() => clickAction?.Invoke();

    public void Hide()
    {
        clickAction = null;
        Object.SetActive(false);
    }
}
