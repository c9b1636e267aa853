/*
 * Closes the window if there is one and it is open, and finishes in either case.
 */
namespace Velmora.Game;

public sealed class CloseWindowNode : ActionNode
{
    public WindowTypes WindowType { get; set; }

    protected override void Start()
    {
        if (Windows.GetWindowByType(WindowType) is { IsOpen: true } window)
        {
            window.CloseWindow();
        }

        Finish();
    }
}
