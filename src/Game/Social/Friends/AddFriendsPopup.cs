/*
 * Shows the player's own code for copying and sends a typed one to the server as a friend request.
 * AddFriend checks the length, sets _isAsked and asks; the answer comes back through AcceptCode,
 * which frees the button and closes the popup on success. OnInputValueChange draws the buttons
 * from the field's text and _isAsked, so it has to run whenever either changes. ShowEntry switches
 * between the two pages.
 */
namespace Velmora.Game;

/// <summary>Friends by code: the player's own to give away, and a page to enter somebody else's.</summary>
public sealed class AddFriendsPopup : Popup, IBotPlayed
{
    private Routine? show;

    /// <summary>The server has not said yet what became of a code.</summary>
    private bool _isAsked;

    [FromTemplate] private Text code = null!;
    [FromTemplate] private Text _copyWords = null!;
    [FromTemplate] private SceneObject basePanel = null!;
    [FromTemplate] private SceneObject _entryPanel = null!;
    [FromTemplate] private TextField field = null!;
    [FromTemplate] private SceneObject _clearButton = null!;
    [FromTemplate] private Button activeButton = null!;
    [FromTemplate] private Picture _activeFace = null!;

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ACCEPTCODE, this, AcceptCode);
        // News of the friends list also ends the wait for an answer.
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS, this, MayAskAgain);
        base.Init();
        // The code is the account's id written by IntToStr; AddFriend turns a typed one back with
        // StrToInt.
        code.Value = Account.IntToStr((long)GameManager.account!.dbid);
        field.Changed += _ => OnInputValueChange();
        field.Submitted += _ => AddFriend();
        BackInsert();
        OnInputValueChange();
    }

    public void Insert() => ShowEntry(true);

    public void BackInsert() => ShowEntry(false);

    public void ClickOnClearTextButton()
    {
        field.Value = "";
        field.Focus();
    }

    public void OnCopyMyCode()
    {
        Stage.Device.Clipboard.Text = code.Value;
        // Without the stop, an earlier routine would restore the label too soon: after copies at 0
        // and 1 second, at 1.5 instead of 2.5.
        show?.Stop();
        show = StartRoutine(SayCopied());
    }

    /// <summary>
    /// Submitting the field leads here without the button, so the length and the pending request
    /// are checked here as well.
    /// </summary>
    public void AddFriend()
    {
        var typed = field.Value.Trim();
        if (typed.Length != FriendCode.Length)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = new WrongeCodeState() });
        }
        else if (!_isAsked)
        {
            _isAsked = true;
            // Greys the button out before the request leaves.
            OnInputValueChange();

            // What is no code names nobody, and the server says so.
            GameManager.account!.friendInviteAccept((ulong)Account.StrToInt(typed));
        }
    }

    public void BotAction()
    {
        // The steps are equally likely: one in two on the first page, one in four while the entry
        // page is open.
        List<Action> steps = [Close, InsertAny];
        if (_entryPanel.IsActive)
        {
            steps.AddRange([BackInsert, AddFriend]);
        }

        steps[Random.Shared.Next(steps.Count)]();

        void InsertAny()
        {
            // The upper bound is exclusive, so the added 1 lets the highest id be drawn too.
            field.Value = Account.IntToStr(Random.Shared.NextInt64((long)GameManager.account!.max_accounts_dbid + 1));
            Insert();
        }
    }

    /// <summary>The session tells what went wrong.</summary>
    private void AcceptCode(InviteFLAceptCodes status, ulong dbid)
    {
        // Comes before the status is looked at, because a refusal must also let the player try
        // again.
        MayAskAgain();
        if (status == InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            var account = GameManager.account!;
            account.CompleteDailyQuest(QuestType.daily_quest_type_friend_invite);
            account.analyticsFriends(FriendsActionIDParam.add_friend);
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.SuccessfulSendPopup, new SuccessfullSendData(SendType.RequesSend), true);
            Close();
        }
    }

    private void MayAskAgain()
    {
        _isAsked = false;
        OnInputValueChange();
    }

    private void OnInputValueChange()
    {
        _clearButton.SetActive(field.Value.Length > 0);
        // Trimmed as in AddFriend, so spaces around a pasted code do not hide the button.
        activeButton.Object.SetActive(field.Value.Trim().Length == FriendCode.Length);
        activeButton.Interactable = !_isAsked;
        _activeFace.Grayscale = _isAsked;
    }

    private void ShowEntry(bool isShown)
    {
        basePanel.SetActive(!isShown);
        _entryPanel.SetActive(isShown);
        // Typing goes to the field only while its page is shown; null takes it away again.
        Stage.Input.Typing = isShown ? field : null;
    }

    private IEnumerator<Wait> SayCopied()
    {
        _copyWords.SetKey("Friends/Code.Copied");
        yield return Wait.Seconds(1.5);
        _copyWords.SetKey("Friends/Code.Copy");
    }
}
