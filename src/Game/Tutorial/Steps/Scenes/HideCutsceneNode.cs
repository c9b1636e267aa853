namespace Velmora.Game;

/// <summary>The scene is over, the game appears.</summary>
public sealed class HideCutsceneNode : ActionNode
{
    protected override void Start()
    {
        Elements.EndCutscene();
        Finish();
    }
}
