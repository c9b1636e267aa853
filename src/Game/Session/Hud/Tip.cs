namespace Velmora.Game;

/// <summary>The bubble beside something that cannot be opened: a tap there says in a sentence what it is.</summary>
public sealed class Tip : Behaviour
{
    private const double ReadingSeconds = 4;
    private const double LeavingSeconds = 0.2;

    private Routine? _leaving;

    [FromTemplate] public Animator animator { get; set; } = null!;

    /// <summary>A second tap takes the bubble away again.</summary>
    public void Tell()
    {
        if (Object.ActiveSelf)
        {
            Leave();
            return;
        }

        Object.SetActive(true);
        animator.SetTrigger("openTrigger");
        _leaving = After(ReadingSeconds, Leave);
    }

    private void Leave()
    {
        _leaving?.Stop();
        animator.SetTrigger("closeTrigger");
        _leaving = After(LeavingSeconds, () => Object.SetActive(false));
    }
}
