namespace Velmora.Game;

/// <summary>A piece of the HUD that is shown and hidden as a whole.</summary>
public abstract class HUDElement : Behaviour
{
    private CanvasGroup? _canvasGroup;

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

    private void SetVisible(bool visible)
    {
        _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();
        _canvasGroup.TakesInput = visible;
        _canvasGroup.Interactable = visible;
        _canvasGroup.Alpha = visible ? 1 : 0;
    }
}
