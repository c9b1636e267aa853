namespace Velmora.Game;

/// <summary>Something that a step of a tutorial waits to be tapped. Its control tells of taps, and asks whether it may do its work.</summary>
public sealed class TutorialInteractingElement : TutorialElement
{
    private Action? FUEAction;

    /// <summary>The running step waits for it.</summary>
    public bool IsTutorial { get; private set; }

    public bool WasClicked { get; set; }

    /// <summary>The step only wants the tap; what the control does otherwise is left out.</summary>
    public bool ClickWithoutAction { get; private set; }

    /// <summary>Whether a tap on a control does its work: while a tutorial plays, only the one that its step waits for.</summary>
    public static bool Lets(TutorialInteractingElement? element)
    {
        if (!FUEManager.Instance.IsPlaying())
        {
            return true;
        }

        if (element is not { IsTutorial: true })
        {
            return false;
        }

        var isWanted = !element.ClickWithoutAction;
        element.TapInTutorial();
        return isWanted;
    }

    public void EnableFUE(bool clickWithoutAction, Action onComplete) =>
        (IsTutorial, WasClicked, ClickWithoutAction, FUEAction) = (true, false, clickWithoutAction, onComplete);

    public void ResetElement() => (IsTutorial, WasClicked, FUEAction) = (false, false, null);

    /// <summary>A tap that a tutorial may wait for, on a control that does its work all the same.</summary>
    public void TapInTutorial()
    {
        if (FUEManager.Instance.IsPlaying())
        {
            ClickOnButton();
            WasClicked = false;
        }
    }

    public void ClickOnButton()
    {
        if (IsTutorial)
        {
            var action = FUEAction;
            (IsTutorial, FUEAction) = (false, null);
            action?.Invoke();

            // The next step may wait for the same element already: this press is the control's all the same.
            WasClicked = true;
        }
    }
}
