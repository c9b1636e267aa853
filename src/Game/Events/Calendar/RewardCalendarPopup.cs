using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// A reward for every day. Claiming flies today's card into an overlay that pays it out; on some days a gift from the progress bar
/// follows. The professor sees the player off.
/// </summary>
public sealed partial class RewardCalendarPopup : Popup
{
    /// <summary>Without an answer the button comes back.</summary>
    private const double LongestWait = 10;

    private const float FillSeconds = 0.5f;

    /// <summary>One for each day of the cycle.</summary>
    private List<RewardCalendarCard> dayCards = [];

    [FromTemplate] private Picture mainProgress = null!;
    [FromTemplate] private CalendarDayRewardPopup calendarDayRewardPopup = null!;
    [FromTemplate] private CalendarProfessorAnimation calendarProfessorAnimation = null!;
    [FromTemplate] private SceneObject _rootForAheadProfessorAnimation = null!;
    [FromTemplate] private SceneObject _claimButtonTR = null!;

    private bool rewardWasReceived;
    private bool _isAnswered;

    /// <summary>A claim found no answer: the player may leave without one.</summary>
    private bool _wasClaimLost;

    private Routine? _waitForAnswer;
    private Routine? _farewell;

    /// <summary>As they were when the player claimed: the account's own move on while the reward is shown.</summary>
    private int _today;

    private int _progress;
    private TReward? _giftReward;
    private Action? _completeRewardAction;

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, this, DrawRewardList);
        ReadProgress();
        SetCheckpoints();
        var week = GameManager.gameSettings!.rewards_calendar_weeks_progress;
        for (var i = 0; i < dayCards.Count; i++)
        {
            dayCards[i].Object.SetActive(i < week.Count);
            if (i < week.Count)
            {
                dayCards[i].SetTitle(i + 1);
                dayCards[i].Init(week[i].ureward);
            }
        }

        mainProgress.FillAmount = (float)_progress / Length;
        SetBoxesState();
        base.Init();
    }

    public override void Open()
    {
        Open(() =>
        {
            calendarProfessorAnimation.Object.SetActive(true);
            calendarProfessorAnimation.SetAppearAnimation();
        });
        for (var i = 0; i < dayCards.Count; i++)
        {
            if (i < _today)
            {
                dayCards[i].SetToFinished();
            }
            else
            {
                dayCards[i].SetToUnfinished();
            }
        }

        dayCards.ElementAtOrDefault(_today)?.SetToCurrent();
    }

    public void Claim()
    {
        if (rewardWasReceived || !IsSeen)
        {
            return;
        }

        rewardWasReceived = true;
        ReadProgress();
        HideClaimButton();
        GameManager.account?.reqIncRewardsCalendarProgress();
        _waitForAnswer = After(LongestWait, ShowClaimButton);
    }

    /// <summary>The cross claims too, so that nobody loses a day by it. Once all was given nobody has to wait for the professor's farewell.</summary>
    public void CloseByButton()
    {
        if (_farewell is { IsRunning: true } || (_wasClaimLost && !rewardWasReceived))
        {
            Close();
        }
        else
        {
            Claim();
        }
    }

    public void HideClaimButton()
    {
        Tween.Kill(_claimButtonTR);
        Tween.Scale(_claimButtonTR, 0, 0.25f).Ease(Ease.InBack).OnComplete(() => _claimButtonTR.SetActive(false));
    }

    /// <summary>The answer to the claim; any other list that arrives meanwhile belongs to somebody else.</summary>
    public void DrawRewardList(List<TReward> rewards, long rate)
    {
        if (!(rewardWasReceived || _wasClaimLost) || _isAnswered || rewards is [{ type: not SettingRewardType.weeks_reward_calendar }, ..])
        {
            return;
        }

        _waitForAnswer?.Stop();
        if (rewards.Count is 1 or 2)
        {
            // It may come after all, when the button is back.
            _isAnswered = rewardWasReceived = true;
            HideClaimButton();
            _giftReward = rewards.ElementAtOrDefault(1);
            _completeRewardAction = _giftReward is null ? CloseWithAnimation : ShowBigReward;
            ShowDayReward(rewards[0], rewards[0].elements.Count > 1);
        }
        else
        {
            ShowClaimButton();
        }

        GameManager.account?.analyticsReawrdCalendar(rewards);
    }

    public void ShowDayReward(TReward reward, bool isCapsule)
    {
        if (dayCards.ElementAtOrDefault(_today) is not { } card)
        {
            Log.Error($"The calendar has no card for day {_today + 1}; its reward is not shown.");
            _completeRewardAction?.Invoke();
            return;
        }

        var overlay = calendarDayRewardPopup;
        card.ShowFlyAnimationToRewardPosition(isCapsule ? overlay.GetRootForCapsuleCard() : overlay.GetRootForCommonCard(), () =>
        {
            overlay.SetData(reward, gameManager!, GoOn);
            overlay.SetCard(card.Object);
            overlay.Show();
        });
    }

    public void CloseWithAnimation() => _farewell = StartRoutine(WaitForCompletedCloseAnimation());

    public IEnumerator<Wait> WaitForCompletedCloseAnimation()
    {
        calendarProfessorAnimation.SetHappyAnimation();
        yield return Wait.Seconds(1.433);
        calendarProfessorAnimation.SetDisappearAnimation();
        yield return Wait.Seconds(1.35);
        SetProfessorAnimAhead();
        yield return Wait.Seconds(0.1);
        Close();
    }

    public void SetProfessorAnimAhead() => calendarProfessorAnimation.Object.SetParent(_rootForAheadProfessorAnimation);

    private static string Write(int number) => number.ToString(CultureInfo.CurrentCulture);

    private void ReadProgress()
    {
        var account = GameManager.account!;
        (_today, _progress) = (account.rewards_calendar_weeks_progress, account.rewards_calendar_progress);
    }

    private void ShowClaimButton()
    {
        (rewardWasReceived, _wasClaimLost) = (false, true);
        _claimButtonTR.SetActive(true);
        Tween.Kill(_claimButtonTR);
        Tween.Scale(_claimButtonTR, 1, 0.25f).Ease(Ease.OutBack);
    }

    /// <summary>The day's reward was seen: the bar takes its step before anything else happens.</summary>
    private void GoOn()
    {
        Tween.Fill(mainProgress, (float)(_progress + 1) / Length, FillSeconds);
        After(FillSeconds, () => _completeRewardAction?.Invoke());
    }
}
