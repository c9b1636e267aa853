namespace Velmora.Game;

/// <summary>Leads to a page of the strip, or opens a window.</summary>
public sealed class OpenWindowNode : ActionNode
{
    public WindowTypes WindowType { get; set; } = WindowTypes.Default;

    public WindowsManager.States WindowState { get; set; } = WindowsManager.States.Default;

    /// <summary>Leaves the player on the page where he is; steps that follow may lead him on.</summary>
    public bool DontWaitForChangeState { get; set; }

    protected override void Start()
    {
        if (WindowState != WindowsManager.States.Default && DontWaitForChangeState)
        {
            Finish();
        }
        else if (WindowState != WindowsManager.States.Default)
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
