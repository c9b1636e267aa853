namespace Velmora.Game;

/// <summary>A friend's row as the player sees it. Rows are lent: whose it is changes while the list scrolls.</summary>
public sealed class FriendElementBody : Behaviour
{
    private FriendsListPopup _window = null!;

    [FromTemplate] private PlayerCard _player = null!;

    /// <summary>One for each state, named after its <see cref="InboxType"/>.</summary>
    [FromTemplate] private List<SceneObject> states = [];

    /// <summary>The support team has neither an island nor a way to be removed.</summary>
    [FromTemplate] private SceneObject _friendOnly = null!;

    /// <summary>The player knows him from the social network, too.</summary>
    [FromTemplate] private SceneObject FBMark = null!;
    [FromTemplate] private SceneObject messagesCount = null!;
    [FromTemplate] private Text messagesText = null!;
    [FromTemplate] private Text inactiveTimer = null!;

    /// <summary>Covers the row's own button.</summary>
    [FromTemplate] private SceneObject _removeButton = null!;

    /// <summary>On the statues' tab: how many the friend got of those he may get.</summary>
    [FromTemplate] private SceneObject _given = null!;
    [FromTemplate] private Text cardsAmountPerTime = null!;

    /// <summary>Where the friend lives; in its place may stand that a present is packed.</summary>
    [FromTemplate] private List<SceneObject> _home = [];
    [FromTemplate] private SceneObject _packed = null!;
    [FromTemplate] private Text _packedWords = null!;

    /// <summary>On the buttons: a gift or a statue.</summary>
    [FromTemplate] private List<Picture> _presents = [];
    [FromTemplate] private Sprite _gift = null!;
    [FromTemplate] private Sprite _card = null!;

    [FromTemplate] private TutorialInteractingElement _sendElement = null!;

    /// <summary>Where a present leaves from.</summary>
    [FromTemplate] public SceneObject hand { get; set; } = null!;


    public FriendElement Row { get; private set; } = null!;

    public void SetData(FriendElement row, FriendsListPopup window, bool isStatues, bool isRemoval)
    {
        var isOther = Row?.Friend.user_dbID != row.Friend.user_dbID;
        (Row, _window) = (row, window);
        foreach (var state in states)
        {
            state.SetActive(state.Name == row.State.ToString());
        }

        var isFriend = row.Friend.friendType == Account.FriendType.IngameFriend;
        _friendOnly.SetActive(isFriend);
        FBMark.SetActive(GameManager.account!.friends_out_account.Contains(row.Friend.user_dbID));
        if (isFriend && isOther)
        {
            _player.Show(row.Friend.user_dbID);
        }

        messagesCount.SetActive(row.GiftCount > 1);
        messagesText.Value = $"{row.GiftCount}";
        var packed = row.FindPacked(isStatues ? EEventType.gift_statues : EEventType.gift);
        _packed.SetActive(packed is not null);
        _packedWords.Key = packed;
        _home.ForEach(part => part.SetActive(packed is null));
        _given.SetActive(isStatues && packed is null);
        _presents.ForEach(icon => icon.Sprite = isStatues ? _card : _gift);
        cardsAmountPerTime.Value = $"{FriendElement.StatuesSent(row.Friend)}/{GameManager.gameSettings!.fl_send_card_amount_per_time}";
        ShowTime(GameManager.account!.getServerTime());
        if (isRemoval && !_removeButton.ActiveSelf)
        {
            Tween.Scale(_removeButton, 1, 0.2f).From(0.6f).Ease(Ease.OutBack);
        }

        _removeButton.SetActive(isRemoval);
    }

    /// <summary>How long the friend still has to wait; without a time, a present is on its way to him.</summary>
    public void ShowTime(ulong now)
    {
        if (Row.State != InboxType.FriendSendInactive)
        {
            return;
        }

        if (Row.FreeAt == 0)
        {
            inactiveTimer.SetKey("Friends/OnItsWay");
        }
        else
        {
            inactiveTimer.Value = EventTexts.TimeLeft((int)Math.Max(0, (long)(Row.FreeAt - now)));
        }
    }

    public void Open() => _window.OpenPresent(Row);

    public void Send()
    {
        if (TutorialInteractingElement.Lets(_sendElement))
        {
            _window.Send(this);
        }
    }

    /// <summary>Shows or hides the button that removes the friend.</summary>
    public void OpenDeleteElement() => _window.SwitchRemoval(Row.Friend.user_dbID);

    public void DelFriend() => _window.OpenAttentionPopup(Row.Friend.user_dbID);
}
