namespace Velmora.Game;

/// <summary>The scene is over, the game appears.</summary>
public sealed class HideCutsceneNode : ActionNode
{
    protected override void Start()
    {
        Elements.EndCutscene();
        Windows.villageView?.Object.SetActive(Windows.currentState == WindowsManager.States.Village);
        Tutorial.hudManager.ShowAll();
        Windows.bottomMenu?.ShowBottomMenu(true);
        Finish();
    }
}
