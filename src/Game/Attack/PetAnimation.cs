/*
 * Runs a puppet through a chain of clips, each started when the length of the one before has
 * passed. Show rests in the idle loop until SetHappyAnimation is called from outside, while
 * ShowIntro goes on to it by itself. Either must come first, as it stores the window that the last
 * step closes.
 */
namespace Velmora.Game;

/// <summary>Jumps in, waits, rejoices when the target shows, and is gone.</summary>
public sealed class PetAnimation : Behaviour
{
    private PetAnimationWindow _petAnimationWindow = null!;

    [FromTemplate] public string _startAnimationName { get; set; } = "";

    [FromTemplate] public string _happyAnimationName { get; set; } = "";

    [FromTemplate] public string _idleAnimationName { get; set; } = "";

    [FromTemplate] public string _finishAnimationName { get; set; } = "";

    [FromTemplate] public Puppet _skeletonGraphic { get; set; } = null!;

    public void Show(PetAnimationWindow window)
    {
        _petAnimationWindow = window;
        Play(_startAnimationName, "sfx_pet_jumps", () => _skeletonGraphic.Play(_idleAnimationName, loop: true));
    }

    public void ShowIntro(PetAnimationWindow window)
    {
        _petAnimationWindow = window;
        Play(_startAnimationName, "sfx_pet_jumps", SetHappyAnimation);
    }

    public void SetHappyAnimation() => Play(_happyAnimationName, "sfx_pet_rejoices", SetFinishAnimation);

    public void SetFinishAnimation() => Play(_finishAnimationName, "sfx_pet_disappears", _petAnimationWindow.CloseWindow);

    private void Play(string animation, string sound, Action then)
    {
        // SetHappyAnimation may come while the jump still plays, so running routines are stopped
        // before the new clip and its follow-up are set.
        StopAllRoutines();
        AudioController.Instance?.PlayOneShot(sound);
        _skeletonGraphic.Play(animation, loop: false);
        After(_skeletonGraphic.Duration(animation), then);
    }
}
