namespace Velmora.Game;

/// <summary>Somebody wants to be a friend. The card goes when the server has dealt with the answer.</summary>
public sealed class InboxADDFriend : InboxEventElement
{
    private bool _isAnswered;

    public override void Init(Account.TEvent eventItem)
    {
        base.Init(eventItem);

        // The answer was lost with the connection, or there is no room for the friend yet.
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS, this, AskAgain);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ACCEPTCODE, this, (_, _) => AskAgain());
    }

    public void Accept() => Answer(true);

    public void Deceline() => Answer(false);

    private void AskAgain() => _isAnswered = false;

    private void Answer(bool isWelcome)
    {
        if (!_isAnswered)
        {
            _isAnswered = true;
            GameManager.account?.reqUseEvent(eventId, isWelcome);
            Messages.Send(MsgName.REMOVE_INGAME_NOTIFICATION, NotificationType.Inbox);
        }
    }
}
