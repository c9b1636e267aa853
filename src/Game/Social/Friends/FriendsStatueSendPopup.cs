/*
 * Lets the player choose friends who each get one copy of a statue, and sends them in one request.
 * SetData fixes the statue and the number of copies, and Toggle changes the choice within the
 * limits that IsFree checks. OnSendStatues then locks the choice with isSendClick until the server
 * answers. The answer is no direct reply but a change of the collections, which SuccessfulSend
 * compares with the copies held before. If a chosen friend leaves, ForgetLeavers drops him and
 * unlocks the choice.
 */
namespace Velmora.Game;

/// <summary>Who shall get a copy of the statue that the player is looking at.</summary>
public sealed class FriendsStatueSendPopup : FriendChoicePopup, IBotPlayed
{
    private Account.TCardToSend cardToSend;
    private bool isSendClick;

    /// <summary>An automated player sends once.</summary>
    private bool isSended;

    /// <summary>The player has so many copies, and one always stays.</summary>
    private long _copies;

    [FromTemplate] private Picture _statue = null!;
    [FromTemplate] private Text avaliableStatuesCounter = null!;

    /// <summary>
    /// Read afresh from the account on each use, so leavers are missing at once. The id 0 of the
    /// support team is dropped, and the last friends in the list come first.
    /// </summary>
    protected override IEnumerable<ulong> Players => GameManager.account!.inGameFriends.Select(friend => friend.user_dbID).Where(friend => friend != 0).Reverse();

    protected override bool CanSend => Chosen.Count > 0 && !isSendClick;

    /// <summary>
    /// A collection or card that the account does not have counts as 0 copies.
    /// </summary>
    private long Owned => GameManager.account!.collections.ElementAtOrDefault(cardToSend.pack_id)?.cards.ElementAtOrDefault(cardToSend.id)?.amount ?? 0;

    /// <summary>
    /// Chosen friends are already taken off: with 5 statues available and 2 friends chosen, 3
    /// remain.
    /// </summary>
    private int avaliableCount => GameManager.account!.available_statues_count - Chosen.Count;

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COLLECTIONSUPDATE, this, SuccessfulSend);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS, this, ForgetLeavers);
        foreach (var friend in Players)
        {
            Net.Event.registerOut(Events.SERVER_ACCOUNT_DELFRIEND(friend), this, ForgetLeavers);
        }

        base.Init();
    }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is FriendsStatueSendData given)
        {
            cardToSend = new Account.TCardToSend((byte)given.PackID, (byte)given.ID);
            // Owned looks up cardToSend, so this must follow the line that sets it.
            _copies = Owned;
            _statue.Sprite = Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(given.PackID, given.ID)?.cardSprite;
        }
    }

    public override void Toggle(ulong player)
    {
        // A chosen friend can be taken back even when the limits allow no more, but nothing
        // changes while a request is under way.
        if (!isSendClick && (Chosen.Contains(player) || IsFree(player)))
        {
            base.Toggle(player);
        }
    }

    public void OnSendStatues()
    {
        if (CanSend)
        {
            // Set before Draw, so that CanSend is already false when the popup is redrawn and a
            // second press sends nothing.
            isSendClick = true;
            GameManager.account!.analyticsGifts(Account.GiftType.Statue_Send, cardToSend.pack_id, cardToSend.id);
            GameManager.account.reqSendGiftStatueToUsers(Chosen, cardToSend);
            Draw();
        }
    }

    public void BotAction()
    {
        if (isSended)
        {
            return;
        }

        isSended = true;
        if (Players.ToArray() is { Length: > 0 } friends)
        {
            Toggle(friends[Random.Shared.Next(friends.Length)]);
            OnSendStatues();
        }

        // Nothing was sent, because there was no friend or the one picked could not get a statue.
        // After a real send, SuccessfulSend closes the popup.
        if (!isSendClick)
        {
            Close();
        }
    }

    /// <summary>
    /// With 3 copies, two friends can be chosen: after the second, 3 - 2 = 1 is left and a third is
    /// refused. The statues available and the friend's own limit must allow it too.
    /// </summary>
    protected override bool IsFree(ulong player) => avaliableCount > 0 && _copies - Chosen.Count > 1 && StatuesOf(player) < GameManager.gameSettings!.fl_send_card_amount_per_time;

    /// <summary>
    /// A chosen friend is shown as if he had the statue: one sent before and a limit of 3 gives
    /// 2/3.
    /// </summary>
    protected override string AmountOf(ulong player) =>
        $"{StatuesOf(player) + (Chosen.Contains(player) ? 1 : 0)}/{GameManager.gameSettings!.fl_send_card_amount_per_time}";

    protected override void Draw()
    {
        base.Draw();
        if (avaliableCount > 0)
        {
            avaliableStatuesCounter.SetKey("UI/FriendsStatueSendPopup.Remaining", avaliableCount);
        }
        else
        {
            avaliableStatuesCounter.SetKey("UI/SendStatuesPopup.Max");
        }
    }

    private static int StatuesOf(ulong player) =>
        GameManager.account!.inGameFriends.Find(friend => friend.user_dbID == player) is { } friend ? FriendElement.StatuesSent(friend) : 0;

    /// <summary>When one of the chosen has left, the server sends no statue at all and does not answer: the player can send the others theirs again.</summary>
    private void ForgetLeavers()
    {
        // The &= evaluates its right side even when nothing is being sent, so leavers are always
        // removed. The lock stays only if nobody had to go.
        isSendClick &= Chosen.RemoveAll(player => !Players.Contains(player)) == 0;
        Draw();
    }

    /// <summary>The shelves change for other reasons, too: the copies that were sent are gone from them.</summary>
    private void SuccessfulSend()
    {
        // With 5 copies and 2 friends chosen, the statues count as sent once 3 or fewer are left.
        // This is worked out before _copies takes the new number.
        var isSent = isSendClick && Owned <= _copies - Chosen.Count;
        (isSendClick, _copies) = (false, Owned);
        if (!isSent)
        {
            Draw();
            return;
        }

        gameManager?.windowsManager?.collectionsWindow?.ShowGivenAway(cardToSend.pack_id, cardToSend.id);
        SuccessfullSendData.SayPresents(Chosen);
        Close();
    }
}
