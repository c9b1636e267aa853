namespace Velmora.Game;

/// <summary>The popups that open by themselves once the game is open: the most useful first, the others after some play.</summary>
public sealed partial class GameUIManager
{
    /// <summary>Seconds that a player who comes back has the machine to himself.</summary>
    public const double FirstStartPopup = 5;

    /// <summary>Seconds of play between two gifts that wait for the player. News leave him more.</summary>
    public const double PauseBetweenStartPopups = 45;

    /// <summary>After midnight the server tells what the new day brings.</summary>
    private const double SecondsOfNews = 3;

    private Routine? _startPopups;
    private Routine? _newDays;
    private Routine? _offersInTurn;
    private double _nextStartPopup;

    /// <summary>How many are due and wait for the player to pause.</summary>
    private int _waitForMoment;

    /// <summary>One opened by itself, and not all popups have closed since.</summary>
    private bool _isStartPopupOpen;

    public void ShowPopups()
    {
        List<ConditionDatabase> ready = [.. (Core.Instance.resourceManager.StartPopupsData?.popups ?? []).Where(IsReady)];
        _nextStartPopup = Math.Max(_nextStartPopup, Clock.RealNow + FirstStartPopup);
        _nextNews = Math.Max(_nextNews, Clock.RealNow + PauseBeforeNews);
        _startPopups?.Stop();
        _startPopups = StartRoutine(ShowInTurn(ready));
        _newDays ??= StartRoutine(AskEachDay());
    }

    public void OpenPopupByType(PopupType type)
    {
        switch (type)
        {
            case PopupType.MissingResource:
                OpenWhenQuiet(GameUIEnum.MissingResourcesRewardPopup);
                break;
            case PopupType.SupportGift:
                OpenWhenQuiet(GameUIEnum.SupportRewardPopup);
                break;
            case PopupType.FriendRequest:
                OpenWhenQuiet(GameUIEnum.FriendRequestPopup);
                break;
            case PopupType.SpecialOffer:
                _offersInTurn?.Stop();
                _offersInTurn = StartRoutine(ShowSpecialOffersInTurn());
                break;
            case PopupType.DailyQuest:
                OpenWhenQuiet(GameUIEnum.DailyQuestPopup, isSlot: true);
                break;
            case PopupType.UpdateGame:
                OpenWhenQuiet(GameUIEnum.UpdateRewardPopup);
                break;
            case PopupType.RewardCalendar:
                OpenWhenQuiet(GameUIEnum.RewardsCalendarPopup);
                break;
            case PopupType.Inbox:
                OpenWhenQuiet(GameUIEnum.InboxPopup);
                break;
            case PopupType.ConnectFB:
                OpenWhenQuiet(GameUIEnum.ConnectViaFacebookPopup);
                break;
            case PopupType.TournamentEvent:
                Announce(
                    GameUIEnum.TournamentEventPopup,
                    () => GameManager.account?.current_tournament_id,
                    () => OpenTournament(GameUIEnum.TournamentEventPopup, TournamentPopupType.Event, -1),
                    isSlot: true);
                break;
            case PopupType.TournamentReward:
                StartRoutine(WaitForPopupCanShow(
                    isSlot: true,
                    () => OpenTournament(GameUIEnum.TournamentRewardPopup, TournamentPopupType.Winner, GameManager.account!.tournament_type)));
                break;
            case PopupType.Comics:
                OpenWhenQuiet(GameUIEnum.CalendarComicPopup);
                break;
            case PopupType.Refferals:
                OpenWhenQuiet(GameUIEnum.AddFriendsNewFriendPopup);
                break;
            case PopupType.InviteReminder:
                OpenWhenQuiet(GameUIEnum.InviteFriendPopup);
                break;
            case PopupType.TournamentLeaderBoard:
                AskAtLeisure(
                    GameUIEnum.TournamentLeaderboardPopup,
                    () => OpenTournament(GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard, -1),
                    isSlot: true);
                break;
            case PopupType.Coupon:
                StartRoutine(WaitForPopupCanShow(isSlot: false, () =>
                {
                    GameManager.couponController?.UpdateCouponData();
                    OpenPopup(GameUIEnum.StoreCouponPopup, autoOpen: true);
                }));
                break;
            case PopupType.IslandBonus:
                Announce(
                    GameUIEnum.CompleteIslandEventInfoPopup,
                    () => GameManager.gameSettings?.GetActivatedIslandBonusEvent()?.id,
                    () => OpenPopup(GameUIEnum.CompleteIslandEventInfoPopup, autoOpen: true));
                break;
            case PopupType.IslandBonusEnd:
                AskAtLeisure(GameUIEnum.CompleteIslandEventTimeUpPopup, () =>
                {
                    // It may have been settled in the minutes since.
                    if (GameSettings.IslandState is { isActivated: true, isReward: false })
                    {
                        OpenPopup(GameUIEnum.CompleteIslandEventTimeUpPopup, autoOpen: true);
                    }
                });
                break;
            case PopupType.IslandBonusReward:
                OpenWhenQuiet(GameUIEnum.CompleteIslandEventRewardPopup);
                break;
            case PopupType.WelcomeBack:
                StartRoutine(WaitForPopupCanShow(isSlot: false, () =>
                {
                    if (GameManager.PushGift() is { } gift)
                    {
                        OpenPopupWithParameters(GameUIEnum.WelcomeBackPopup, gift, autoOpen: true);
                    }
                }));
                break;
            case PopupType.ConnectTembricIDReward:
                OpenWhenQuiet(GameUIEnum.FacebookConnectedPopup);
                break;
            case PopupType.RefferalsOwnerReward:
                OpenWhenQuiet(GameUIEnum.AddFriendsRewardPopup);
                break;
        }
    }

    /// <summary>Waits for a quiet moment on the slot screen, or there or in the village.</summary>
    public IEnumerator<Wait> WaitForPopupCanShow(bool isSlot, Action onComplete)
    {
        _waitForMoment++;
        do
        {
            if (!IsFree())
            {
                yield return Wait.Until(IsFree);
            }

            // The machine waits, too: there would be no such moment for a player who spins on at once.
            using var machine = _gm!.turns.Hold(Act.Spin, this);
            yield return Wait.RealSeconds(0.2);
        }
        while (!IsFree()); // The player may have pressed something else meanwhile.

        _waitForMoment--;
        onComplete();
        if (IsPopupOpened())
        {
            _isStartPopupOpen = true;
            _nextStartPopup = Clock.RealNow + PauseBetweenStartPopups;
            LetPlay();
        }

        bool IsFree() => _gm?.turns.MayOpenPopup(isSlot) == true;
    }

    private static bool IsForSlot(PopupType type) =>
        type is PopupType.DailyQuest or PopupType.TournamentEvent or PopupType.TournamentReward or PopupType.TournamentLeaderBoard;

    /// <summary>The player gets something, or learns who has sent it; the others can wait longer.</summary>
    private static bool IsGift(PopupType type) => type is not (PopupType.SpecialOffer or PopupType.DailyQuest or PopupType.Inbox or PopupType.TournamentEvent
        or PopupType.Coupon or PopupType.IslandBonus or PopupType.IslandBonusEnd);

    private bool CanShow(ConditionDatabase entry) =>
        (IsGift(entry.type) ? Clock.RealNow >= _nextStartPopup : MayTellNews) && _gm?.turns.MayOpenPopup(IsForSlot(entry.type)) == true;

    /// <summary>Every condition is asked: some of them act when they are.</summary>
    private static bool IsReady(ConditionDatabase entry) => entry.conditions.Count(condition => !condition.IsReady()) == 0;

    /// <summary>A game that is left open has its calendar and the day's films, too.</summary>
    private IEnumerator<Wait> AskEachDay()
    {
        while (true)
        {
            var day = GameManager.account!.getServerDay();
            yield return Wait.Until(() => GameManager.account?.getServerDay() > day);
            Core.Instance.ADSController.ResetPlacementsImpressionsNumber(force: false);
            Core.Instance.ADSController.UpdateADSData();
            yield return Wait.RealSeconds(SecondsOfNews);
            ShowPopups();
        }
    }

    private IEnumerator<Wait> ShowInTurn(List<ConditionDatabase> waiting)
    {
        while (waiting.Count > 0)
        {
            yield return Wait.Until(() => _waitForMoment == 0 && waiting.Exists(entry => CanShow(entry)));
            var next = waiting.Find(entry => CanShow(entry))!;
            waiting.Remove(next);

            // Minutes may have passed: what was due at the start may be settled, or over.
            if (IsReady(next))
            {
                OpenPopupByType(next.type);
            }
        }
    }

    private static bool IsWin(GameUIEnum type) => type is GameUIEnum.AttackRewardPopup or GameUIEnum.AttackRewardBlockPopup
        or GameUIEnum.RaidBigRewardPopup or GameUIEnum.RaidRegularRewardPopup or GameUIEnum.GiftRewardPopup or GameUIEnum.RewardPopup or GameUIEnum.SlotFuelBarRewardPopup;

    /// <summary>A popup has closed. Only those that nobody asked for keep the next ones back for long: gifts wait among them.</summary>
    private void CountPause(GameUIEnum closed)
    {
        // The comic ends with the calendar, which comes next.
        _nextStartPopup = closed == GameUIEnum.CalendarComicPopup
            ? Clock.RealNow
            : Math.Max(_nextStartPopup, Clock.RealNow + (_isStartPopupOpen ? PauseBetweenStartPopups : FirstStartPopup));

        // Wins at the machine come every twenty seconds: after a long pause for each, there would never be any news.
        _nextNews = Math.Max(_nextNews, Clock.RealNow + (_isStartPopupOpen ? PauseBetweenNews : IsWin(closed) ? FirstStartPopup : PauseBeforeNews));
        _isStartPopupOpen &= _openedPopups.Count > 0;
    }

    public void OpenWhenQuiet(GameUIEnum type, bool isSlot = false) =>
        StartRoutine(WaitForPopupCanShow(isSlot, () => OpenPopup(type, autoOpen: true)));

    public void OpenWhenQuiet(GameUIEnum type, IPopupData data) =>
        StartRoutine(WaitForPopupCanShow(isSlot: false, () => OpenPopupWithParameters(type, data, autoOpen: true)));

    private void OpenTournament(GameUIEnum key, TournamentPopupType kind, int type)
    {
        GameManager.account!.analyticsTournamentShowUp(isAuto: true, key.ToString(), isOver: type >= 0);
        OpenTournamentPopup(key, kind, type);
    }

    /// <param name="news">Tells one race or bonus from the next; null when there is none.</param>
    private void Announce(GameUIEnum type, Func<int?> news, Action open, bool isSlot = false)
    {
        if (news() is not { } now || _told.Contains((type, now)))
        {
            return;
        }

        AskAtLeisure(
            type,
            () =>
            {
                if (news() is { } id && _told.Add((type, id)))
                {
                    open();
                }
            },
            isSlot);
    }
}
