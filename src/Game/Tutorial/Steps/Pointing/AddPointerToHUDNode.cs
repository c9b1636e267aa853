/*
 * Points at the element tagged FUETag in the HUD, once PointIn sees it there.
 */
namespace Velmora.Game;

public sealed class AddPointerToHUDNode : AddPointerNode
{
    protected override void Start() => PointIn(Tutorial.hudManager.Object);
}
