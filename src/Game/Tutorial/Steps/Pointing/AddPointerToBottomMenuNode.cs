/*
 * Points at the element tagged FUETag in the bottom menu, once PointIn sees it there.
 */
namespace Velmora.Game;

public sealed class AddPointerToBottomMenuNode : AddPointerNode
{
    protected override void Start() => PointIn(Windows.bottomMenu?.Object);
}
