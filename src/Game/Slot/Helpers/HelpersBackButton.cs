/*
 * Plays a hint on the button five seconds after TryStartWaitForHint, unless StopWaitForHint comes
 * first and returns it to idle.
 */
namespace Velmora.Game;

/// <summary>Leads back to the slot machine, and reminds new players of it.</summary>
public sealed class HelpersBackButton : Behaviour
{
    private Animator? _animator;
    private Routine? _wait;

    public void TryStartWaitForHint()
    {
        // The hint needs at least two helpers in the account, the second with status 0, and
        // FUEManager not playing.
        if (GameManager.account?.helpers is not [_, { status: 0 }, ..] || FUEManager.Instance.IsPlaying())
        {
            return;
        }

        _wait?.Stop();
        _wait = After(5, ShowButtonAnimation);
    }

    public void StopWaitForHint()
    {
        _wait?.Stop();
        _wait = null;
        StopButtonAnimation();
    }

    public void ShowButtonAnimation() => Trigger("hintTrigger");

    public void StopButtonAnimation() => Trigger("idleTrigger");

    private void Trigger(string name)
    {
        // Clears both triggers first, so that one left unused cannot fire after the new one.
        _animator?.ResetTrigger("hintTrigger");
        _animator?.ResetTrigger("idleTrigger");
        _animator?.SetTrigger(name);
    }
}
