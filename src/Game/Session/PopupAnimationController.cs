/*
 * Moves a popup into its animated state, fires the animator's trigger, plays a sound and waits in
 * a routine for the animation to end. The routine then settles the state and calls back. Init has
 * to come first, as both ways of playing rely on the popup it keeps.
 */
namespace Velmora.Game;

/// <summary>Opens and closes a popup by the triggers of its animator, and says when it is done.</summary>
public sealed class PopupAnimationController : Behaviour
{
    private Animator? animator;
    private string _specialOpenAudioName = "";
    private Popup? _popup;

    public void Init(Popup popup)
    {
        _popup = popup;
        animator ??= Object.Get<Animator>();
    }

    public void PlayOpenAnimation(Action? onComplete)
    {
        if (!_popup!.Object.IsActive)
        {
            _popup.Object.SetActive(true);
        }

        Play(PopupState.OpenAnimation, "open_trigger", _specialOpenAudioName.Length > 0 ? _specialOpenAudioName : "open_UI_sfx", onComplete);
    }

    public void PlayCloseAnimation(Action? onComplete) => Play(PopupState.CloseAnimation, "close_trigger", "closing_UI_sfx", onComplete);

    private void Play(PopupState state, string trigger, string sound, Action? onComplete)
    {
        _popup!.SwitchState(state);
        animator?.SetTrigger(trigger);
        AudioController.Instance?.PlayOneShot(sound);
        StartRoutine(WaitForAnimationEnd(onComplete));
    }

    private IEnumerator<Wait> WaitForAnimationEnd(Action? onComplete)
    {
        yield return Wait.NextFrame;
        // Stops waiting without an animator, from NormalizedTime 1 on, or in a transition: 0.4
        // outside a transition keeps waiting.
        yield return Wait.Until(() => animator is not { NormalizedTime: < 1, IsInTransition: false });
        // Read after the wait, as a close begun during the opening has already replaced
        // OpenAnimation with CloseAnimation.
        switch (_popup!.CurrentState)
        {
            case PopupState.OpenAnimation:
                _popup.SwitchState(PopupState.Open);
                break;
            case PopupState.CloseAnimation:
                _popup.SwitchState(PopupState.Closed);
                _popup.HideWindowImmediately();
                break;
        }

        onComplete?.Invoke();
    }
}
