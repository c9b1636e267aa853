/*
 * Sends and opens gifts and statues between friends, and keeps track of what the server has not
 * answered yet. A gift goes into _onTheWay when it is sent, and CheckOnTheWay holds its row
 * inactive on each redraw until the friend's last gift time changes. Statues take a longer way:
 * Send asks which ones the friend lacks, OnRequestStatues keeps the answer and requests the popup,
 * and ReturnPopup fills and opens it. _isAsking and _missing carry the state between those steps.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>What goes to and fro between friends.</summary>
public sealed partial class FriendsListPopup
{
    /// <summary>Gifts the server has not confirmed: when the friend got his last one before, and whether it was sent by itself.</summary>
    private readonly Dictionary<ulong, (ulong LastTime, bool IsSingle)> _onTheWay = [];

    /// <summary>The friend whose missing statues the server was asked for.</summary>
    private ulong _isAsking;
    private List<Account.TCardToSend>? _missing;

    /// <summary>A balloon that carries a gift away.</summary>
    [FromTemplate] private Template _parcel = null!;
    [FromTemplate] private SceneObject _sky = null!;

    public void OpenPresent(FriendElement row)
    {
        var account = GameManager.account!;
        // Support gifts are used together with one call and need no event id; a friend's gift is
        // used up by its own event.
        if (row.State == InboxType.SupportGift)
        {
            account.useSupportGifts();
        }
        else
        {
            account.reqUseEvent(row.EventId, true);
        }

        Messages.Send(MsgName.REMOVE_INGAME_NOTIFICATION, NotificationType.Friends);
    }

    public void Send(FriendElementBody row)
    {
        var friend = row.Row.Friend;
        var account = GameManager.account!;
        if (currentState == FriendState.Statues)
        {
            // Pressing the same friend again while his answer is awaited sends nothing. For
            // another friend the old listener goes first, or a late answer would be kept as the
            // new friend's statues.
            if (_isAsking != friend.user_dbID)
            {
                Net.Event.deregisterOut(Events.SERVER_ACCOUNT_ONREQEMPTYCOLLECTIONSTATUES(_isAsking), OnRequestStatues);
                _isAsking = friend.user_dbID;
                Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQEMPTYCOLLECTIONSTATUES(_isAsking), this, OnRequestStatues);
                account.reqEmptyCollectionFromDBID(_isAsking);
            }
        }
        else if (_onTheWay.TryAdd(friend.user_dbID, (friend.last_send_gift_time, true)))
        {
            // Reached only when TryAdd found no entry for this friend, so a quick second press
            // neither reports nor sends another gift.
            account.analyticsGifts(Account.GiftType.Capsule_Send, sendBack: row.Row.State == InboxType.FriendSendBack);
            account.reqSendGift(friend.user_dbID);
            LetFly(row);
            Refresh2();
        }
    }

    public void SendToAll()
    {
        // Taken from elements, not from the rows on screen, so friends further down the list get
        // their gifts too.
        List<ulong> ready = [.. elements.Where(row => row.IsCanSend).Select(row => row.Friend.user_dbID)];
        if (currentState != FriendState.Gift || ready.Count == 0)
        {
            return;
        }

        GameManager.account!.reqSendGifts(ready);
        var delay = 0f;
        // Balloons rise only from rows that the list holds at the moment. They start 0.12 seconds
        // apart, so the fourth leaves after 0.36 seconds.
        foreach (var row in Rows.Where(row => row.Row.IsCanSend))
        {
            LetFly(row, delay);
            delay += 0.12f;
        }

        foreach (var row in elements.Where(row => row.IsCanSend))
        {
            // False keeps CheckOnTheWay from announcing each of these gifts on its own.
            _onTheWay.TryAdd(row.Friend.user_dbID, (row.Friend.last_send_gift_time, false));
        }

        Refresh2();
    }

    /// <summary>A gift counts as sent once the server has noted it.</summary>
    private FriendElement CheckOnTheWay(FriendElement row)
    {
        if (!_onTheWay.TryGetValue(row.Friend.user_dbID, out var sent))
        {
            return row;
        }

        // Say the time was 500 when the gift left: while it is still 500 the row stays inactive,
        // and once it reads 900 the entry is dropped. FreeAt is 0 here so that the countdown does
        // not ask for redraws.
        if (row.Friend.last_send_gift_time == sent.LastTime)
        {
            return row with { State = InboxType.FriendSendInactive, FreeAt = 0 };
        }

        _onTheWay.Remove(row.Friend.user_dbID);
        if (sent.IsSingle)
        {
            SuccessfullSendData.SayPresents([row.Friend.user_dbID]);
        }

        return row;
    }

    private void OnRequestStatues(List<Account.TCardToSend> missing)
    {
        // The player may have left meanwhile.
        if (IsOpen && _isAsking != 0)
        {
            // Has to be kept before the popup is asked for, since ReturnPopup does nothing without
            // it.
            _missing = missing;
            Messages.Send(MsgName.GET_GAME_POPUP, GameUIEnum.SendStatuesPopup);
        }
    }

    private void ReturnPopup(Popup popup)
    {
        // Popups that others asked for can arrive here too. Only a statue popup with an answer
        // waiting is taken, and clearing both fields afterwards keeps a later one from being
        // filled with old data.
        if (popup is SendStatuesPopup statues && _missing is { } missing)
        {
            statues.SetData(_isAsking, missing);
            (_isAsking, _missing) = (0, null);
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SendStatuesPopup, false);
        }
    }

    /// <summary>Each balloon finds a way of its own. What leaves later does not fly now.</summary>
    private void LetFly(FriendElementBody row, float delay = 0)
    {
        if (FriendElement.GetsItLater(row.Row.Friend.user_dbID))
        {
            return;
        }

        var balloon = _parcel.Instantiate(_sky);
        // The world position is set first, so that LocalPosition, read below, gives the same place
        // in the sky's own coordinates, which the path uses.
        balloon.WorldPosition = row.hand.WorldPosition;
        balloon.LocalScale = Vector2.Zero;
        var (from, drift) = (balloon.LocalPosition, Random.Shared.Next(-420, 120));
        // With a drift of -300 the balloon passes offsets (-90, 240) and (-120, 620) and ends at
        // (-300, 1700). The drift lies between -420 and 119, so most go to the left.
        Vector2[] way = [from, from + new Vector2(drift * 0.3f, 240), from + new Vector2(drift * 0.6f + 60, 620), from + new Vector2(drift, 1700)];
        Tween.Scale(balloon, 1, 0.3f).From(0.2f).Delay(delay).Ease(Ease.OutBack).OnStart(() => AudioController.Instance?.PlayOneShot("sfx_reward_box_flight"));
        Tween.Path(balloon, way, 1.6f).Delay(delay).Ease(Ease.InQuad).OnComplete(balloon.Destroy);
    }
}
