/*
 * Plays a fixed sequence of about 3.4 seconds as soon as the object is created: a jump in, an idle
 * and an exit, with sounds at both ends, after which the object destroys itself.
 */
namespace Velmora.Game;

/// <summary>Somebody of the crew leaps in, rejoices and is gone.</summary>
public sealed class MeerkatIntroAnimation : Behaviour
{
    /// <summary>Above what he has jumped over.</summary>
    private const int InFront = 7;

    [FromTemplate] public Puppet skeletonAnimation { get; set; } = null!;

    protected override void OnCreated() => StartRoutine(Play());

    private IEnumerator<Wait> Play()
    {
        AudioController.Instance?.PlayOneShot("sfx_pet_jumps");
        skeletonAnimation.Play("Start2", loop: false);
        yield return Wait.Seconds(0.35);
        // Raised only 0.35 seconds into the leap; the next wait brings Start2 to 1.333 seconds
        // before the idle begins.
        Object.GetOrAdd<SortingOrder>().Order = InFront;
        yield return Wait.Seconds(0.983);
        skeletonAnimation.Play("Idle3.1", loop: false);
        yield return Wait.Seconds(1.333);
        AudioController.Instance?.PlayOneShot("sfx_pet_disappears");
        skeletonAnimation.Play("Finish2", loop: false);
        yield return Wait.Seconds(0.767);
        Object.Destroy();
    }
}
