/*
 * Show starts an endless loop that waits, switches the animator's object on and fires its trigger;
 * Hide ends the loop and puts the animator back to its defaults.
 */
namespace Velmora.Game;

/// <summary>Lets a highlighted button gleam now and then.</summary>
public sealed class ButtonGlowEffectController : Behaviour
{
    private Animator? _animator;
    private string _animationTrigger = "effectTrigger";
    private bool firstTime;

    public void Show()
    {
        firstTime = true;
        if (_animator is { } animator)
        {
            // A second Show would otherwise leave two loops running.
            StopAllRoutines();
            animator.Object.SetActive(false);
            StartRoutine(Gleam(animator));
        }
    }

    public void Hide()
    {
        StopAllRoutines();
        if (_animator is { } animator)
        {
            animator.SetTrigger("defaultTrigger");
            animator.ResetToDefaults();
            animator.Object.SetActive(false);
        }
    }

    private IEnumerator<Wait> Gleam(Animator animator)
    {
        while (true)
        {
            // The upper bound is excluded: 0 to 4 seconds before the first gleam, 3 to 11 before
            // the later ones.
            yield return Wait.Seconds(firstTime ? Random.Shared.Next(0, 5) : Random.Shared.Next(3, 12));
            firstTime = false;
            animator.Object.SetActive(true);
            animator.SetTrigger(_animationTrigger);
        }
    }
}
