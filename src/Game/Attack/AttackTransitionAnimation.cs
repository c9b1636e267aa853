namespace Velmora.Game;

/// <summary>The way from the slot machine to an attack.</summary>
public sealed class AttackTransitionAnimation : StrikeTransition
{
    protected override SoundtrackType Soundtrack => SoundtrackType.Attack;

    protected override string SymbolSound => "attak_reward_sfx";

    protected override SceneObject? Symbol(SpinerSlotsController reel) => reel.AttackSlot;

    protected override void ShowTarget(Picture? kept)
    {
        if (windowsManager.attakView is { } view)
        {
            view.CurrentAttackSprite = kept?.Sprite;
        }
    }

    protected override IEnumerator<Wait> Uncover(SceneObject kept)
    {
        AudioController.Instance?.PlayOneShot("transition_end_sfx");
        yield return Wait.Seconds(0.25);
        Tween.Fade(veil, 0, 1);
        Tween.Scale(kept, 2.5f, 0.25f);
        AudioController.Instance?.PlayOneShot("fuse_sfx");
        yield return Wait.Seconds(0.25);
        Tween.Move(kept, new(0, 1200), 0.4f);
        Tween.Scale(kept, 0, 0.35f);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false);
        yield return Wait.Seconds(0.5);
    }

    protected override void Complete()
    {
    }
}
