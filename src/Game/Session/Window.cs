namespace Velmora.Game;

/// <summary>A full-screen window: a page of the strip, or one that opens over it.</summary>
public abstract class Window : Behaviour
{
    public CanvasGroup? group { get; set; }

    /// <summary>What moves by itself in the window; it rests while the window is closed.</summary>
    public SceneObject? scenery { get; set; }

    public bool IsOpen { get; private set; }

    /// <summary>The game opened it, not the player.</summary>
    public bool wasOpenedAutomatically { get; set; }

    public GameManager? gameManager { get; private set; }

    /// <summary>The pages of the strip are reported by the strip.</summary>
    protected virtual bool IsReported => true;

    public virtual void Init() => SetVisible(false);

    public virtual void SetManager(GameManager? gm) => gameManager = gm ?? gameManager;

    public virtual void OpenWindow()
    {
        SetVisible(true);
        IsOpen = true;
        Report(ScreenAction.Opened);
    }

    public virtual void CloseWindow()
    {
        IsOpen = false;
        SetVisible(false);
        Report(ScreenAction.Closed);
    }

    /// <summary>The move of the strip that brought the window into view has ended.</summary>
    public virtual void CompleteOpening()
    {
    }

    private void SetVisible(bool visible)
    {
        group ??= Object.GetOrAdd<CanvasGroup>();
        group.Show(visible);
        scenery?.SetActive(visible);
    }

    private void Report(ScreenAction action)
    {
        if (IsReported)
        {
            Messages.Send(MsgName.ANALYTICS_SHOW_SCREEN, GetType().Name, ScreenElement.Window, action, wasOpenedAutomatically ? OpenedBy.Game : OpenedBy.Player);
        }
    }
}
