/*
 * Shows the friends list with its two tabs, and keeps it in step with server events. Events mostly
 * just set _isStale, and OnUpdate then calls DrawFriendElements, which rebuilds elements from the
 * account's friends and hands them to the visible rows through Fill. Opening the window and
 * changing tabs go through SwitchTo, which resets what was pending and draws at once. A routine
 * ticks once a second to show the remaining times and to mark the list stale when a wait is over.
 * Removing a friend takes two steps: the button on a row, then a question that is accepted or
 * declined.
 */
namespace Velmora.Game;

/// <summary>The player's friends: what they have sent, and what may go to them. One tab is for gifts, one for statues.</summary>
public sealed partial class FriendsListPopup : Window
{
    /// <summary>
    /// One shared entry stands for the support team. It has no player id, so its row is found under
    /// 0, and code that needs a real player leaves 0 out.
    /// </summary>
    private static readonly Account.TFriend Crew = new() { friendType = Account.FriendType.SupportTeam };

    /// <summary>Friends whose leaving would be heard of.</summary>
    private readonly HashSet<ulong> _known = [];
    /// <summary>
    /// The rows as last drawn, including those outside the view. Each draw replaces the whole list,
    /// so code that needs current states must run after it.
    /// </summary>
    private List<FriendElement> elements = [];
    private bool _isStale;

    /// <summary>The friend whose row shows the way to remove him.</summary>
    private ulong _removal;
    /// <summary>
    /// Kept apart from _removal, which only says whose row shows the button. This one is set when
    /// the question opens and read when it is accepted.
    /// </summary>
    private ulong bdIdToRemove;

    [FromTemplate] private LongList _list = null!;
    [FromTemplate] private SceneObject _giftsSelectedButton = null!;
    [FromTemplate] private SceneObject _statuesSelectedButton = null!;

    /// <summary>How many friends have something for the player, beside each tab.</summary>
    [FromTemplate] private SceneObject _giftsWaiting = null!;
    [FromTemplate] private SceneObject _statuesWaiting = null!;
    [FromTemplate] private Text descriptionText = null!;
    [FromTemplate] private SceneObject noFriendsDesc = null!;
    [FromTemplate] private Button sendAllButton = null!;
    [FromTemplate] private Picture _sendAllFace = null!;

    /// <summary>Rows that go on below it slide behind it.</summary>
    [FromTemplate] private SceneObject _rail = null!;

    /// <summary>Asks whether a friend shall go.</summary>
    [FromTemplate] private SceneObject RemoveFriendGroup = null!;
    [FromTemplate] private PlayerCard _leaving = null!;

    [FromTemplate] public ScrollView scrollRect { get; set; } = null!;

    public FriendState currentState { get; private set; }

    protected override bool IsReported => false;

    /// <summary>
    /// Covers only the rows that the list holds now; use elements to reach all friends.
    /// </summary>
    private IEnumerable<FriendElementBody> Rows => _list.Shown.Values.Select(row => row.Get<FriendElementBody>()!);

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ADDEVENT, this, Refresh);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DELEVENT, this, Refresh);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEEVENT, this, Refresh);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_AVAILABLESTATUESTIME, this, Refresh);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS, this, TakeNewLists);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEFRIEND, this, Refresh2);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ADDFRIEND, this, Refresh2);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SUPPORT_GIFTS, this, Refresh2);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ICON, this, ShowOwnFace);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS_FB, this, FBFriendsGeted);
        // Brings the popup that OnRequestStatues asked for.
        Messages.Subscribe(MsgName.RETURN_GAME_POPUP, this, ReturnPopup);
        base.Init();
        RemoveFriendGroup.SetActive(false);
        // Taken off before it is added, so that Fill runs once per row even if Init is called
        // again.
        _list.RowComes -= Fill;
        _list.RowComes += Fill;

        // The start still covers the screen: the rows are made now, and their players asked for, so that the page opens in a frame.
        if (GameManager.account is not null)
        {
            SwitchTo(FriendState.Gift);
        }
    }

    public override void OpenWindow()
    {
        gameManager?.hudManager?.ShowTop(true);
        var asked = ClickOnNotification.None;
        // The notification is read and cleared in one step, so it steers this opening only. The
        // tuple reads clickType before it is reset.
        if (gameManager is { isFromNotification: true } gm)
        {
            (asked, gm.isFromNotification, gm.clickType) = (gm.clickType, false, ClickOnNotification.None);
        }

        base.OpenWindow();
        GameManager.account!.analyticsFriends(FriendsActionIDParam.open);
        ShowOwnFace(GameManager.account.icon, GameManager.account.dbid);
        ShowInvitations();
        SwitchTo(asked == ClickOnNotification.Statues ? FriendState.Statues : FriendState.Gift);
    }

    public override void CloseWindow()
    {
        // A second call does nothing, so the closing is reported once per opening.
        if (IsOpen)
        {
            GameManager.account?.analyticsFriends(FriendsActionIDParam.closed);
            HideFarewell();
            base.CloseWindow();
        }
    }

    /// <summary>Newcomers are shown around.</summary>
    public override void CompleteOpening()
    {
        var tutorials = FUEManager.Instance;
        if (tutorials.IsPlaying())
        {
            return;
        }

        if (!IsRegistered)
        {
            // Which tour starts depends on registration. A registered player who has completed the
            // tour for the unregistered gets none.
            tutorials.StartFUE(FUETypes.FriendsWithoutFB);
        }
        else if (!tutorials.CheckFUECompleteByType(FUETypes.FriendsWithoutFB))
        {
            tutorials.StartFUE(FUETypes.FriendsWithFB);
        }
    }

    public void SwitchToGift() => SwitchTo(FriendState.Gift);

    public void SwitchToStatues() => SwitchTo(FriendState.Statues);

    /// <summary>Shows or hides the button that removes a friend, on one row at a time.</summary>
    public void SwitchRemoval(ulong friend)
    {
        // With 7 showing its button, a call for 9 moves it to 9, and another call for 9 sets 0,
        // which hides it. Fill never matches 0, so the support team's row cannot show the button.
        _removal = _removal == friend ? 0 : friend;
        if (_removal != 0)
        {
            GameManager.account!.analyticsFriends(FriendsActionIDParam.remove_friend);
        }

        DrawFriendElements();
    }

    public void OpenAttentionPopup(ulong friend)
    {
        bdIdToRemove = friend;
        _leaving.Show(friend);
        RemoveFriendGroup.SetActive(true);
        // Swiping is held while the question is open. HideFarewell releases it, so every way out
        // of the question must go through there, as accepting, declining and closing the window
        // do.
        gameManager?.turns.Set(Act.Swipe, isHeld: true, this);
        AudioController.Instance?.PlayOneShot("open_UI_sfx");
    }

    public void AcceptRemoveFriend()
    {
        // The row is not taken out here: the list is redrawn when the server reports that the
        // friend is gone.
        GameManager.account!.reqRemoveFriend(bdIdToRemove);
        GameManager.account.analyticsFriends(FriendsActionIDParam.remove_friend_yes);
        HideFarewell();
    }

    public void DecelineRemoveFriend()
    {
        GameManager.account!.analyticsFriends(FriendsActionIDParam.remove_friend_no);
        HideFarewell();
        // Nothing comes from the server after a refusal, so the row is redrawn here to hide its
        // button.
        DrawFriendElements();
    }

    protected override void OnStart() => StartRoutine(CountDown());

    protected override void OnUpdate()
    {
        // A mark set while the window is closed is kept, and no work is done for a page that
        // nobody sees.
        if (_isStale && IsOpen && GameManager.account is not null)
        {
            DrawFriendElements();
        }
    }

    private void HideFarewell()
    {
        _removal = 0;
        RemoveFriendGroup.SetActive(false);
        gameManager?.turns.Set(Act.Swipe, isHeld: false, this);
    }

    private void SwitchTo(FriendState tab)
    {
        // Must be set before the draw, because IsShown, Look and Fill all choose by the tab.
        currentState = tab;
        _removal = 0;
        _onTheWay.Clear();
        _isAsking = 0;
        _giftsSelectedButton.SetActive(tab == FriendState.Gift);
        _statuesSelectedButton.SetActive(tab == FriendState.Statues);
        scrollRect.NormalizedPosition = System.Numerics.Vector2.One;
        DrawFriendElements();
        // The list moves to the first friend with something to open, if there is one. This needs
        // the elements of the new tab, so it follows the draw.
        if (elements.Find(row => row.State is InboxType.FriendOpen) is { } waiting)
        {
            _list.Reveal(waiting.Friend.user_dbID);
        }

        var delay = 0f;
        // Rows pop up in order of height, from the greatest Y down, 0.03 seconds apart: the fifth
        // starts after 0.12 seconds.
        foreach (var row in _list.Shown.Values.OrderByDescending(row => row.LocalPosition.Y))
        {
            Tween.Scale(row, 1, 0.25f).From(0.7f).Delay(delay).Ease(Ease.OutBack);
            delay += 0.03f;
        }
    }

    /// <summary>However much has happened in a frame, the list is drawn once.</summary>
    private void Refresh(ulong id) => Refresh2();

    private void Refresh2() => _isStale = true;

    /// <summary>After a lost connection: whatever was asked for and not answered may be asked for again.</summary>
    private void TakeNewLists()
    {
        _onTheWay.Clear();
        _isAsking = 0;
        Refresh2();
    }

    private void DrawFriendElements()
    {
        // Cleared at the start, so that a change marked during the draw still leads to another
        // one.
        _isStale = false;
        var account = GameManager.account!;
        // Comes before the list is read, because it puts the support team into the account's
        // friends or takes it out.
        ShowCrew(account);
        // Built into a real list at once. Look can drop a confirmed gift and announce it, so it
        // must run once per friend and draw.
        elements = [.. account.inGameFriends.Where(IsShown).Select(Look)];
        PlayerCard.Ask(elements.Select(row => row.Friend.user_dbID));
        // Add is true only for a friend not met before, so repeated draws do not register a second
        // listener for him.
        foreach (var row in elements.Where(row => _known.Add(row.Friend.user_dbID)))
        {
            Net.Event.registerOut(Events.SERVER_ACCOUNT_DELFRIEND(row.Friend.user_dbID), this, Refresh2);
        }

        _list.Show(elements.Select(row => row.Friend.user_dbID));
        // Rows that are already there need the new data as well, not just those that RowComes
        // brings.
        foreach (var (friend, row) in _list.Shown)
        {
            Fill(row, friend);
        }

        SetButtonsAndNotifications(account);
    }

    private bool IsShown(Account.TFriend friend) =>
        friend.user_dbID != 0 || (currentState == FriendState.Gift && friend.friendType == Account.FriendType.SupportTeam);

    private FriendElement Look(Account.TFriend friend) =>
        CheckOnTheWay(currentState == FriendState.Gift ? FriendElement.OfGifts(friend) : FriendElement.OfStatues(friend));

    private void Fill(SceneObject row, ulong friend)
    {
        // A row whose friend is not among the elements is left as it is.
        if (elements.Find(element => element.Friend.user_dbID == friend) is { } element)
        {
            row.Get<FriendElementBody>()!.SetData(element, this, currentState == FriendState.Statues, friend != 0 && friend == _removal);
        }
    }

    /// <summary>While the support team has a gift for the player, it is the first of his friends.</summary>
    private static void ShowCrew(Account account)
    {
        // Taken out on each draw before it may be put back, so the team never stands in the list
        // twice and disappears once its gifts are used.
        account.inGameFriends.RemoveAll(friend => friend.friendType == Account.FriendType.SupportTeam);
        if (account.supportGifts.Count > 0)
        {
            account.inGameFriends.Insert(0, Crew);
        }
    }

    private void SetButtonsAndNotifications(Account account)
    {
        var isGift = currentState == FriendState.Gift;
        noFriendsDesc.SetActive(elements.Count == 0);
        descriptionText.Object.SetActive(elements.Count > 0);
        if (isGift)
        {
            descriptionText.SetKey("Friends/Gifts.Text");
        }
        else if (account.available_statues_count > 0)
        {
            descriptionText.SetKey("Friends/Statues.Text", account.available_statues_count);
        }
        else
        {
            descriptionText.SetKey("Friends/Statues.None");
        }

        // The rail shows only when the rows are taller than the view: 900 over 700 shows it, 600
        // over 700 does not.
        _rail.SetActive(_list.Object.Size.Y > scrollRect.Object.Size.Y);
        sendAllButton.Object.SetActive(isGift && elements.Count > 0);
        // Looks at all elements, so the button works even if the friends who can get a gift are
        // scrolled out of view.
        sendAllButton.Interactable = elements.Exists(row => row.IsCanSend);
        _sendAllFace.Grayscale = !sendAllButton.Interactable;
        // Support gifts count as one sender however many there are: three of them and two gifts
        // from friends show 3.
        ShowWaiting(_giftsWaiting, EEventType.gift, account.supportGifts.Count > 0 ? 1 : 0);
        ShowWaiting(_statuesWaiting, EEventType.gift_statues, 0);

        void ShowWaiting(SceneObject badge, EEventType kind, int others)
        {
            // Leaves out events still on their way and those from players who are not friends, as
            // no row here could open them.
            var count = others + account.events.Count(entry => entry.event_type == kind && !entry.IsOnItsWay && account.inGameFriends.Exists(friend => friend.user_dbID == entry.user_dbID));
            badge.SetActive(count > 0);
            badge.GetInChildren<Text>()!.Value = $"{count}";
        }
    }

    private IEnumerator<Wait> CountDown()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (IsOpen && GameManager.account is { } account)
            {
                var now = account.getServerTime();
                // FreeAt 0 means there is nothing to wait for. A row free at 1000 is left alone at
                // 999 and marks the list at 1000; the |= keeps a mark that was set before.
                _isStale |= elements.Exists(row => row.FreeAt != 0 && row.FreeAt <= now);
                foreach (var row in Rows)
                {
                    row.ShowTime(now);
                }
            }
        }
    }
}
