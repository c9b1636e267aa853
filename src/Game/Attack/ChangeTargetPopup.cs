/*
 * Lists players to whom the attack can turn and asks the server for the chosen one. Init begins
 * with the revenge tab; SwitchTab rebuilds the rows through SetList, and both tabs share
 * elementsRoot, so only one tab's rows stand at a time. Choose sends the request but does not
 * close the popup: that is done by the message CLOSE_CHANGE_TARGET_POPUP, which the attack view
 * sends when the new target comes.
 */
namespace Velmora.Game;

/// <summary>Another target for the attack: somebody who was here, a friend, or anyone.</summary>
public sealed class ChangeTargetPopup : Popup
{
    private readonly List<EnemyElement> revengeElements = [];
    private readonly List<EnemyElement> friendElements = [];
    /// <summary>
    /// None, so that the first SwitchTab in Init is not taken for a repeated one.
    /// </summary>
    private Tabs _currentTab = Tabs.None;

    public enum Tabs
    {
        None = -1,
        Revenge = 0,
        Friends = 1,
    }

    [FromTemplate] public Template revengeTemplate { get; set; } = null!;

    [FromTemplate] public Template FriendTemplate { get; set; } = null!;

    [FromTemplate] public SceneObject elementsRoot { get; set; } = null!;

    [FromTemplate] public CanvasGroup friendsGroup { get; set; } = null!;

    [FromTemplate] public CanvasGroup revengeGroup { get; set; } = null!;

    /// <summary>Says why the friends' tab is empty.</summary>
    [FromTemplate] public SceneObject _connectToFacebookMessage { get; set; } = null!;

    /// <summary>Says that there is nothing to revenge.</summary>
    [FromTemplate] public SceneObject nobodyCame { get; set; } = null!;

    /// <summary>Shows beginners the way when nobody has been here yet.</summary>
    [FromTemplate] public SceneObject _randomButtonPointer { get; set; } = null!;

    /// <summary>A popup asks for one change only.</summary>
    public bool changeButtonWasClicked { get; private set; }

    /// <summary>Whether an entry of the inbox tells of an attack or a raid.</summary>
    public static bool IsHostile(Account.TEvent entry) => entry.event_type is EEventType.attack or EEventType.attack_failed or EEventType.loot;

    public override void Init()
    {
        Messages.Subscribe(MsgName.CLOSE_CHANGE_TARGET_POPUP, this, Close);
        base.Init();
        SwitchTab(Tabs.Revenge);
    }

    public override void Close()
    {
        // The closing message can come while the popup is not open.
        if (IsOpen)
        {
            base.Close();
        }
    }

    public void ShowRevenge() => SwitchTab(Tabs.Revenge);

    public void ShowFriends() => SwitchTab(Tabs.Friends);

    public void SwitchTab(Tabs tab)
    {
        if (tab == _currentTab)
        {
            return;
        }

        _currentTab = tab;
        var account = GameManager.account!;
        (friendsGroup.Alpha, revengeGroup.Alpha) = tab == Tabs.Friends ? (1, 0) : (0, 1);
        if (tab == Tabs.Friends)
        {
            SetList(friendElements, FriendTemplate, account.inGameFriends.Select(friend => friend.user_dbID));
        }
        else
        {
            SetList(revengeElements, revengeTemplate, Avengeable(account));
        }

        // Both counts are read after SetList has refilled the list of this tab.
        _connectToFacebookMessage.SetActive(tab == Tabs.Friends && friendElements.Count == 0);
        nobodyCame.SetActive(tab == Tabs.Revenge && revengeElements.Count == 0);
    }

    /// <summary>Anyone.</summary>
    public void ChooseRandom()
    {
        if (!FUEManager.Instance.IsPlaying())
        {
            // 0 stands for anyone; SetList drops it from the rows, so no row is made for it.
            Choose(0);
        }
    }

    public void Choose(ulong dbid)
    {
        if (!changeButtonWasClicked)
        {
            changeButtonWasClicked = true;
            GameManager.account!.reqChangeAttackEnemyFromDBID(dbid);
        }
    }

    /// <summary>Whoever was here; first of all the one whom the tutorial has sent.</summary>
    private static IEnumerable<ulong> Avengeable(Account account)
    {
        // 0 when no tutorial plays or it names nobody; SetList leaves it out.
        var sent = FUEManager.Instance is var tutorial && tutorial.IsPlaying() ? tutorial.FUESettings.revengeFUEUserInfo?.dbid ?? 0 : 0;
        // The one sent goes first and Distinct keeps the first of equals: 7 sent and events of 5,
        // 7, 5 give 7, 5.
        return account.events.Where(IsHostile).Select(entry => entry.user_dbID).Prepend(sent).Distinct();
    }

    private void SetList(List<EnemyElement> elements, Template row, IEnumerable<ulong> players)
    {
        // These may be the other tab's rows; its list still holds them until SetList fills it
        // again.
        foreach (var old in elementsRoot.Children)
        {
            old.Destroy();
        }

        elements.Clear();
        foreach (var dbid in players.Where(dbid => dbid != 0))
        {
            var element = row.Instantiate<EnemyElement>(elementsRoot);
            element.Init(dbid, this);
            elements.Add(element);
        }

        // One request for all rows together, once they exist.
        GameManager.account!.GetUserInfo([.. elements.Select(element => element.bdID)]);
        if (GameManager.account is { currentWorldId: 0, currentLocationId: 0 })
        {
            // Touched only at world 0, location 0; elsewhere this method leaves the pointer as it
            // is.
            _randomButtonPointer.SetActive(elements.Count == 0);
        }
    }
}
