using System.Numerics;

namespace Velmora.Game;

/// <summary>Something on a screen that a tutorial may point at, light up or wait for. Steps find it by its tag.</summary>
public class TutorialElement : Behaviour
{
    private SortingOrder? _lift;
    private SceneObject? _glow;

    public string FUETag { get; set; } = "";

    /// <summary>Where the pointer's finger rests, from the element's middle.</summary>
    public Vector2 PositionForPointer { get; set; }

    /// <summary>Neither it nor anything around it is switched off or wholly transparent.</summary>
    public bool IsSeen
    {
        get
        {
            for (var at = Object; at is not null; at = at.Parent)
            {
                if (!at.IsActive || at.Get<CanvasGroup>() is { Alpha: <= 0 })
                {
                    return false;
                }
            }

            return true;
        }
    }

    /// <summary>The first of a screen's elements with a tag; those that show come before those that do not.</summary>
    public static List<TutorialElement> FindAll(SceneObject? screen, string tag) =>
        [.. (screen?.GetAllInChildren<TutorialElement>() ?? []).Where(element => element.FUETag == tag).OrderByDescending(element => element.Object.IsActive)];

    /// <summary>Draws the element above the tutorial's dark ground, where it can be touched.</summary>
    public void SetAhead(bool isAhead)
    {
        if (isAhead && _lift is null)
        {
            _lift = Object.Add<SortingOrder>();
            (_lift.AmongCanvases, _lift.Order) = (true, HUDLayers.OverTutorial);
        }
        else if (!isAhead)
        {
            _lift?.Destroy();
            _lift = null;
        }
    }

    public void EnableHighlightElement(bool isLit)
    {
        if (isLit && _glow is null)
        {
            _glow = Stage.Assets.Template("tutorial/Glow")?.Instantiate(Object);
            _glow?.SetAsFirstSibling();
        }
        else if (!isLit)
        {
            _glow?.Destroy();
            _glow = null;
        }
    }

    /// <summary>Shows the element through a hole in the dark ground, which has one at a time.</summary>
    public void EnableMask(bool isShown)
    {
        var elements = FUEManager.Instance.ElementsManager;
        if (isShown)
        {
            elements.Light(Object);
        }
        else
        {
            elements.HideSpotlight();
        }
    }
}
