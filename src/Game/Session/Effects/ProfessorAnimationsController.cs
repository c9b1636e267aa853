/*
 * Each public method names an animation, whether it loops and perhaps a sound, and hands them to
 * Play, which remembers the last name, finds the puppet when first needed and starts both.
 */
namespace Velmora.Game;

/// <summary>What the professor does on a screen. Asking twice for the same thing does not start it anew.</summary>
public sealed class ProfessorAnimationsController : Behaviour
{
    private Puppet? _skeletonGraphic;
    private string _currentAnimationName = "";

    public void PlayClockAppearanceAnimation() => Play("appearance", loop: false, "helpers_appears_sfx");

    public void PlayRewardAppearanceAnimation() => Play("appearance2", loop: false, "professor_voice_start_sfx");

    public void PlayClockDisappearanceAnimation() => Play("disappearance", loop: false, "helpers_disappears_sfx");

    public void PlayRewardDisappearanceAnimation() => Play("disappearance2", loop: false, "helpers_disappears_sfx");

    public void PlayIdleAnimation() => Play("idle", loop: true);

    public void PlayRewardGettingAnimation() => Play("reward_getting", loop: true, "professor_voice_end_sfx");

    public void PlayRewardIdleAnimation() => Play("reward_idle", loop: true);

    public void PlayStatuesIdleAnimation() => Play("statues_idle", loop: true);

    public void PlayThumbsUpAnimation() => Play("thumbs_up", loop: false);

    private void Play(string animation, bool loop, string? sound = null)
    {
        // The name stays after an animation has run out, so a one-time animation plays again only
        // when another was asked for in between.
        if (_currentAnimationName == animation)
        {
            return;
        }

        _currentAnimationName = animation;
        // The search is repeated at the next new animation as long as no puppet is found; the
        // sound plays even without one.
        _skeletonGraphic ??= Object.GetInChildren<Puppet>();
        _skeletonGraphic?.Play(animation, loop);
        if (sound is not null)
        {
            AudioController.Instance?.PlayOneShot(sound);
        }
    }
}
