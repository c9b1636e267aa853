using System.Numerics;

namespace Velmora.Game;

/// <summary>Shows how a potion is dragged to a helper, until the player does it.</summary>
[Unread("helpersGroupOldParrent", "helpersGroupPositionIndex")]
public sealed class PotiontToHelperNode : ActionNode
{
    private const string Slot = "HelpersWindow_PotionSlot";

    /// <summary>Where the pointer shows it, from the window's middle; zero for the potion and the helper themselves.</summary>
    public Vector2 StartPointerPosition { get; set; }

    public Vector2 GoalPointerPosition { get; set; }

    public override bool LeavesFree => true;

    protected override void Start()
    {
        var window = Windows.GetWindow<HelpersWindow>();
        var shelf = window.Object.GetAllInChildren<TutorialElement>().Where(element => element.FUETag == Slot);
        var potion = shelf.Zip(Account.helpers_food).FirstOrDefault(niche => niche.Second > 0).First;
        if (potion is null || window.helpersController.currentViewedHelper is not { } helper || window.Object.GetInChildren<PotionInteractGoal>() is not { } goal)
        {
            GiveUp("there is no potion to give");
            return;
        }

        goal.SetFUEAction(Finish);
        Elements.Drag(potion.Object, helper.Object, StartPointerPosition, GoalPointerPosition);
        AwaitPlayer(() => window.IsDestroyed || !window.IsOpen, () => GiveUp("the helpers' window is shut"));
    }

    protected override void Release() => Elements.HidePointer();
}
