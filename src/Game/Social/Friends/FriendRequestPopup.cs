namespace Velmora.Game;

/// <summary>Somebody wants to be a friend. Who is put off waits in the news.</summary>
public sealed class FriendRequestPopup : Popup
{
    [FromTemplate] private PlayerCard _friend = null!;
    [FromTemplate] private Button _yes = null!;
    [FromTemplate] private Picture _yesFace = null!;

    private Account.TEvent? _request;

    public override void Init()
    {
        base.Init();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DELEVENT, this, EndWith);

        // There is no room for him yet, or the answer was lost with the connection.
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ACCEPTCODE, this, (_, _) => LetAnswer(true));
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS, this, () => LetAnswer(true));
    }

    public override void Open()
    {
        if ((_request = gameManager?.NextFriendRequest) is null)
        {
            // Answered in the news meanwhile.
            DestroyPopup();
            return;
        }

        gameManager!.SeeFriendRequest(_request.event_id);
        _friend.Show(_request.user_dbID);
        PlayerCard.Ask([_request.user_dbID]);
        base.Open();
    }

    public void Accept()
    {
        if (_yes.Interactable && IsSeen)
        {
            LetAnswer(false);
            GameManager.account?.reqUseEvent(_request!.event_id, confirm: true);
        }
    }

    public override void Close()
    {
        base.Close();
        gameManager?.ShowFriendRequests();
    }

    /// <summary>The server has dealt with the request.</summary>
    private void EndWith(ulong id)
    {
        if (id != _request?.event_id)
        {
            return;
        }

        if (GameManager.account!.inGameFriends.Exists(friend => friend.user_dbID == _request.user_dbID))
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.SuccessfulSendPopup, new SuccessfullSendData(SendType.RequesSend), true);
        }

        Close();
    }

    private void LetAnswer(bool mayAnswer)
    {
        _yes.Interactable = mayAnswer;
        _yesFace.Grayscale = !mayAnswer;
    }
}
