namespace Velmora.Game;

/// <summary>Somebody wants to be a friend. The card goes when the server has dealt with the answer.</summary>
public sealed class InboxADDFriend : InboxEventElement
{
    private bool _isAnswered;

    public void Accept() => Answer(true);

    public void Deceline() => Answer(false);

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
