using System.Globalization;

namespace Velmora.Game;

/// <summary>The day's quests, and the gift for claiming all of them.</summary>
public sealed partial class DailyQuestPopup : Popup
{
    private const float ProgressSeconds = 0.35f;

    [FromTemplate] private SceneObject giftClosed = null!;
    [FromTemplate] private SceneObject giftOpened = null!;
    [FromTemplate] private BoxRewardInfo boxInfo = null!;
    [FromTemplate] private Template dailyQuestElementTemplate = null!;
    [FromTemplate] private SceneObject root = null!;
    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text mainProgressText = null!;
    [FromTemplate] private Picture slider = null!;
    [FromTemplate] private SceneObject _giftGlow = null!;

    /// <summary>Claims the gift; gone once it was taken.</summary>
    [FromTemplate] private SceneObject _giftButton = null!;
    [FromTemplate] private SceneObject _giftProgress = null!;
    [FromTemplate] private Text _giftText = null!;
    [FromTemplate] private ADSButton _adsButton = null!;

    /// <summary>In the order of the account's quests.</summary>
    private readonly List<DailyQuestElement> elementsCurrent = [];

    /// <summary>Rows whose replacement is on the way, the oldest first.</summary>
    private readonly List<DailyQuestElement> elementsToRefresh = [];

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATE_DAILYQUEST, this, UpdateQuest);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_INITIALIZE_DAILYQUESTS, this, NewQuests);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, DrawReward);
        InstantiateCurrentQuests();
        StartRoutine(TimerRoutine());
        gameManager?.windowsManager?.slotsWindow?.ShowQuestButton();
        base.Init();
    }

    public override void Open()
    {
        base.Open();
        _adsButton.Init(ShowADSReward);
    }

    public override void Close()
    {
        base.Close();
        gameManager?.windowsManager?.slotsWindow?.questButton?.CheckShowButtonEffect();
    }

    public void ClickOnInfoButton() => Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.DailyQuestInfoPopup, false);

    /// <summary>The gift for all quests.</summary>
    public void Claim() => GameManager.account?.reqUseDailyQuestMainProgress();

    /// <summary>A tap on the gift says what is in it.</summary>
    public void ShowRewardElement() => boxInfo.Toggle(GameManager.gameSettings?.reward_daily_quest.ureward, isRoundedCoins: true);

    /// <summary>For a row that asks for another quest.</summary>
    internal void Await(DailyQuestElement row) => elementsToRefresh.Add(row);

    internal bool IsAwaited(DailyQuestElement row) => elementsToRefresh.Contains(row);

    private void InstantiateCurrentQuests()
    {
        foreach (var quest in GameManager.account?.daily_quests ?? [])
        {
            var row = dailyQuestElementTemplate.Instantiate<DailyQuestElement>(root);
            elementsCurrent.Add(row);
            row.Init(quest, this);
        }

        SetClaimedToLastSubline();
        SetDailyQuestData();
    }

    private void SetClaimedToLastSubline()
    {
        foreach (var row in elementsCurrent.Where(row => row.IsClaimed))
        {
            row.Object.SetAsLastSibling();
        }
    }

    private void SetDailyQuestData()
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        var (claimed, all) = (account.GetCompletedQuestCount(), account.GetDailyQuestCount());
        if (claimed < all && Core.Instance.localStorage?.user is { lastQuestGiftDay: > 0 } user)
        {
            // One that was noted today has come after midnight, for the quests before these.
            user.lastQuestGiftDay = 0;
            user.SaveAll();
        }

        var isTaken = Core.Instance.localStorage?.user?.lastQuestGiftDay == account.getServerDay();
        var isWaiting = claimed >= all && !isTaken;
        giftClosed.SetActive(claimed < all);
        giftOpened.SetActive(claimed >= all);
        _giftGlow.SetActive(isWaiting);
        _giftButton.SetActive(isWaiting);
        _giftProgress.SetActive(!isWaiting);
        _giftText.Key = isTaken ? "UI/DailyQuestPopup.Taken" : "UI/DailyQuestPopup.All";
        mainProgressText.Value = string.Create(CultureInfo.CurrentCulture, $"{claimed}/{all}");
        Tween.Kill(slider);
        Tween.Fill(slider, (float)claimed / Math.Max(1, all), ProgressSeconds).Ease(Ease.Linear);
    }

    /// <summary>A whole new list: what the old one still waited for will not come.</summary>
    private void NewQuests()
    {
        elementsToRefresh.Clear();
        claimElements.Clear();
        foreach (var (row, quest) in elementsCurrent.Zip(GameManager.account!.daily_quests))
        {
            row.Init(quest, this);
        }

        SetClaimedToLastSubline();
        SetDailyQuestData();
    }

    private void UpdateQuest(Account.Quest quest)
    {
        if (quest.quest is null)
        {
            return;
        }

        // A new quest takes the row of the one it has replaced.
        var quests = GameManager.account!.daily_quests;
        var row = elementsCurrent.Find(row => row.questID == quest.quest_id)
            ?? elementsToRefresh.Find(row => !quests.Exists(known => known.quest_id == row.questID));
        if (row is not null)
        {
            if (row.questID != quest.quest_id || quest.Has(StatusMask.Completed))
            {
                elementsToRefresh.Remove(row);
            }

            row.Init(quest, this);
        }
    }

    private IEnumerator<Wait> TimerRoutine()
    {
        // Its day ends at the last second, which a look once a second can miss.
        var day = GameManager.account?.getServerDay();
        while (GameManager.account is { } account && account.getServerDay() == day && DateTimeUtils.GetSecondsToEndOfDay(account.getServerTime()) is > 0 and var left)
        {
            timer.Value = EventTexts.TimeLeft(left);
            yield return Wait.RealSeconds(1);
        }

        // One that opens in the day's last second is still to be kept by its manager.
        yield return Wait.NextFrame;
        Close();
    }
}
