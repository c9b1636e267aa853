/*
 * Looks the window up once, at the start, and has PointIn seek the tagged element in it.
 */
namespace Velmora.Game;

public sealed class AddPointerToWindowNode : AddPointerNode
{
    public WindowTypes WindowType { get; set; }

    protected override void Start() => PointIn(Windows.GetWindowByType(WindowType)?.Object);
}
