namespace Velmora.Game;

/// <summary>Waits for a tap anywhere.</summary>
public sealed class WaitForClickNode : ActionNode
{
    /// <summary>Goes on by itself after a while.</summary>
    public bool needWaitToSkip { get; set; }

    public ContinueFUETextPosition textPosition { get; set; }

    protected override void Start()
    {
        Elements.BlockInput.SetFUEClickAction(Finish, textPosition);
        if (needWaitToSkip)
        {
            Elements.BlockInput.SetClickWaitingTimer();
        }
    }

    protected override void Release() => Elements.BlockInput.EventUnsubscribing();
}
