namespace Velmora.Game;

/// <summary>Shows how a potion is dragged to a helper, until the player does it.</summary>
public sealed class PotiontToHelperNode : ActionNode
{
    private const string Slot = "HelpersWindow_PotionSlot";

    protected override void Start()
    {
        var window = Windows.GetWindow<HelpersWindow>();
        if (TutorialElement.FindAll(window.Object, Slot) is not [{ Object.IsActive: true } potion, ..] || window.Object.GetInChildren<PotionInteractGoal>() is not { } goal)
        {
            GiveUp("there is no potion to give");
            return;
        }

        goal.SetFUEAction(Finish);
        Elements.Drag(potion.Object, goal.Object);
        AwaitPlayer(() => window.IsDestroyed || !window.IsOpen, () => GiveUp("the helpers' window is shut"));
    }

    protected override void Release() => Elements.HidePointer();
}
