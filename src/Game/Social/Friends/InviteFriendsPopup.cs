/*
 * Lets the player choose among Facebook friends who play but are not yet friends in the game, and
 * sends them invitations. Players gives the candidates, Chosen from the base class holds the
 * choice, and Draw keeps the mark for "all" in line with both. Sending reports the invitations,
 * completes the daily quest, shows a message and closes the popup.
 */
namespace Velmora.Game;

/// <summary>Friends of the social network who play already: they find the invitation in their news.</summary>
public sealed class InviteFriendsPopup : FriendChoicePopup
{
    [FromTemplate] private Text titleText = null!;
    [FromTemplate] private SceneObject _allChosen = null!;

    protected override IEnumerable<ulong> Players
    {
        get
        {
            var account = GameManager.account!;
            // Worked out on each use, so someone who has become a friend meanwhile is no longer
            // offered.
            return account.friends_out_account.Where(player => player != 0 && !account.inGameFriends.Exists(friend => friend.user_dbID == player)).Reverse();
        }
    }

    /// <summary>
    /// Depends on the candidates, not the choice: a press with nobody chosen is allowed and gets a
    /// message from OnSendInvites.
    /// </summary>
    protected override bool CanSend => Players.Any();

    /// <summary>
    /// All is true for an empty list, so Any keeps the mark off when there is nobody to choose.
    /// </summary>
    private bool isSelectedAll => Players.Any() && Players.All(Chosen.Contains);

    public override void Init()
    {
        base.Init();
        titleText.SetKey("UI/InviteFriendsListPopup.Title", Stage.Texts.Player(GameManager.account!.name));
    }

    public void OnSelectAll()
    {
        // Read before Clear, which would make it false and turn a press meant to deselect everyone
        // into selecting them again.
        var isAll = isSelectedAll;
        Chosen.Clear();
        if (!isAll)
        {
            Chosen.AddRange(Players);
        }

        Draw();
    }

    public void OnSendInvites()
    {
        if (Chosen.Count == 0)
        {
            Say(SendType.NoFriendsToInvite);
            return;
        }

        var account = GameManager.account!;
        account.analyticsFBInvite(account.fb_friends_count, Chosen.Count);
        account.reqSendInviteDBID(Chosen);
        account.CompleteDailyQuest(QuestType.daily_quest_type_friend_invite);
        Say(SendType.RequesSend);
        Close();

        static void Say(SendType what) =>
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.SuccessfulSendPopup, new SuccessfullSendData(what), true);
    }

    protected override void Draw()
    {
        base.Draw();
        _allChosen.SetActive(isSelectedAll);
    }
}
