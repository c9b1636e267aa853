namespace Velmora.Game;

/// <summary>The helpers take potions that are dropped on them.</summary>
public sealed class PotionInteractGoal : Behaviour, IDropTarget, IBotPlayed
{
    [FromTemplate] private HelpersController _helpersController = null!;
    [FromTemplate] private SceneObject _effectRoot = null!;

    /// <summary>By the potion's kind.</summary>
    private List<Template> _effects = [];

    private Action? FUEAction;

    public void SetFUEAction(Action action) => FUEAction = action;

    public void OnDropped(PointerEvent pointer)
    {
        if (pointer.Dragged?.Get<PotionInteract>() is { CanDrag: true } drag)
        {
            Take(drag.BasePotion, drag);
        }
    }

    /// <summary>Feeds the first potion without a drag.</summary>
    public void BotAction()
    {
        var potion = _helpersController.GetPotion();
        Take(potion, potion.Object.Get<PotionInteract>());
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

    private void Take(Potion potion, PotionInteract? drag)
    {
        if (_helpersController.currentViewedHelper is not { IsUnlock: true })
        {
            return;
        }

        potion.ClickOnPotionButton(() =>
        {
            drag?.WasActivate = true;
            ShowEffect(potion.ID);
        });
        var action = FUEAction;
        FUEAction = null;
        action?.Invoke();
    }
}
