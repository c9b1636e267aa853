/*
 * Finishes at once or leaves Finish with the windows as their action, which Release takes back.
 */
namespace Velmora.Game;

/// <summary>Waits until the player is back at the machine.</summary>
public sealed class SlotTransitionActionNode : ActionNode
{
    public override bool LeavesFree => true;

    protected override void Start()
    {
        // Coming from the village, with Slot as current and Village as previous state, still means
        // waiting.
        if (Windows.currentState == WindowsManager.States.Slot && Windows.prevState == WindowsManager.States.Slot)
        {
            Finish();
        }
        else
        {
            Windows.SetFUEAction(Finish);
        }
    }

    protected override void Release() => Windows.DisableFUEAction();
}
