/*
 * Pressing a potion makes a copy that follows the pointer until the drag ends. A drop target that
 * accepts it sets WasActivate, which must happen before OnDragEnded chooses between removing the
 * copy and bursting it. Both ways, like a mere tap, finish in EndDrag, which frees the shared drag
 * flag and unlocks the window's buttons.
 */
namespace Velmora.Game;

/// <summary>Takes a potion from its place and carries it under the finger; the keyboard gives it at once.</summary>
public sealed class PotionInteract : Behaviour, IPointerDown, IPointerUp, IDragged, IChoice
{
    private HelpersController _helpersController = null!;
    [FromTemplate] private SceneObject _baseObject = null!;
    private SceneObject _root = null!;
    private Template? _draggable;
    /// <summary>
    /// The copy in the air; null when nothing is dragged.
    /// </summary>
    private SceneObject? newObject;
    private System.Numerics.Vector2 offset;
    /// <summary>
    /// Tells a tap from a drag: after a tap OnPointerUp cleans up, after a drag OnDragEnded does.
    /// </summary>
    private bool _hasMoved;

    /// <summary>Some potion is being dragged; only one can be.</summary>
    public static bool isPointerDown { get; private set; }

    [FromTemplate] public Potion BasePotion { get; set; } = null!;

    /// <summary>
    /// True for the potion that holds the drag, while isPointerDown is shared by all potions.
    /// </summary>
    public bool CanDrag { get; private set; }

    /// <summary>It was dropped on the helper, who drinks it.</summary>
    public bool WasActivate { get; set; }

    /// <summary>
    /// Only the current helper can be fed, so nothing is offered while another is in view, nor
    /// before Init.
    /// </summary>
    public bool IsOffered => _helpersController?.currentViewedHelper is { IsCurrent: true };

    public SceneObject Area => Object;

    public void Init(HelpersController controller)
    {
        _helpersController = controller;
        _root = controller.Object.GetInParents<HelpersWindow>()!.Object;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (isPointerDown || _draggable is null)
        {
            return;
        }

        _helpersController.CantClickOnButtons = true;
        _helpersController.StopBackButtonHint();
        isPointerDown = CanDrag = true;
        _hasMoved = WasActivate = false;
        newObject = _draggable.Instantiate(_root);
        newObject.WorldPosition = _baseObject.WorldPosition;
        // Keeps the grip where the finger landed: pressed at 110 on a potion at 100, the offset is
        // 10, and a finger at 150 puts the potion at 140.
        offset = pointer.Position - newObject.WorldPosition;
        _helpersController.currentViewedHelper?.animationController?.Watch(newObject);
        AudioController.Instance?.PlayOneShot("potion_use_sfx");
    }

    public void OnDragStarted(PointerEvent pointer) => OnDragged(pointer);

    public void OnDragged(PointerEvent pointer)
    {
        if (CanDrag && newObject is { } potion)
        {
            _hasMoved = true;
            potion.WorldPosition = pointer.Position - offset;
            _helpersController.currentViewedHelper?.animationController?.Watch(potion);
        }
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (CanDrag && !_hasMoved && newObject is { } potion)
        {
            Tween.Scale(potion, 1, 0.1f).OnComplete(CompleteDrag);
        }
    }

    /// <summary>A mere tap gives nothing away.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        // Passes only when this object is the input's chosen one; then the potion goes straight to
        // the goal, without a drag.
        if (Stage.Input.Chosen == Object)
        {
            _root.GetInChildren<PotionInteractGoal>()?.Take(BasePotion);
        }
    }

    public void OnDragEnded(PointerEvent pointer)
    {
        if (!CanDrag)
        {
            return;
        }

        if (WasActivate)
        {
            CompleteDrag();
        }
        else
        {
            CompleteDrag_Anim();
        }
    }

    public void CompleteDrag()
    {
        newObject?.Destroy();
        EndDrag();
    }

    /// <summary>Nobody took the potion: it bursts.</summary>
    public void CompleteDrag_Anim()
    {
        AudioController.Instance?.PlayOneShot("potion_disappears_sfx");
        if (newObject is { } potion)
        {
            potion.Get<Animator>()?.SetFlag("Destroy", true);
            potion.Get<Animator>()?.SetTrigger("State");
            // The copy outlives the drag so that its animation can play; the local variable still
            // holds it after EndDrag clears the field.
            _helpersController.After(1, potion.Destroy);
        }

        EndDrag();
    }

    /// <summary>A potion still in the air when the window goes must not forbid the next drag.</summary>
    protected override void OnDisabled()
    {
        // Only the potion that holds the drag may release the shared flag; another one being
        // disabled must not end it.
        if (CanDrag)
        {
            CompleteDrag();
        }
    }

    private void EndDrag()
    {
        newObject = null;
        isPointerDown = CanDrag = WasActivate = false;
        _helpersController.CantClickOnButtons = false;
        _helpersController.currentViewedHelper?.animationController?.Watch(null);
        _helpersController.TryStartBackButtonHint();
    }
}
