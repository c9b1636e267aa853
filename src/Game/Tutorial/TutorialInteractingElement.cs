namespace Velmora.Game;

/// <summary>Something that a step of the tutorial waits to be tapped.</summary>
public sealed class TutorialInteractingElement : Behaviour
{
    /// <summary>It takes part in the running step.</summary>
    public bool IsTutorial { get; set; }

    public bool WasClicked { get; set; }

    /// <summary>The step only wants the tap; what the control does otherwise is left out.</summary>
    public bool ClickWithoutAction { get; set; }

    /// <summary>What the step does at the tap.</summary>
    public Action? Clicked { get; set; }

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

        element.TapInTutorial();
        return true;
    }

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
            WasClicked = true;
            var action = Clicked;
            Clicked = null;
            action?.Invoke();
            IsTutorial = false;
        }
    }
}
