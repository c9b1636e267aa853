/*
 * Waits for a press on a tagged element inside the chosen window.
 */
namespace Velmora.Game;

[Unread("WindowActions")]
public sealed class WaitWindowClickNode : WaitClickNode
{
    public WindowTypes WindowType { get; set; }

    protected override void Start() => WaitIn(Windows.GetWindowByType(WindowType)?.Object);
}
