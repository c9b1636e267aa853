namespace Velmora.Game;

/// <summary>Waits until the player presses an element of a screen, which shows that it is the one.</summary>
public abstract class WaitClickNode : ActionNode
{
    /// <summary>Seconds for which the element may be out of sight.</summary>
    private const double LongestAbsence = 5;

    private List<TutorialInteractingElement> _armed = [];

    public string FUETag { get; set; } = "";

    /// <summary>The control does nothing but tell of the press.</summary>
    public bool ClickWithoutAction { get; set; }

    /// <summary>Draws it above the dark ground.</summary>
    public bool NeedToAddAhead { get; set; } = true;

    /// <summary>Lets it glow.</summary>
    public bool NeedHighlightArea { get; set; }

    protected void WaitIn(SceneObject? screen)
    {
        var found = new List<TutorialInteractingElement>();
        Await(
            () =>
            {
                found = [.. TutorialElement.FindAll(screen, FUETag).OfType<TutorialInteractingElement>().Where(element => element.IsSeen)];
                return found.Count > 0;
            },
            () => Arm(found),
            $"\"{FUETag}\"",
            LongestAbsence);
    }

    /// <summary>Any of them will do.</summary>
    private void Arm(List<TutorialInteractingElement> elements)
    {
        _armed = elements;
        foreach (var element in elements)
        {
            element.SetAhead(NeedToAddAhead);

            // First the control does what it does: the next steps count on it.
            element.EnableFUE(ClickWithoutAction, () => After(0, Finish));
        }

        elements[0].EnableHighlightElement(NeedHighlightArea);
        var seen = Tutorial.Clock.Now;
        AwaitPlayer(
            () =>
            {
                seen = elements.Exists(element => !element.IsDestroyed && element.IsSeen) ? Tutorial.Clock.Now : seen;
                return Tutorial.Clock.Now > seen + LongestAbsence;
            },
            () => GiveUp($"\"{FUETag}\" is gone"));
    }

    protected override void Release()
    {
        foreach (var element in _armed.Where(element => !element.IsDestroyed))
        {
            element.SetAhead(false);
            element.EnableHighlightElement(false);
            element.ResetElement();
        }
    }
}
