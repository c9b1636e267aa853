/*
 * Holds one helper's texts, state and puppet, and turns the player's actions into looks and into
 * calls on the shared HelpersController. Init comes first, as the other steps need the controller
 * it stores. SelectHelper refreshes the look through CheckUnlock and then reports to the
 * controller, while a click on an unlocked helper leads to ChangeCurrentHelper by way of a popup.
 * IsUnlock and IsCurrent decide the branches, and nothing in this class sets IsUnlock.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>One helper of the helpers window, at home in its own world.</summary>
public sealed class Helper : Behaviour
{
    private const float WorldFade = 0.35f;

    private HelpersController _helpersController = null!;
    private CanvasGroup? _group;

    /// <summary>The helper and what it stands on; comes in from the side.</summary>
    private SceneObject? _body;

    /// <summary>What lies behind, and fades over.</summary>
    private SceneObject? _world;

    public int ID { get; private set; }

    public new string Name { get; private set; } = "";

    public string Description { get; private set; } = "";

    public string WorldToUnlockName { get; private set; } = "";

    public int WorldToUnlock { get; private set; }

    public bool IsUnlock { get; set; }

    public bool IsCurrent { get; set; }

    public bool HasAnimation => animationController is not null;

    public HelperAnimationController? animationController { get; set; }

    public void Init(int id, HelpersController controller)
    {
        (ID, _helpersController) = (id, controller);
        // The id and the controller are stored before this lookup, so a helper without a
        // description can still be selected; its texts stay empty and WorldToUnlock stays 0.
        if (Core.Instance.resourceManager.HelpersSettings?.GetHelperByID(id) is not { } element)
        {
            Log.Error($"The helper {id} is not described; it stays nameless.");
            return;
        }

        Name = Stage.Texts.Get(element.Name);
        Description = Stage.Texts.Get(element.Description);
        WorldToUnlockName = Stage.Texts.Get(element.unlockWorldName);
        WorldToUnlock = element.WorldToUnlock;
    }

    public void SelectHelper()
    {
        CheckUnlock();
        _helpersController.UpdateHelperValues(this);
    }

    /// <summary>
    /// A locked helper idles as a dark shape with the rays off. The current one looks by its
    /// charge, and isFromSlot is false so that an empty charge also brings up the potion cloud.
    /// Other unlocked helpers idle.
    /// </summary>
    public void CheckUnlock()
    {
        animationController?.SetKnown(IsUnlock);
        if (!IsUnlock)
        {
            _helpersController.EnableCurrentHelperRays(false);
            animationController?.SetIdleAnimation();
        }
        else if (IsCurrent)
        {
            animationController?.CheckHelperPotionState(_helpersController.ChargeValue, isFromSlot: false);
        }
        else
        {
            animationController?.SetIdleAnimation();
        }
    }

    public void SetActive(bool isShown)
    {
        _group ??= Object.GetOrAdd<CanvasGroup>();
        _group.Show(isShown);
        Fade(_world, isShown);
    }

    /// <summary>The helper steps in from the side that the player turned to.</summary>
    public void ComeIn(bool fromRight)
    {
        if (_body is not { } body)
        {
            return;
        }

        // Stops a move still under way, which would pull against the new one when the player turns
        // quickly.
        Tween.Kill(body);
        body.LocalPosition = body.LocalPosition with { X = fromRight ? 420 : -420 };
        Tween.MoveLocal(body, body.LocalPosition with { X = 0 }, 0.32f).Ease(Ease.OutBack, 1.1f);
    }

    public void ClickOnHelperButton()
    {
        if (IsUnlock && !IsCurrent)
        {
            _helpersController.ShowChangeHelperPopup(ChangeCurrentHelper);
        }
        else if (IsUnlock)
        {
            animationController?.Greet();
        }
        else if (_body is { } body)
        {
            // Brings a running tween to its end first, so that the shake starts from rest and
            // quick taps do not leave the helper tilted.
            Tween.Complete(body);
            Tween.PunchRotation(body, 3, 0.4f);
        }
    }

    public void ChangeCurrentHelper()
    {
        if (_helpersController.HelpersList.Find(helper => helper.IsCurrent && helper != this) is { } old)
        {
            old.IsCurrent = false;
            // The charge goes with the old helper, so the analytics call below reports 0 after a
            // change. When no other helper was current, it reports the value as it stood.
            _helpersController.ChargeValue = 0;
            old.animationController?.SetExhaustionAnimation();
        }

        IsCurrent = true;
        GameManager.account!.setHelper(ID);
        _helpersController.EnableCurrentHelperRays(true);
        GameManager.account.analyticsHelpers(ID, Account.HelperAction.Choose, _helpersController.ChargeValue);
    }

    private static void Fade(SceneObject? world, bool isShown)
    {
        // Hiding a world that is already inactive needs no fade.
        if (world is null || (!isShown && !world.IsActive))
        {
            return;
        }

        var group = world.GetOrAdd<CanvasGroup>();
        // Stops the opposite fade first; a late end of hiding would otherwise switch off a world
        // that has just been shown again.
        Tween.Kill(group);
        if (isShown)
        {
            world.SetActive(true);
            Tween.Fade(group, 1, WorldFade).RealTime();
        }
        else
        {
            Tween.Fade(group, 0, WorldFade).RealTime().OnComplete(() => world.SetActive(false));
        }
    }
}
