/*
 * Shows the star ranking for one tab at a time. Choosing a tab only sends a request; the server's
 * answer arrives at DrawLeaderBoardElements, which clears the old rows, ranks the items with the
 * player merged in, and starts a routine that builds the rows while input is blocked. The rows in
 * elements are shared with the scroll handler, which hides those outside the borders and shows the
 * pinned own row whenever the real one is hidden.
 */
namespace Velmora.Game;

/// <summary>Players by their stars: friends, or everybody.</summary>
public sealed class LeaderBoardPopup : Popup, IBotPlayed
{
    /// <summary>Below this place the own row is pinned under the list.</summary>
    private const ulong LastUnpinned = 7;

    private const int RowsInSight = 8;

    private readonly List<LeaderBoardElement> elements = [];
    private Routine? _drawing;

    [FromTemplate] private SceneObject root = null!;
    [FromTemplate] private LeaderBoardElement myElement = null!;

    /// <summary>In the order of <see cref="LeaderBoardElementType"/>.</summary>
    [FromTemplate] private List<Template> elementTemplates = [];

    [FromTemplate] private CanvasGroup _friendsButtonActiveGO = null!;
    [FromTemplate] private CanvasGroup _globalButtonActiveGO = null!;
    [FromTemplate] private ScrollView _scrollRect = null!;
    [FromTemplate] private SceneObject _topBorder = null!;
    [FromTemplate] private SceneObject _bottomBorder = null!;

    public LeaderBoardTab currentTab { get; private set; }

    /// <summary>
    /// Null until the drawing routine has reached the player's row, so callers must allow for that
    /// while rows are still being added.
    /// </summary>
    private LeaderBoardElement? Own => elements.Find(row => row.dbID == GameManager.account?.dbid);

    public override void Init()
    {
        // Both answers share one handler, registered before SwitchTab sends the first request so
        // that its answer finds a listener.
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEADERBOARDGLOBAL, this, DrawLeaderBoardElements);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEADERBOARDFRIENDS, this, DrawLeaderBoardElements);
        base.Init();
        SwitchTab(LeaderBoardTab.Friends);
        _scrollRect.ValueChanged += _ => ScrollRectValueChanged();
    }

    public void ShowFriends() => SwitchTab(LeaderBoardTab.Friends);

    public void ShowGlobal() => SwitchTab(LeaderBoardTab.Global);

    public void SwitchTab(LeaderBoardTab tab)
    {
        // Set before the request because Rank reads it when the answer comes.
        currentTab = tab;
        GameManager.account!.reqLiderBoard((int)tab);
        (_friendsButtonActiveGO.Alpha, _globalButtonActiveGO.Alpha) = tab == LeaderBoardTab.Friends ? (1, 0) : (0, 1);
    }

    public void BotAction()
    {
        Action[] steps = [Close, ShowFriends, ShowGlobal];
        steps[Random.Shared.Next(steps.Length)]();
    }

    public override void Close()
    {
        if (IsOpen)
        {
            // A stopped routine never reaches its own unblocking message, so input is released
            // here.
            _drawing?.Stop();
            Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
            base.Close();
        }
    }

    public void DrawLeaderBoardElements(List<Account.TLeaderBoardItem> items)
    {
        elements.ForEach(row => row.Object.Destroy());
        elements.Clear();
        myElement.Object.SetActive(false);
        // An earlier routine still running would go on adding its rows to the list just cleared.
        _drawing?.Stop();
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        _drawing = StartRoutine(Draw(Rank(items)));
    }

    /// <summary>The player is always among them, with the stars that this device knows.</summary>
    private List<Account.TLeaderBoardItem> Rank(List<Account.TLeaderBoardItem> items)
    {
        var account = GameManager.account!;
        // The copy made by "with" leaves the received item untouched; a negative star count
        // becomes 0 before the unsigned cast.
        var mine = (items.Find(item => item.user_dbid == account.dbid)
            ?? new Account.TLeaderBoardItem { user_dbid = account.dbid, icon = account.icon, name = account.name }) with
        {
            stars = (uint)Math.Max(0, account.stars),
        };
        // The sort is stable and the player is appended last, so ties go to the others: with 50,
        // 40 and an own 40, the player is third.
        List<Account.TLeaderBoardItem> ranked =
            [.. items.Where(item => item.user_dbid != account.dbid).Append(mine).OrderByDescending(item => item.stars)];
        for (var i = 0; i < ranked.Count; i++)
        {
            ranked[i].rank = i + 1;
        }

        // The object in the list is mine itself, so a new rank here reaches the drawn row: last of
        // 101 rows with lb_place 5000 shows 5000, not 101.
        if (currentTab == LeaderBoardTab.Global && ranked[^1] == mine)
        {
            // The list ends here, the world does not.
            mine.rank = (int)Math.Max(account.lb_place, 1);
        }

        return ranked;
    }

    private IEnumerator<Wait> Draw(List<Account.TLeaderBoardItem> items)
    {
        // The rows of an earlier answer leave at the end of their frame.
        yield return Wait.Until(() => root.Children.Count == 0);
        for (var i = 0; i < items.Count; i++)
        {
            var row = InstantiateTemplate(items[i]);
            row.Init(items[i]);
            elements.Add(row);
            // Only the first eight rows fade in one by one, with pauses of 0.24 seconds in total;
            // the rest follow without waiting.
            if (i < RowsInSight)
            {
                Tween.Fade(row.canvasGroup, 1, 0.12f);
                yield return Wait.Seconds(0.03);
            }
        }

        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        if (Own is { } own)
        {
            // Rows are added in the order of items, so an index in one list fits the other.
            myElement.Init(items[elements.IndexOf(own)]);
            myElement.canvasGroup.Alpha = 1;
            myElement.Object.SetActive(own.rank > LastUnpinned);
        }
    }

    private LeaderBoardElement InstantiateTemplate(Account.TLeaderBoardItem item)
    {
        // The podium look wins over the own look: the player at rank 2 gets Silver, at rank 12
        // You.
        var look = item.rank < (int)LeaderBoardElementType.Basic ? (LeaderBoardElementType)item.rank
            : item.user_dbid == GameManager.account!.dbid ? LeaderBoardElementType.You
            : LeaderBoardElementType.Basic;
        // Looks count from 1 and the list from 0, so You, 5, takes index 4.
        return elementTemplates[(int)look - 1].Instantiate<LeaderBoardElement>(root);
    }

    private void ScrollRectValueChanged()
    {
        var (top, bottom) = (_topBorder.WorldPosition.Y, _bottomBorder.WorldPosition.Y);
        foreach (var row in elements)
        {
            var height = row.Object.WorldPosition.Y;
            row.canvasGroup.Alpha = height < top && height > bottom ? 1 : 0;
        }

        // Ranks 1 to 7 never bring up the pinned row, even when scrolled out of sight.
        if (Own is { } own && own.rank > LastUnpinned)
        {
            myElement.Object.SetActive(own.canvasGroup.Alpha == 0);
        }
    }
}
