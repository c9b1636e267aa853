using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// What tutorials show over the game: below what they lift, a dark ground that may have a hole; above it the pointer, who speaks, and
/// the ways on. All of it stays with what it belongs to, whatever the window's shape becomes.
/// </summary>
public sealed class ElementsFUEManager : Behaviour
{
    private SceneObject? _pointed;
    private Vector2 _fingerPlace;
    private double _dragStart;
    private (Vector2 Start, Vector2 Goal) _dragWay;
    private SceneObject? _lit;
    private FUECharacter? _currentCharacter;

    [FromTemplate] public CanvasGroup BackgoundBlack { get; set; } = null!;

    /// <summary>Takes touches of the game wherever the ground has no hole, dark or not.</summary>
    [FromTemplate] private CanvasGroup _catch = null!;

    /// <summary>Touches of the game lead nowhere, but for popups: what one asks must be answered.</summary>
    public bool IsGroundHeld { get; set; }

    /// <summary>The same, whatever the running step leaves free.</summary>
    public bool IsGroundShut { get; set; }

    /// <summary>The hole that shows something of the game in full light.</summary>
    [FromTemplate] public SceneObject LocationBuildingMask { get; set; } = null!;

    /// <summary>A bright edge around the hole.</summary>
    [FromTemplate] public SceneObject LocationBuildingFrame { get; set; } = null!;

    /// <summary>All that stands above the game.</summary>
    [FromTemplate] public SceneObject BaseTransform { get; set; } = null!;

    /// <summary>A hand whose finger taps where it is put.</summary>
    [FromTemplate] public Animator Pointer { get; set; } = null!;

    /// <summary>A hand that presses and holds.</summary>
    [FromTemplate] public SceneObject LongPointer { get; set; } = null!;

    /// <summary>A hand that swipes from page to page.</summary>
    [FromTemplate] public SceneObject PointerSwipeAnim { get; set; } = null!;

    [FromTemplate] public FUESkipButton SkipButton { get; set; } = null!;

    [FromTemplate] public FUEBlockInput BlockInput { get; set; } = null!;

    /// <summary>Where the pointer shows that something is to be dragged.</summary>
    public SceneObject? DragGoal { get; private set; }

    [FromTemplate] private Template _character = null!;
    [FromTemplate] private Template _openingScene = null!;

    /// <summary>The cut-scene that is playing, if any.</summary>
    public SceneObject? Cutscene { get; private set; }

    /// <summary>The tutorial is over, or about to begin: nothing of it is in the way.</summary>
    public void DisableAllElements()
    {
        HidePointer();
        ShowBackground(false);
        IsGroundHeld = IsGroundShut = false;
        HideSpotlight();
        PointerSwipeAnim.SetActive(false);
        HideFUECharacter();
        SkipButton.Hide();
        BlockInput.EventUnsubscribing();
        EndCutscene();
    }

    public void ShowBackground(bool show)
    {
        Tween.Kill(BackgoundBlack);
        Tween.Fade(BackgoundBlack, show ? 1 : 0, 0.2f);
    }

    /// <summary>Lets somebody say a line, from where he stands; who is there already only turns to the next.</summary>
    /// <param name="message">A key of the sheet FUE; with <paramref name="isWritten"/> the line itself.</param>
    public void AddFUECharacter(int id, Vector2 position, string message, bool isWritten, params object?[] arguments)
    {
        var isNew = _currentCharacter is null;
        _currentCharacter ??= _character.Instantiate<FUECharacter>(BaseTransform);
        _currentCharacter.Object.LocalPosition = position;
        _currentCharacter.SetCharacterParameters(id, message, isWritten, arguments);
        if (isNew)
        {
            _currentCharacter.Appear();
        }
    }

    public void HideFUECharacter()
    {
        _currentCharacter?.Object.Destroy();
        _currentCharacter = null;
    }

    /// <summary>Puts the pointer's finger on something, which it follows.</summary>
    /// <param name="target">On any canvas, or in the world.</param>
    /// <param name="offset">From the target's middle.</param>
    public void Point(SceneObject target, Vector2 offset, PointerPositions position)
    {
        (_pointed, _fingerPlace) = (target, offset);
        Stage.Input.PointAt(target, offset);
        Pointer.Object.SetActive(true);
        Pointer.SetTrigger(position switch
        {
            PointerPositions.Right => "rightTrigger",
            PointerPositions.Left => "leftTrigger",
            PointerPositions.Horizontal => "horizontalTrigger",
            _ => "topTrigger",
        });
        OnLateUpdate();
    }

    /// <summary>Shows that something is to be pressed and held.</summary>
    public void Hold(SceneObject target, Vector2 offset)
    {
        HidePointer();
        (_pointed, _fingerPlace) = (target, offset);
        Stage.Input.PointAt(target, offset);
        LongPointer.SetActive(true);
        OnLateUpdate();
    }

    /// <summary>Shows that something is to be dragged somewhere, again and again.</summary>
    /// <param name="start">Where the finger begins instead, from the window's middle; zero for the object's own place.</param>
    /// <param name="goal">Where it ends instead.</param>
    public void Drag(SceneObject from, SceneObject to, Vector2 start = default, Vector2 goal = default)
    {
        Point(from, Vector2.Zero, PointerPositions.Right);
        DragGoal = to;
        _dragWay = (start, goal);
        _dragStart = Clock.Now;
    }

    public void HidePointer()
    {
        _pointed = DragGoal = null;
        Stage.Input.PointAt(null);
        Pointer.Object.SetActive(false);
        LongPointer.SetActive(false);
    }

    /// <summary>Puts the opening scene in the place of the game.</summary>
    public Animator BeginCutscene()
    {
        EndCutscene();
        Cutscene = _openingScene.Instantiate(BaseTransform);
        Cutscene.SetAsFirstSibling();
        return Cutscene.Get<Animator>()!;
    }

    public void EndCutscene()
    {
        Cutscene?.Destroy();
        Cutscene = null;
    }

    /// <summary>Shows something through the dark ground, and lets touches through to it.</summary>
    public void Light(SceneObject target)
    {
        _lit = target;
        LocationBuildingMask.Get<Mask>()!.Enabled = true;
        LocationBuildingFrame.SetActive(true);
        OnLateUpdate();
    }

    public void HideSpotlight()
    {
        _lit = null;
        LocationBuildingMask.Get<Mask>()!.Enabled = false;
        LocationBuildingFrame.SetActive(false);
    }

    protected override void OnCreated()
    {
        Stage.ScreenChanged += FitScreen;
        FitScreen();
    }

    protected override void OnDestroyed() => Stage.ScreenChanged -= FitScreen;

    protected override void OnLateUpdate()
    {
        _catch.TakesInput = (IsGroundHeld || IsGroundShut) && GameManager.account is not null && FUEManager.Instance.gm.uiManager?.IsPopupOpened() != true;
        if (_pointed is { IsDestroyed: false } pointed)
        {
            var place = PlaceOf(pointed, pointed.RectMin + pointed.Size / 2 + _fingerPlace);
            if (DragGoal is { IsDestroyed: false } goal)
            {
                var (from, to) = _dragWay;
                place = Vector2.Lerp(from != default ? from : place, to != default ? to : PlaceOf(goal, goal.RectMin + goal.Size / 2), DragShare());
            }

            Pointer.Object.WorldPosition = LongPointer.WorldPosition = place;
        }

        if (_lit is { IsDestroyed: false } lit)
        {
            const float Margin = 26;

            // The frame is whole also around what stands at the window's edge.
            var edge = Stage.ScreenSize / 2 / BaseTransform.Get<Canvas>()!.PixelsPerUnit - new Vector2(Margin);
            var low = Vector2.Max(PlaceOf(lit, lit.RectMin) - new Vector2(Margin), -edge);
            var high = Vector2.Min(PlaceOf(lit, lit.RectMin + lit.Size) + new Vector2(Margin), edge);
            LocationBuildingMask.Size = LocationBuildingFrame.Size = high - low;
            LocationBuildingMask.WorldPosition = LocationBuildingFrame.WorldPosition = (low + high) / 2;
        }
    }

    private float DragShare()
    {
        const double Way = 1.5;
        const double Rest = 1;
        var time = (Clock.Now - _dragStart) % (Way + Rest);
        return Easing.At(Ease.InOutCubic, (float)Math.Min(1, time / Way));
    }

    private void FitScreen()
    {
        CanvasAdaptation.Adapt(BackgoundBlack.Object.GetInParents<Canvas>()!);
        CanvasAdaptation.Adapt(BaseTransform.Get<Canvas>()!);
    }

    /// <summary>Where a point of an object lies on the tutorial's own canvas.</summary>
    private Vector2 PlaceOf(SceneObject target, Vector2 local)
    {
        var fromMiddle = Stage.Renderer.ToPixel(target.ToWorld(local), target) - Stage.ScreenSize / 2;
        return fromMiddle * new Vector2(1, -1) / BaseTransform.Get<Canvas>()!.PixelsPerUnit;
    }
}
