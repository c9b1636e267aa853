using Velmora.Engine;

namespace Velmora.Game;

/// <summary>Waits for a press of a HUD's button that something else has stood for until now, which then makes way for it.</summary>
public sealed class WaitHUDMenuClickNode : WaitHUDClickNode
{
    /// <summary>The tag of what has stood there.</summary>
    public string menuItem { get; set; } = "";

    protected override void Show(TutorialElement element)
    {
    }

    protected override void Release()
    {
        base.Release();
        if (TutorialElement.FindAll(Tutorial.hudManager.Object, menuItem) is not [var item, ..])
        {
            return;
        }

        if (NeedToAddAhead)
        {
            item.Object.SetActive(false);
            TutorialElement.FindAll(Tutorial.hudManager.Object, FUETag).FirstOrDefault()?.Object.SetActive(true);
        }

        if (NeedHighlightArea)
        {
            item.EnableHighlightElement(false);
        }

        if (HasMask)
        {
            item.EnableMask(false);
        }
    }
}
