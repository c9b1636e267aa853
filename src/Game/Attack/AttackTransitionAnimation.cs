namespace Velmora.Game;

/// <summary>The way from the slot machine to an attack.</summary>
public sealed class AttackTransitionAnimation : StrikeTransition
{
    /// <summary>A tutorial's lines are his: he cannot be the pet as well.</summary>
    private const int Professor = 1;

    private int lastPetID = -1;
    private PetAnimationWindow? petAnimationWindow;

    /// <summary>The tutorial's target comes from the server only behind the cover.</summary>
    public static bool IsBotCase =>
        FUEManager.Instance.IsPlaying()
        || (!FUEManager.Instance.CheckFUECompleteByType(FUETypes.ChangeTarget) && FUEManager.Instance.CheckFUECompleteByType(FUETypes.IslandReturn));

    protected override SoundtrackType Soundtrack => SoundtrackType.Attack;

    protected override string SymbolSound => "attak_reward_sfx";

    protected override SceneObject? Symbol(SpinerSlotsController reel) => reel.AttackSlot;

    /// <summary>The player does not wait for the end of the pet's joy.</summary>
    public void SendPetAway()
    {
        if (petAnimationWindow is { IsDestroyed: false })
        {
            petAnimationWindow.currentPetAnimation?.SetFinishAnimation();
            petAnimationWindow = null;
        }
    }

    /// <summary>A pet keeps the player company.</summary>
    protected override void Begin()
    {
        petAnimationWindow = windowsManager.GetWindow<PetAnimationWindow>();
        windowsManager.OpenWindow<PetAnimationWindow>(autoOpen: true);
        lastPetID = petAnimationWindow.ShowRandomPet(IsBotCase ? Professor : lastPetID);
    }

    protected override void ShowTarget(Picture? kept)
    {
        var view = windowsManager.attakView!;
        view.CurrentAttackSprite = kept?.Sprite;
        if (IsBotCase)
        {
            WaitForTarget();
            view.ShowBotView();
        }
        else
        {
            view.ShowView();
        }
    }

    protected override IEnumerator<Wait> Uncover(SceneObject kept)
    {
        AudioController.Instance?.PlayOneShot("transition_end_sfx");
        yield return Wait.Seconds(0.25);
        petAnimationWindow?.currentPetAnimation?.SetHappyAnimation();
        Tween.Fade(veil, 0, 1);
        Tween.Scale(kept, 2.5f, 0.25f);
        AudioController.Instance?.PlayOneShot("fuse_sfx");
        yield return Wait.Seconds(0.25);
        Tween.Move(kept, new(0, 1200), 0.4f);
        Tween.Scale(kept, 0, 0.35f);
        RunFUEAction();
        FUEManager.Instance.FUESettings.ShowChangeTargetFUE();
        yield return Wait.Seconds(0.5);
    }

    protected override void Complete()
    {
    }
}
