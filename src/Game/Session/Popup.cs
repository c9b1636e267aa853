namespace Velmora.Game;

/// <summary>
/// A dialog: hidden until it is opened, closed with an animation, and taken away by its manager when it asks for it.
/// </summary>
public abstract class Popup : Behaviour
{
    private IPopupData? _popupData;

    /// <summary>Zero means open, so a fresh popup reads open until it is hidden or animated.</summary>
    public PopupState CurrentState { get; private set; }

    /// <summary>Follows the calls to open and close, not the animation.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>May open over another open popup.</summary>
    public bool isCanBeAbove { get; set; }

    /// <summary>Passes by itself: it covers nothing, and neither popups nor the player wait for it.</summary>
    public bool isBanner { get; set; }

    /// <summary>The game opened it, not the player.</summary>
    public bool wasOpenedAutomatically { get; set; }

    /// <summary>Set by the manager that keeps the popup, which alone knows it by name.</summary>
    public Action? TakeAway { private get; set; }

    /// <summary>It has asked to be taken away: whoever wants one of its kind gets another.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>
    /// False while it opens: a press may have been meant for what stood there before. What pays, buys, claims, accepts or leads out of the game asks first.
    /// </summary>
    protected bool IsSeen => CurrentState == PopupState.Open;

    protected CanvasGroup? group { get; set; }

    protected PopupAnimationController? animationController { get; set; }

    protected GameManager? gameManager { get; private set; }

    protected IPopupData? PopupData => _popupData;

    /// <summary>Called once, right after the popup was made.</summary>
    public virtual void Init()
    {
        SetVisible(false);
        animationController?.Init(this);
    }

    public virtual void SetData(IPopupData? data) => _popupData = data;

    public void SetManager(GameManager? manager) => gameManager = manager ?? gameManager;

    public virtual void Open()
    {
        PlayOpenAnimation(null);
        IsOpen = true;
    }

    public virtual void Open(Action? onComplete)
    {
        PlayOpenAnimation(onComplete);
        IsOpen = true;
    }

    /// <summary>Closes for good.</summary>
    public virtual void Close()
    {
        CloseWith(null);

        // An answer that comes during the closing animation has nobody to show it to.
        Lifetime.Dispose();
        DestroyPopup();
    }

    /// <summary>Only closes: the popup stays, hidden, until <see cref="DestroyPopup"/>.</summary>
    public virtual void Close(Action? onComplete) => CloseWith(onComplete);

    public virtual void HideWindowImmediately() => Hide();

    /// <summary>Asks the manager to take the popup away: once, as by then there may be another of its kind.</summary>
    public void DestroyPopup()
    {
        IsLeaving = true;
        var takeAway = TakeAway;
        TakeAway = null;
        takeAway?.Invoke();
    }

    public void Show()
    {
        SetVisible(true);
        Report(ScreenAction.Opened);
    }

    public void Hide()
    {
        SetVisible(false);
        CurrentState = PopupState.Closed;
    }

    public void SwitchState(PopupState state) => CurrentState = state;

    /// <summary>For managers: takes the popup out of the scene, but lets a closing one be seen to its end.</summary>
    public virtual void Leave()
    {
        if (CurrentState != PopupState.CloseAnimation || !Object.IsActive)
        {
            Object.Destroy();
            return;
        }

        group!.TakesInput = false;
        StartRoutine(LeaveWhenClosed());

        IEnumerator<Wait> LeaveWhenClosed()
        {
            yield return Wait.Until(() => CurrentState != PopupState.CloseAnimation);
            Object.Destroy();
        }
    }

    protected void PlayOpenAnimation(Action? onComplete)
    {
        Show();
        if (animationController is not null)
        {
            animationController.PlayOpenAnimation(onComplete);
            return;
        }

        CurrentState = PopupState.Open;
        onComplete?.Invoke();
    }

    protected void PlayCloseAnimation(Action? onComplete)
    {
        if (animationController is not null)
        {
            animationController.PlayCloseAnimation(onComplete);
            return;
        }

        Hide();
        onComplete?.Invoke();
    }

    private void CloseWith(Action? onComplete)
    {
        _popupData = null;
        PlayCloseAnimation(onComplete);
        IsOpen = false;
        Report(ScreenAction.Closed);
    }

    private void SetVisible(bool visible)
    {
        group ??= Object.GetOrAdd<CanvasGroup>();
        group.Show(visible);
    }

    private void Report(ScreenAction action) => Messages.Send(
        MsgName.ANALYTICS_SHOW_SCREEN, GetType().FullName!, ScreenElement.Popup, action, wasOpenedAutomatically ? OpenedBy.Game : OpenedBy.Player);
}
