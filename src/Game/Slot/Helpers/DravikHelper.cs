/*
 * Plays a helper's block of a strike as one timed routine: it appears, acts, shows its effect with
 * a clang and disappears. ShowDravikAnimation first puts the current attack's sprite on the bomb
 * picture, if there is one, and Play starts each animation with its optional sound. The fixed
 * waits, about five seconds in all, set the pace, not the puppet's own durations.
 */
namespace Velmora.Game;

/// <summary>The attacked player's helper steps in front of the strike.</summary>
public sealed class DravikHelper : Behaviour
{
    private Puppet? _dravikAnimation;
    private HelperEffect? _helperEffect;
    private Picture? _bombImage;

    public void ShowDravikAnimation(Action? onComplete, WindowsManager windowsManager)
    {
        if (_bombImage is not null && windowsManager.attakView?.CurrentAttackSprite is { } bomb)
        {
            _bombImage.Sprite = bomb;
        }

        StartRoutine(Block());

        IEnumerator<Wait> Block()
        {
            using var show = Haste.Watch(this);
            Play("appeared", "helpers_appears_sfx");
            yield return Wait.Seconds(1.333);
            Play("action", null);
            yield return Wait.Seconds(1);
            _helperEffect?.ShowEffect();
            AudioController.Instance?.PlayOneShot("shield_clang_sfx");
            yield return Wait.Seconds(1.333);
            Play("disappeared", "helpers_disappears_sfx");
            yield return Wait.Seconds(1.3);
            // Called before the object destroys itself, so each instance serves a single show.
            onComplete?.Invoke();
            Object.Destroy();
        }
    }

    private void Play(string animation, string? sound)
    {
        _dravikAnimation?.Play(animation, loop: false);
        if (sound is not null)
        {
            AudioController.Instance?.PlayOneShot(sound);
        }
    }
}
