namespace Velmora.Game;

/// <summary>A piece of the HUD that is shown and hidden as a whole.</summary>
public abstract class HUDElement : Behaviour
{
    /// <summary>Seconds after which what flies to a counter has landed.</summary>
    private const double LongestFlight = 3;

    private CanvasGroup? _canvasGroup;
    private Routine? _settling;

    protected GameManager? _gm { get; private set; }

    protected WindowsManager? _wm { get; private set; }

    public virtual void Init() => _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();

    public virtual void Init(GameManager gm, WindowsManager? wm)
    {
        (_gm, _wm) = (gm, wm);
        _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();
    }

    public virtual void Show() => SetVisible(true);

    public virtual void Hide() => SetVisible(false);

    /// <summary>What has changed a balance brings the change to its counter. What nothing has brought is shown when all is quiet.</summary>
    protected void ShowLater(Action show)
    {
        _settling?.Stop();
        _settling = StartRoutine(Settle());

        IEnumerator<Wait> Settle()
        {
            do
            {
                yield return Wait.Until(IsQuiet);
                yield return Wait.Seconds(LongestFlight);
            }
            while (!IsQuiet());

            show();
        }

        bool IsQuiet() => GameManager.account is not null
            && _gm is { IsUpgradeAnimation: false, isAutoSpin: false, turns.IsQuiet: true, rewardsManager: null or { IsShowDue: false } };
    }

    private void SetVisible(bool visible)
    {
        _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();
        _canvasGroup.TakesInput = visible;
        _canvasGroup.Interactable = visible;
        _canvasGroup.Alpha = visible ? 1 : 0;
    }
}
