/*
 * Drives the professor as a small state machine. Each public Set method goes through Play, which
 * cancels the pending wait, remembers the state, starts the animation with its sound and, if a
 * time is given, starts a new wait. When that wait ends, WaitForNextAnimation picks the successor
 * from the remembered state: appearing leads to the first idle, and the two idles then alternate
 * until another animation is asked for.
 */
namespace Velmora.Game;

/// <summary>The professor at the calendar: he peeks over it, waits, is delighted, and drops behind it again.</summary>
public sealed class CalendarProfessorAnimation : Behaviour
{
    [FromTemplate] private Puppet _skeletonGraphic = null!;
    private CalendarProfessorAnimationTypes _currentAnimation;
    private Routine? _waitNextCoroutine;

    private enum CalendarProfessorAnimationTypes
    {
        APPEAR = 0,
        HAPPY = 1,
        IDLE_1 = 2,
        IDLE_2 = 3,
        DISAPPEAR = 4,
    }

    public void SetAppearAnimation() => Play(CalendarProfessorAnimationTypes.APPEAR, "Start", "Professor_Calendar_Spine_Start", 1.667f);

    public void SetFirstIdleAnimation() => Play(CalendarProfessorAnimationTypes.IDLE_1, "Idle", null, 2);

    public void SetSecondIdleAnimation() => Play(CalendarProfessorAnimationTypes.IDLE_2, "Idle2", null, 2.667f);

    /// <summary>
    /// Has no follow-up time, so it loops until the caller sets the next animation.
    /// </summary>
    public void SetHappyAnimation() => Play(CalendarProfessorAnimationTypes.HAPPY, "Hapy", "Professor_Calendar_Spine_Happy");

    public void SetDisappearAnimation() => Play(CalendarProfessorAnimationTypes.DISAPPEAR, "Finish", "Professor_Calendar_Spine_Finish");

    public void StartWaitNextCoroutine(float waitingTime)
    {
        // Keeps at most one wait pending; two of them would switch the animation twice.
        StopWaitNextCoroutine();
        _waitNextCoroutine = StartRoutine(WaitForNextAnimation(waitingTime));
    }

    public void StopWaitNextCoroutine()
    {
        _waitNextCoroutine?.Stop();
        _waitNextCoroutine = null;
    }

    public IEnumerator<Wait> WaitForNextAnimation(float seconds)
    {
        yield return Wait.Seconds(seconds);
        // Happy and disappear have no successor here. They start no wait of their own either.
        switch (_currentAnimation)
        {
            case CalendarProfessorAnimationTypes.APPEAR or CalendarProfessorAnimationTypes.IDLE_2:
                SetFirstIdleAnimation();
                break;
            case CalendarProfessorAnimationTypes.IDLE_1:
                SetSecondIdleAnimation();
                break;
        }
    }

    private void Play(CalendarProfessorAnimationTypes type, string animation, string? sound, float? next = null)
    {
        // Without this a wait left over from an idle could interrupt the new animation. When the
        // wait itself leads here, it stops its own routine, which has nothing left to do.
        StopWaitNextCoroutine();
        _currentAnimation = type;
        _skeletonGraphic.Play(animation, loop: type == CalendarProfessorAnimationTypes.HAPPY);
        if (sound is not null)
        {
            AudioController.Instance?.PlayOneShot(sound);
        }

        if (next is { } seconds)
        {
            StartWaitNextCoroutine(seconds);
        }
    }
}
