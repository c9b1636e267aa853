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
        _armed = [.. TutorialElement.FindAll(screen, FUETag).OfType<TutorialInteractingElement>()];
        if (_armed is not [var element, ..])
        {
            GiveUp($"nothing bears the tag \"{FUETag}\"");
            return;
        }

        _armed.ForEach(one => one.EnableFUE(ClickWithoutAction, Finish));
        if (_armed.Count == 1)
        {
            element.SetAhead(NeedToAddAhead);
            element.EnableHighlightElement(NeedHighlightArea);
        }

        var seen = Tutorial.Clock.Now;
        AwaitPlayer(
            () =>
            {
                seen = element is { IsDestroyed: false, Object.IsActive: true } ? Tutorial.Clock.Now : seen;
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
