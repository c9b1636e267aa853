namespace Velmora.Game;

/// <summary>Waits until the player goes to the machine: by a swipe, or by its tab, as whoever has a mouse will.</summary>
public sealed class EnableSwipeInFUENode : ActionNode
{
    private TutorialInteractingElement? _tab;

    /// <summary>A tap anywhere leads on, too.</summary>
    public bool canSkipByClick { get; set; }

    public override bool LeavesFree => true;

    protected override void Start()
    {
        Messages.Send(MsgName.INPUT_SET_CAN_SWIPE_IN_FUE, true, Tutorial);
        _tab = TutorialElement.FindAll(Windows.bottomMenu?.Object, "SlotButton_FUE").OfType<TutorialInteractingElement>().FirstOrDefault();
        _tab?.EnableHighlightElement(true);
        Windows.Stage.Input.PointAt(_tab?.Object);
        AwaitPlayer(
            () =>
            {
                // Stays ready for a tap that came while the strip could not move.
                if (_tab is { IsTutorial: false })
                {
                    _tab.EnableFUE(clickWithoutAction: false, static () => { });
                }

                return Windows.currentState == WindowsManager.States.Slot && !Windows.CheckMoveNow();
            },
            Finish);
        if (canSkipByClick)
        {
            Elements.BlockInput.SetFUEClickAction(Finish, ContinueFUETextPosition.BOTTOM);
        }
    }

    protected override void Release()
    {
        _tab?.EnableHighlightElement(false);
        _tab?.ResetElement();
        Windows.Stage.Input.PointAt(null);
        Messages.Send(MsgName.INPUT_SET_CAN_SWIPE_IN_FUE, false, Tutorial);
        Elements.BlockInput.EventUnsubscribing();
    }
}
