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

    /// <summary>Cuts a hole for it into the dark ground.</summary>
    public bool HasMask { get; set; }

    protected void WaitIn(SceneObject? screen)
    {
        var found = new List<TutorialInteractingElement>();
        Await(
            () =>
            {
                found = [.. TutorialElement.FindAll(screen, FUETag).OfType<TutorialInteractingElement>().Where(element => element.IsSeen)];
                return found.Count > 0;
            },
            () => Arm(found, screen!),
            $"\"{FUETag}\"",
            LongestAbsence);
    }

    /// <summary>Draws the player's eye to what he is to press.</summary>
    protected virtual void Show(TutorialElement element)
    {
        element.EnableHighlightElement(NeedHighlightArea);
        if (HasMask)
        {
            element.EnableMask(true);
        }
    }

    /// <summary>Any of them will do.</summary>
    private void Arm(List<TutorialInteractingElement> elements, SceneObject screen)
    {
        _armed = elements;
        var isPressed = false;
        foreach (var element in elements)
        {
            element.SetAhead(NeedToAddAhead);
            element.EnableFUE(ClickWithoutAction, () =>
            {
                // First the control does what it does: the next steps count on it.
                isPressed = true;
                After(0, Finish);
            });
        }

        Show(elements[0]);
        var seen = Tutorial.Clock.Now;
        AwaitPlayer(
            () =>
            {
                seen = elements.Exists(element => !element.IsDestroyed && element.IsSeen) ? Tutorial.Clock.Now : seen;
                return IsRemade() || IsLeft() || Tutorial.Clock.Now > seen + LongestAbsence;
            },
            () =>
            {
                if (IsRemade())
                {
                    Release();
                    WaitIn(screen);
                }
                else
                {
                    GiveUp($"\"{FUETag}\" is gone");
                }
            });

        // Another language, or another tab and back.
        bool IsRemade() => !isPressed && !screen.IsDestroyed && elements.TrueForAll(element => element.IsDestroyed);

        // Closed by the player, who finds all else locked until the step ends.
        bool IsLeft() => !isPressed && screen.IsDestroyed;
    }

    protected override void Release()
    {
        foreach (var element in _armed.Where(element => !element.IsDestroyed))
        {
            element.SetAhead(false);
            element.EnableHighlightElement(false);
            element.ResetElement();
        }

        if (HasMask)
        {
            Elements.HideSpotlight();
        }
    }
}
