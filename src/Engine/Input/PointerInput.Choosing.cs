using System.Numerics;

namespace Velmora.Engine;

public sealed partial class PointerInput
{
    /// <summary>What covers more of the screen takes a tap anywhere; nobody looks for it among the buttons.</summary>
    private const float LargestChosen = 0.5f;

    /// <summary>Parts of the screen's height that count as one line.</summary>
    private const float Line = 0.03f;

    private SceneObject? _chosen;
    private SceneObject? _mark;

    /// <summary>What the player went to with the keyboard; the main key presses it.</summary>
    public SceneObject? Chosen => IsThere(_chosen) ? _chosen : null;

    /// <summary>Goes to the next field or button, as one reads.</summary>
    public void PressTab(bool backwards = false) => _happenings.Enqueue(new Happening(Kind.Next, WithShift: backwards));

    private void ChooseNext(bool backwards)
    {
        var places = stage.Root.GetAllInChildren<Widget>(includeInactive: false)
            .Where(widget => widget.CanAnswer && PartOfScreen(widget.Object) < LargestChosen && CanTouch(widget.Object))
            .Select(widget => (widget.Object, Middle: Middle(widget.Object)))
            .OrderBy(place => MathF.Round(place.Middle.Y / (Line * stage.ScreenSize.Y)))
            .ThenBy(place => place.Middle.X)
            .Select(place => place.Object)
            .ToList();
        if (places.Count == 0)
        {
            return;
        }

        var at = places.IndexOf((_typing as Behaviour)?.Object ?? Chosen!);
        Choose(places[at < 0 ? (backwards ? places.Count - 1 : 0) : (at + (backwards ? places.Count - 1 : 1)) % places.Count]);
    }

    private void Choose(SceneObject? target)
    {
        _chosen = target;
        if (_mark is { IsDestroyed: false })
        {
            _mark.Destroy();
        }

        _mark = null;
        if (target is null)
        {
            return;
        }

        Typing = target.Get<ITyped>();
        if (Typing is not null)
        {
            Typing.OnKey(Key.SelectAll, selecting: false);
            _chosen = null;
        }
        else
        {
            _mark = stage.Assets.Template("widgets/KeyboardMark")?.Instantiate(target);
        }
    }

    private Vector2 Middle(SceneObject target) => stage.Renderer.ToPixel(target.ToWorld(target.RectMin + target.Size / 2), target);
}
