/*
 * Fills in the raid's steps of StrikeTransition: the raid view is the target, and the kept symbol
 * shrinks away before the veil fades.
 */
namespace Velmora.Game;

/// <summary>The way from the slot machine to a raid.</summary>
public sealed class RaidTransitionAnimation : StrikeTransition
{
    protected override SoundtrackType Soundtrack => SoundtrackType.Raid;

    protected override string SymbolSound => "raid_reward_sfx";

    protected override SceneObject? Symbol(SpinerSlotsController reel) => reel.RaidSlot;

    protected override void ShowTarget(Picture? kept) => windowsManager.raidView!.ShowView();

    protected override IEnumerator<Wait> Uncover(SceneObject kept)
    {
        Tween.Scale(kept, 0, 0.25f).Ease(Ease.InBack);
        yield return Wait.Seconds(0.25);
        Tween.Fade(veil, 0, 0.25f);
        AudioController.Instance?.PlayOneShot("transition_end_sfx");
        yield return Wait.Seconds(0.25);
    }

    /// <summary>
    /// RaidView.SpawnBags waits for this flag and clears it again, so the bags hold back until it
    /// is set.
    /// </summary>
    protected override void Complete() => windowsManager.raidView!.isCanShowSpawnBags = true;
}
