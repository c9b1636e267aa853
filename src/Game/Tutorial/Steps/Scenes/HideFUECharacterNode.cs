/*
 * Takes the speaking character away and finishes in the same call.
 */
namespace Velmora.Game;

public sealed class HideFUECharacterNode : ActionNode
{
    protected override void Start()
    {
        Elements.HideFUECharacter();
        Finish();
    }
}
