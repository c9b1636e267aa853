using System.Numerics;

namespace Velmora.Engine;

public sealed partial class PointerInput
{
    /// <summary>What covers more of the screen takes a tap anywhere; nobody looks for it among the buttons.</summary>
    private const float LargestChosen = 0.5f;

    /// <summary>Parts of the screen's height that count as one line.</summary>
    private const float Line = 0.03f;

    /// <summary>Part of a slider's way for each press of an arrow.</summary>
    private const float SliderStep = 0.1f;

    private SceneObject? _chosen;
    private SceneObject? _mark;

    /// <summary>What the player went to with the keyboard; the main key presses it.</summary>
    public SceneObject? Chosen => IsThere(_chosen) ? _chosen : null;

    /// <summary>Goes to the next field or button, as one reads.</summary>
    public void PressTab(bool backwards = false) => _happenings.Enqueue(new Happening(Kind.Next, WithShift: backwards));

    private IEnumerable<(SceneObject Object, Vector2 Middle)> Places() => stage.Root.GetAllInChildren<Widget>(includeInactive: false)
        .Where(widget => widget.CanAnswer && PartOfScreen(widget.Object) < LargestChosen && CanTouch(widget.Object))
        .Select(widget => (widget.Object, Middle(widget.Object)));

    /// <summary>An arrow leads from the chosen place to the nearest that way, or moves a slider.</summary>
    private void ChooseBeside(Key arrow)
    {
        var way = arrow switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => -Vector2.UnitY,
            Key.Down => Vector2.UnitY,
            _ => Vector2.Zero,
        };
        if (way == Vector2.Zero || ((_typing as Behaviour)?.Object ?? Chosen) is not { } from)
        {
            return;
        }

        if (way.X != 0 && from.Get<Slider>() is { } slider)
        {
            slider.Value += way.X * SliderStep;
            return;
        }

        // The gaps between the edges count, those to the side more.
        var (start, half) = (Middle(from), HalfSize(from));
        var best = Places()
            .Select(place => (place.Object, Way: place.Middle - start, Reach: half + HalfSize(place.Object)))
            .Select(place => (place.Object, Ahead: Vector2.Dot(place.Way, way) - Along(place.Reach), Aside: Math.Max(0, Across(Vector2.Abs(place.Way) - place.Reach))))
            .Where(place => place.Ahead > -1)
            .OrderBy(place => place.Ahead + (3 * place.Aside))
            .FirstOrDefault().Object;
        if (best is not null)
        {
            Choose(best);
        }

        float Along(Vector2 size) => way.X != 0 ? size.X : size.Y;

        float Across(Vector2 size) => way.X != 0 ? size.Y : size.X;
    }

    private void ChooseNext(bool backwards)
    {
        var places = Places()
            .OrderBy(place => MathF.Round(place.Middle.Y / (Line * stage.ScreenSize.Y)))
            .ThenBy(place => place.Middle.X)
            .Select(place => place.Object)
            .ToList();
        if (places.Count == 0)
        {
            return;
        }

        var at = places.IndexOf((Typing as Behaviour)?.Object ?? Chosen!);
        Choose(places[at < 0 ? (backwards ? places.Count - 1 : 0) : (at + (backwards ? places.Count - 1 : 1)) % places.Count]);
    }

    /// <summary>Puts the keyboard's mark there, or takes it away.</summary>
    public void Choose(SceneObject? target)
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

    private Vector2 HalfSize(SceneObject target) => Vector2.Abs(stage.Renderer.ToPixel(target.ToWorld(target.RectMin), target) - Middle(target));
}
