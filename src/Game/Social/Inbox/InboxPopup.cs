namespace Velmora.Game;

/// <summary>What others did to the player and ask of him, the latest first, and above all the coupon. What is shown counts as read.</summary>
public sealed class InboxPopup : Popup, IBotPlayed
{
    private readonly List<InboxElementBase> items = [];

    [FromTemplate] private SceneObject root = null!;

    /// <summary>One for each kind of card.</summary>
    [FromTemplate] private List<Template> templates = [];

    /// <summary>Says that nobody has done anything yet. The coupon has room above it.</summary>
    [FromTemplate] private SceneObject nothing = null!;

    /// <summary>Whether an entry has a card here. Gifts lie with the friends who sent them.</summary>
    public static bool IsShown(Account.TEvent entry) => ChangeTargetPopup.IsHostile(entry) || entry.event_type == EEventType.friend_list_invite;

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DELEVENT, this, DelEvent);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_NEW_EVENT, this, ADDEvent);
        base.Init();
        var entries = GameManager.account!.events.FindAll(entry => entry.user_dbID != 0 && IsShown(entry));
        entries.ForEach(InstantiateTemplate);
        GameManager.account.GetUserInfo([.. entries.Select(entry => entry.user_dbID).Distinct()]);
        Messages.Subscribe(MsgName.LIVE_EVENTS_CHANGED, this, ShowCoupon);
        ShowCoupon();
    }

    /// <summary>A coupon may come and go while the inbox is open.</summary>
    private void ShowCoupon()
    {
        var shown = items.Find(card => card is InboxCoupon && !card.IsDestroyed);
        if (GameManager.gameSettings?.GetWaitingCoupon() is not { } coupon)
        {
            shown?.Object.Destroy();
        }
        else if (shown is null)
        {
            Add<InboxCoupon>(InboxType.Coupon).Init(coupon);
        }

        ShowNothing();
    }

    public void BotAction() => Close();

    private void DelEvent(ulong id)
    {
        if (items.Find(card => card.eventId == id && !card.IsDestroyed) is { } gone)
        {
            gone.Object.Destroy();
            ShowNothing(gone);
        }
    }

    private void ADDEvent(Account.TEvent newEvent)
    {
        if (IsShown(newEvent) && !items.Exists(card => card is InboxADDFriend && card.bdId == newEvent.user_dbID))
        {
            nothing.SetActive(false);
            InstantiateTemplate(newEvent);
            GameManager.account!.GetUserInfo([newEvent.user_dbID]);
        }
    }

    private void ShowNothing(InboxElementBase? gone = null) =>
        nothing.SetActive(items.TrueForAll(card => card is InboxCoupon || card == gone || card.IsDestroyed));

    private void InstantiateTemplate(Account.TEvent entry)
    {
        var isRaid = entry.event_type == EEventType.loot;
        var kind = entry switch
        {
            { event_type: EEventType.friend_list_invite } => InboxType.FriendRequest,
            { status: true } => isRaid ? InboxType.ReadedLoot : InboxType.ReadedAttack,
            _ => isRaid ? InboxType.Loot : InboxType.Attack,
        };
        if (kind is InboxType.Attack or InboxType.Loot)
        {
            GameManager.account!.reqUseEvent(entry.event_id, true);
            gameManager?.hudManager?.notificationController?.RemoveNotification(NotificationType.Inbox);
        }

        if (kind == InboxType.FriendRequest)
        {
            gameManager?.SeeFriendRequest(entry.event_id);
        }

        Add<InboxEventElement>(kind).Init(entry);
    }

    private T Add<T>(InboxType kind)
        where T : InboxElementBase
    {
        var card = templates.Find(template => template.Name.EndsWith($"/{kind}", StringComparison.Ordinal))!.Instantiate<T>(root);
        card.Object.SetAsFirstSibling();
        items.Add(card);
        return card;
    }
}
