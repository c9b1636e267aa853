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
    private SceneObject? _pointed;
    private Vector2 _fromMiddle;

    /// <summary>What the player went to with the keyboard; the main key presses it.</summary>
    public SceneObject? Chosen => IsThere(_chosen) ? _chosen : null;

    /// <summary>Goes to the next field or button, as one reads.</summary>
    public void PressTab(bool backwards = false) => _happenings.Enqueue(new Happening(Kind.Next, WithShift: backwards));

    /// <summary>What the main key presses while the player has gone nowhere else: somebody points there.</summary>
    /// <param name="fromMiddle">Where the finger lies, in the target's own units.</param>
    public void PointAt(SceneObject? target, Vector2 fromMiddle = default) => (_pointed, _fromMiddle) = (target, fromMiddle);

    private static SceneObject AreaOf(SceneObject target) => target.Get<IChoice>()?.Area ?? target;

    private SceneObject? Pointed() => IsThere(_pointed)
        ? Pressable(Hit(stage.Renderer.ToPixel(_pointed!.ToWorld(_pointed.RectMin + (_pointed.Size / 2) + _fromMiddle), _pointed)))
        : null;

    private IEnumerable<(SceneObject Object, Vector2 Middle)> Places() => stage.Root.GetAllInChildren<Widget>(includeInactive: false)
        .Where(widget => widget.CanAnswer && PartOfScreen(widget.Object) < LargestChosen && CanTouch(widget.Object))
        .Select(widget => widget.Object)
        .Concat(Choices())
        .Select(place => (place, Middle(place)));

    private IEnumerable<SceneObject> Choices() => stage.Root.GetAllInChildren<IChoice>(includeInactive: false)
        .Where(IsOpen)
        .Select(choice => ((Behaviour)choice).Object)
        .Where(CanTouch);

    private static bool IsOpen(IChoice choice) => choice is Behaviour { IsLive: true } && choice.IsOffered;

    /// <summary>A screen that only asks for a choice has no main button: its key leads to the first thing to choose.</summary>
    private void ChooseFirst()
    {
        if (InOrder(Choices().Select(choice => (choice, Middle(choice)))) is [var first, ..])
        {
            Choose(first);
        }
    }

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
        if (way == Vector2.Zero)
        {
            return;
        }

        if (((_typing as Behaviour)?.Object ?? Chosen) is not { } from)
        {
            ChooseFirst();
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
        var places = InOrder(Places());
        if (places.Count == 0)
        {
            return;
        }

        var at = places.IndexOf((Typing as Behaviour)?.Object ?? Chosen!);
        Choose(places[at < 0 ? (backwards ? places.Count - 1 : 0) : (at + (backwards ? places.Count - 1 : 1)) % places.Count]);
    }

    /// <summary>As one reads.</summary>
    private List<SceneObject> InOrder(IEnumerable<(SceneObject Object, Vector2 Middle)> places) =>
    [
        .. places
            .OrderBy(place => MathF.Round(place.Middle.Y / (Line * stage.ScreenSize.Y)))
            .ThenBy(place => place.Middle.X)
            .Select(place => place.Object),
    ];

    /// <summary>The keyboard's mark does not stay on what can't be chosen any more.</summary>
    private void ForgetClosedChoice()
    {
        if (_mark is not null && _chosen?.Get<IChoice>() is { } choice && !IsOpen(choice) && _chosen.Get<Widget>() is not { CanAnswer: true })
        {
            Choose(null);
        }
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
            _mark = stage.Assets.Template("widgets/KeyboardMark")?.Instantiate(AreaOf(target));
        }
    }

    private Vector2 Middle(SceneObject target) => PixelOf(target, new Vector2(0.5f));

    private Vector2 HalfSize(SceneObject target) => Vector2.Abs(PixelOf(target, Vector2.Zero) - Middle(target));

    /// <param name="spot">In parts of the target's size.</param>
    private Vector2 PixelOf(SceneObject target, Vector2 spot)
    {
        var area = AreaOf(target);
        return stage.Renderer.ToPixel(area.ToWorld(area.RectMin + (area.Size * spot)), area);
    }
}
