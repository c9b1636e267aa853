namespace Velmora.Game;

/// <summary>Waits until the player swipes to the machine.</summary>
public sealed class EnableSwipeInFUENode : ActionNode
{
    /// <summary>A tap leads on, too.</summary>
    public bool canSkipByClick { get; set; }

    public override bool LeavesFree => true;

    protected override void Start()
    {
        Messages.Send(MsgName.INPUT_SET_CAN_SWIPE_IN_FUE, true, Tutorial);
        AwaitPlayer(() => Windows.currentState == WindowsManager.States.Slot && !Windows.CheckMoveNow(), Finish);
        if (canSkipByClick)
        {
            Elements.BlockInput.SetFUEClickAction(Finish, ContinueFUETextPosition.BOTTOM);
        }
    }

    protected override void Release()
    {
        Messages.Send(MsgName.INPUT_SET_CAN_SWIPE_IN_FUE, false, Tutorial);
        Elements.BlockInput.EventUnsubscribing();
    }
}
