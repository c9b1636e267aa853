using Velmora.Engine;

namespace Velmora.Game;

/// <summary>Draws the player's eye to an element of a screen, or no longer.</summary>
public abstract class HighlightElementNode : ActionNode
{
    public string FUETag { get; set; } = "";

    public bool NeedShow { get; set; }

    /// <summary>Draws it above the dark ground.</summary>
    public bool NeedToAddAhead { get; set; } = true;

    /// <summary>Cuts a hole for it into the dark ground.</summary>
    public bool HasMask { get; set; }

    protected virtual bool Glows => true;

    protected void HighlightIn(SceneObject? screen)
    {
        if (TutorialElement.FindAll(screen, FUETag) is not [var element, ..])
        {
            GiveUp($"nothing bears the tag \"{FUETag}\"");
            return;
        }

        if (NeedToAddAhead)
        {
            element.SetAhead(NeedShow);
        }

        if (Glows)
        {
            element.EnableHighlightElement(NeedShow);
        }

        if (HasMask)
        {
            element.EnableMask(NeedShow);
        }

        Finish();
    }
}
