/*
 * Hands a dropped, bot-chosen or keyboard-chosen potion to the helper in view. All three ways meet
 * in Take, where the potion itself decides whether it is fed and calls back to show the effect.
 */
namespace Velmora.Game;

/// <summary>The helpers take potions that are dropped on them.</summary>
public sealed class PotionInteractGoal : Behaviour, IDropTarget, IBotPlayed
{
    [FromTemplate] private HelpersController _helpersController = null!;
    [FromTemplate] private SceneObject _effectRoot = null!;

    /// <summary>By the potion's kind.</summary>
    private List<Template> _effects = [];

    /// <summary>
    /// Runs once, at the next Take that finds an unlocked helper, even if the potion is then
    /// refused.
    /// </summary>
    private Action? FUEAction;

    public void SetFUEAction(Action action) => FUEAction = action;

    public void OnDropped(PointerEvent pointer)
    {
        if (pointer.Dragged?.Get<PotionInteract>() is { CanDrag: true } drag)
        {
            Take(drag.BasePotion);
        }
    }

    /// <summary>Feeds the first potion without a drag.</summary>
    public void BotAction() => Take(_helpersController.GetPotion());

    public void Take(Potion potion)
    {
        if (_helpersController.currentViewedHelper is not { IsUnlock: true })
        {
            return;
        }

        // The callback runs only if some potions are left and the viewed helper is the current
        // one; it marks the drag as taken, so the copy does not burst.
        potion.ClickOnPotionButton(() =>
        {
            potion.Object.Get<PotionInteract>()?.WasActivate = true;
            ShowEffect(potion.ID);
        });
        var action = FUEAction;
        // Cleared before the call, so the action can set a successor.
        FUEAction = null;
        action?.Invoke();
    }

    public void ShowEffect(int potionId)
    {
        if (_helpersController.currentViewedHelper?.animationController is { } helper)
        {
            _effectRoot.WorldPosition = helper.Mouth;
            helper.Drink();
        }

        AudioController.Instance?.PlayOneShot("helper_effect_sfx");
        if (_effects.ElementAtOrDefault(potionId)?.Instantiate(_effectRoot) is { } effect)
        {
            After(3, effect.Destroy);
        }
    }
}
