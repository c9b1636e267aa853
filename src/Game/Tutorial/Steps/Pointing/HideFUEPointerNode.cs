/*
 * Takes the pointer away and finishes in the same call.
 */
namespace Velmora.Game;

public sealed class HideFUEPointerNode : ActionNode
{
    protected override void Start()
    {
        Elements.HidePointer();
        Finish();
    }
}
