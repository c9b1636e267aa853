/*
 * Switches the long pointer off and finishes in the same call.
 */
namespace Velmora.Game;

public sealed class HideLongPointerNode : ActionNode
{
    protected override void Start()
    {
        Elements.LongPointer.SetActive(false);
        Finish();
    }
}
