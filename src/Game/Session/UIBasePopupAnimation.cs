namespace Velmora.Game;

/// <summary>Another way to animate a popup; whoever opens such a popup drives it.</summary>
public abstract class UIBasePopupAnimation : Behaviour
{
    protected Popup? _popup { get; set; }

    public virtual void Init(Popup popup) => _popup = popup;

    public abstract void PlayOpenAnimation(Action? onComplete);

    public abstract void PlayCloseAnimation(Action? onComplete);

    public abstract void UpdateAnimation();

    public abstract bool IsAnimationPlaying();

    public abstract void HideImmediately();

    public abstract void StopAnimation();
}
