namespace Velmora.Game;

/// <summary>Plays the opening scene; it stays on the screen until the game comes in its place.</summary>
public sealed class ShowStartingCutsceneNode : ActionNode
{
    protected override void Start()
    {
        var scene = Elements.BeginCutscene();
        Elements.SkipButton.SetSkipAction(Finish);
        After(scene.Duration("Opening"), Finish);
    }

    protected override void Release() => Elements.SkipButton.Hide();
}
