namespace Velmora.Game;

/// <summary>Leads to a page of the strip, or opens a window.</summary>
public sealed class OpenWindowNode : ActionNode
{
    public WindowTypes WindowType { get; set; } = WindowTypes.Default;

    public WindowsManager.States WindowState { get; set; } = WindowsManager.States.Default;

    protected override void Start()
    {
        if (WindowState != WindowsManager.States.Default)
        {
            GoTo(WindowState, Finish);
        }
        else
        {
            OpenWindow(WindowType);
            Finish();
        }
    }
}
