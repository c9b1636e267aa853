/*
 * Shows one daily quest as a row and sends the player's claim or refresh to the server.
 * DailyQuestPopup calls Init when it creates the row and again whenever the quest changes or
 * another takes its place, so Init must be repeatable. Claim and Refresh first enter the row in
 * one of the popup's waiting lists and then send the request. The answers reach the popup, which
 * finds the row through those lists or by questID.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>One quest on its popup: what to do, how far it is, what it pays.</summary>
public sealed class DailyQuestElement : Behaviour
{
    /// <summary>Looks of a quest that goes on, and of one that is over.</summary>
    [FromTemplate] private CanvasGroup activeBack = null!;
    [FromTemplate] private CanvasGroup activeBackSlot = null!;
    [FromTemplate] private CanvasGroup activeProgressBar = null!;
    [FromTemplate] private CanvasGroup completeBack = null!;
    [FromTemplate] private CanvasGroup completeBackSlot = null!;
    [FromTemplate] private CanvasGroup completeProgressBar = null!;

    [FromTemplate] private Picture iconType = null!;
    [FromTemplate] private Text description = null!;
    [FromTemplate] private SceneObject progress = null!;
    [FromTemplate] private Picture slider = null!;
    [FromTemplate] private Text sliderText = null!;
    [FromTemplate] private SceneObject refreshButton = null!;
    [FromTemplate] private CanvasGroup rewardPanel = null!;
    [FromTemplate] private CanvasGroup claimButton = null!;
    [FromTemplate] private CanvasGroup checkmark = null!;
    [FromTemplate] private Picture rewardIcon = null!;
    [FromTemplate] private Text rewardCountText = null!;
    [FromTemplate] private Picture claimRewardIcon = null!;
    [FromTemplate] private Text claimRewardCountText = null!;

    /// <summary>Coins, spins.</summary>
    private List<Sprite> iconSpriteList = [];

    /// <summary>
    /// Init sets both fields; questID and IsClaimed fail on a row that has not been through it.
    /// </summary>
    private DailyQuestPopup _popup = null!;
    private Account.Quest quest = null!;

    public byte questID => quest.quest_id;

    public bool IsClaimed => quest.Has(StatusMask.Claimed);

    /// <summary>Where the reward comes from.</summary>
    public SceneObject ClaimButton => claimButton.Object;

    private bool CanClaim => quest.Has(StatusMask.Completed) && !IsClaimed;

    public void Init(Account.Quest shown, DailyQuestPopup popup)
    {
        (quest, _popup) = (shown, popup);
        // Without its settings row a quest keeps the reward, icon and texts shown before, and only
        // its status is redrawn.
        if (shown.quest is { } row)
        {
            ShowReward(row.ureward);
            iconType.Sprite = Core.Instance.resourceManager.GraphicData?.DailyQuestData?.GetQuestIcon((int)row.type) ?? iconType.Sprite;
            description.Value = QuestTexts.Get(row) ?? "";
            ShowProgress(row);
        }

        ShowStatus();
    }

    public void Claim()
    {
        // The order matters: TryAwaitReward enters the row in the popup's list, so a quest that
        // can't be claimed must be turned away before it. A second tap is refused while the reward
        // is on its way.
        if (CanClaim && _popup.TryAwaitReward(this))
        {
            Ask(StatusMask.Claimed, Account.DQAction.Claim);
        }
    }

    /// <summary>Asks for another quest in this one's place.</summary>
    public void Refresh()
    {
        // Entered before the request goes out, because ShowStatus asks IsAwaited: a redraw in the
        // meantime then keeps the refresh button hidden.
        _popup.Await(this);
        refreshButton.SetActive(false);
        Ask(StatusMask.Refresh, Account.DQAction.Refresh);
    }

    private void Ask(StatusMask operation, Account.DQAction action)
    {
        GameManager.account?.reqUseDailyQuest(questID, operation);
        GameManager.account?.analyticsDailyTask(quest, action);
    }

    private void ShowReward(UReward reward)
    {
        // Only one kind is shown, spins before coins; with neither, the icons and counts stay as
        // they were.
        if (reward.spins > 0)
        {
            Show(1, (ulong)reward.spins);
        }
        else if (reward.coins != 0)
        {
            Show(0, reward.CoinsAmount);
        }

        void Show(int picture, ulong amount)
        {
            rewardIcon.Sprite = claimRewardIcon.Sprite = iconSpriteList[picture];
            rewardCountText.Value = claimRewardCountText.Value = amount.ToString("n0", CultureInfo.CurrentCulture);
        }
    }

    private void ShowProgress(Daily_quest row)
    {
        progress.SetActive(row.sub_type == QuestSubType.Fill);
        // Progress beyond the goal is cut off: 12 of 10 reads 10/10 with a full bar, and 3 of 4
        // fills 0.75.
        var done = Math.Min(quest.amount, row.param1);
        // The divisor is at least 1, so a goal of zero does not divide by zero.
        slider.FillAmount = (float)done / Math.Max(1, row.param1);
        sliderText.Value = string.Create(CultureInfo.CurrentCulture, $"{done:n0}/{row.param1:n0}");
    }

    private void ShowStatus()
    {
        // The finished look depends on the claim, not on completion: a completed quest that is
        // still unclaimed keeps the active look and gets the claim button.
        activeBack.Alpha = activeBackSlot.Alpha = activeProgressBar.Alpha = rewardPanel.Alpha = IsClaimed ? 0 : 1;
        completeBack.Alpha = completeBackSlot.Alpha = completeProgressBar.Alpha = checkmark.Alpha = IsClaimed ? 1 : 0;
        claimButton.Show(CanClaim);
        refreshButton.SetActive(!quest.Has(StatusMask.Completed | StatusMask.Claimed | StatusMask.Refresh) && !_popup.IsAwaited(this));
    }
}
