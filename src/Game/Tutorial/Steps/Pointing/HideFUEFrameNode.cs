/*
 * Takes the spotlight away and finishes in the same call.
 */
namespace Velmora.Game;

public sealed class HideFUEFrameNode : ActionNode
{
    protected override void Start()
    {
        Elements.HideSpotlight();
        Finish();
    }
}
