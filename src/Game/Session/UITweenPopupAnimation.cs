/*
 * Plays a popup's opening or closing through tweens that Init gathers from the popup's elements.
 * Play starts the tweens with the wanted id and a routine that waits until none of the gathered
 * tweens runs. The routine then moves the popup on to its resting state and calls back, so Init
 * has to come before any play.
 */
namespace Velmora.Game;

public enum PopupAnimationType
{
    Default = 0,
}

/// <summary>Animates a popup by the tweens named "open" and "close" on its elements.</summary>
public sealed class UITweenPopupAnimation : UIBasePopupAnimation
{
    private const string OpenId = "open";
    private const string CloseId = "close";

    private readonly List<TweenAnimation> _tweenAnimations = [];
    private Routine? _animCompleteRoutine;

    public PopupAnimationType AnimationType { get; set; }

    public SceneObject[] AnimationElements { get; set; } = [];

    public override void Init(Popup popup)
    {
        base.Init(popup);
        _tweenAnimations.Clear();
        _tweenAnimations.AddRange(AnimationElements.SelectMany(e => e.Behaviours.OfType<TweenAnimation>()));
    }

    public override void PlayOpenAnimation(Action? onComplete) => Play(OpenId, onComplete);

    public override void PlayCloseAnimation(Action? onComplete) => Play(CloseId, onComplete);

    public override void UpdateAnimation()
    {
    }

    /// <summary>
    /// Counts every gathered tween, whatever its id; a destroyed one is passed over so that it
    /// cannot keep the routine waiting.
    /// </summary>
    public override bool IsAnimationPlaying() => _tweenAnimations.Exists(t => t is { IsDestroyed: false, IsPlaying: true });

    public override void HideImmediately()
    {
        // With the routine stopped, neither the popup's state nor the callback follows from here;
        // the caller sees to both.
        _animCompleteRoutine?.Stop();
        foreach (var tween in _tweenAnimations.Where(t => t.Id == CloseId))
        {
            tween.Complete();
        }
    }

    /// <summary>
    /// Leaves the routine alone: it finds nothing playing any more and finishes the popup as usual.
    /// </summary>
    public override void StopAnimation()
    {
        foreach (var tween in _tweenAnimations.Where(t => t.IsPlaying))
        {
            tween.Complete(callbacks: false);
        }
    }

    private void Play(string id, Action? onComplete)
    {
        foreach (var tween in _tweenAnimations.Where(t => t.Id == id))
        {
            tween.Play();
        }

        // Only the latest play may finish: the callback of one that is cut short here is never
        // called.
        _animCompleteRoutine?.Stop();
        _animCompleteRoutine = StartRoutine(Complete(onComplete));
    }

    private IEnumerator<Wait> Complete(Action? onComplete)
    {
        while (IsAnimationPlaying())
        {
            yield return Wait.EndOfFrame;
        }

        // The popup's state at this moment decides, not the id that was played; in any other state
        // only the callback runs.
        if (_popup!.CurrentState == PopupState.OpenAnimation)
        {
            _popup.SwitchState(PopupState.Open);
            StopAnimation();
        }
        else if (_popup.CurrentState == PopupState.CloseAnimation)
        {
            _popup.SwitchState(PopupState.Closed);
            _popup.HideWindowImmediately();
            StopAnimation();
        }

        onComplete?.Invoke();
    }
}
