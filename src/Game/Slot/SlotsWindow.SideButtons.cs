/*
 * Decides when the buttons around the slot machine appear: daily bonus, quests, special offers,
 * spins for a video and the tournament. Most of these decisions depend on the GiftOutOfSpins
 * tutorial step and on level limits from the game settings. Two changes have to wait and run as
 * routines: a switch of the tournament reels, until the machine is free, and the next video offer,
 * until its time has come. Starting either routine again stops the one before, so the latest
 * request counts.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The buttons of other features around the machine.</summary>
public sealed partial class SlotsWindow : IAdsElement
{
    private const float AdsButtonSeconds = 0.175f;

    /// <summary>
    /// Kept so that a new request can stop the routine that still waits for an older one.
    /// </summary>
    private Routine? _waitForSpinning;
    private Routine? _waitForShowExtraSpin;

    public SceneObject? rootForTournamentButton { get; set; }

    /// <summary>There while the tournament's reels are.</summary>
    public TournamentsButton? tournamentButton { get; private set; }

    public DailyQuestButton? questButton { get; set; }

    public DailyBonusSlotButton? dailyBonusButton { get; set; }

    public IslandBonusButton? islandBonusButton { get; set; }

    /// <summary>Offers spins for a video.</summary>
    public SceneObject? spinsForAdsButton { get; set; }

    public HintElement? spinsForAdsButtonPointer { get; set; }

    public List<SpecialOfferIcon> specialOfferIcons { get; set; } = [];

    /// <summary>
    /// The stored level is one below the level that the limits in the settings are compared with: a
    /// stored 4 meets a limit of 5.
    /// </summary>
    private static int ShownLevel => GameManager.account!.level + 1;

    /// <param name="isGiftPopupOpened">The gift ends the primary tutorial: everything may show now.</param>
    public void CheckShowSlotElements(bool isGiftPopupOpened)
    {
        var menu = gameManager!.windowsManager?.bottomMenu;
        // Before the tutorial step is done, only the slot entry of the menu is made active, and
        // neither quests nor offers are looked at.
        if (!isGiftPopupOpened && !GameManager.account!.isFueCompleted(Account.GiftOutOfSpins))
        {
            dailyBonusButton?.Show(false);
            helperButton?.Object.SetActive(false);
            menu?.SetAllButtonsToBlockedState(true);
            menu?.SetToActiveStateByType(BottomMenuController.BottomMenuButtonTypes.SLOT);
            return;
        }

        // The flag is set once this block has run, so later calls skip it and refresh only quests
        // and offers. The gift popup forces the block again, because it unlocks what an earlier
        // call may have blocked.
        if (!_isFirstOpen || isGiftPopupOpened)
        {
            _isFirstOpen = true;
            dailyBonusButton?.Show(ShownLevel >= GameManager.gameSettings!.level_daily_bonus);
            helperButton?.Object.SetActive(true);
            helperButton?.Init(gameManager, gameManager.windowsManager);
            menu?.SetAllButtonsToBlockedState(false);
        }

        ShowQuestButton();
        ShowOffers(isGiftPopupOpened);
    }

    public void SetTimeLord(Account.TEnemy enemy) => timeLordBar?.SetTimeLord(enemy);

    public void SetTimeZorquil(ulong coins) => timeLordBar?.SetCoins(coins.ToString("n0", CultureInfo.CurrentCulture));

    public void UpdateDailyBonusButton(int old, int current)
    {
        // Reacts only to the level that meets the limit exactly: with a limit of 5, a current of 4
        // shows the button, while 3 or 5 changes nothing.
        if (current + 1 == GameManager.gameSettings!.level_daily_bonus && GameManager.account!.isFueCompleted(Account.GiftOutOfSpins))
        {
            dailyBonusButton?.Show(true);
        }
    }

    /// <summary>
    /// Unlike the daily bonus button, this one is set on every call: shown from the limit upwards
    /// and hidden below it or before the tutorial step is done.
    /// </summary>
    public void TryEnebleDQButton(int old, int current) =>
        questButton?.Show(current + 1 >= GameManager.gameSettings!.daily_quest_start_level_trigger && GameManager.account!.isFueCompleted(Account.GiftOutOfSpins));

    public void CheckShowQuestButton(bool isShow) =>
        questButton?.Show(isShow && ShownLevel >= GameManager.gameSettings!.daily_quest_start_level_trigger);

    public void InitDailyQuestButton() => questButton?.Init(gameManager!);

    /// <summary>The quests' button is there while the day has quests.</summary>
    public void ShowQuestButton() => questButton?.Show(GameManager.gameSettings is { daily_quest_enabled: true }
        && GameManager.account is { daily_quests.Count: > 0 } account
        && account.isFueCompleted(Account.GiftOutOfSpins)
        && DateTimeUtils.GetSecondsToEndOfDay(account.getServerTime()) > 0);

    /// <summary>
    /// forceShow skips only the tutorial check; without an account, settings, segment offers or a
    /// current offer nothing is shown. Icons already visible are not hidden here, which is why
    /// ChangeOffer does that first.
    /// </summary>
    public void ShowOffers(bool forceShow)
    {
        if (GameManager.account is not { } account
            || GameManager.gameSettings is not { } settings
            || (!forceShow && !account.isFueCompleted(Account.GiftOutOfSpins))
            || settings.GetCurrentSegmentOffers().Count == 0
            || settings.GetCurrentOffer() is not { } offer)
        {
            return;
        }

        switch (offer.so_type)
        {
            // Dynamic offers have no icon type of their own here and use the regular icon.
            case SpecialOfferType.Regular or SpecialOfferType.Dynamic:
                ShowOfferByType(SpecialOfferType.Regular);
                break;
            case SpecialOfferType.FirstTime:
                ShowOfferByType(SpecialOfferType.FirstTime);
                break;
            case SpecialOfferType.MothersDay:
                ShowOfferByType(SpecialOfferType.MothersDay);
                break;
        }
    }

    public void ShowOfferByType(SpecialOfferType type)
    {
        if (specialOfferIcons.Find(icon => icon.type == type) is { } icon)
        {
            // The list is filled before Show, so the icon has its offers when it appears.
            icon.offersList = GameManager.gameSettings!.GetCurrentChainOffers();
            icon.Show();
        }
    }

    public void ChangeOffer()
    {
        specialOfferIcons.ForEach(icon => icon.Hide());
        ShowOffers(forceShow: false);
    }

    /// <summary>Videos may be offered from now on, perhaps by another network.</summary>
    public void UpdateData()
    {
        Core.Instance.ADSController.placementsManager.SetPlacementToCompleteShow(PlacementType.out_of_spins_on_slot_placement);
        if (GameManager.account is { } account)
        {
            // Offered only while the spins do not cover comboButton: with 5 spins and a
            // comboButton of 10 it is asked to show, with 10 spins to hide.
            CheckForADSButton(account.spins < account.comboButton);
        }
    }

    public bool IsExtraSpinShown => spinsForAdsButton is { ActiveSelf: true };

    /// <summary>
    /// Requests that change nothing end early: hiding a hidden button or showing a visible one.
    /// Showing also needs the finished tutorial step and a source that has a video to offer for
    /// this placement.
    /// </summary>
    public void CheckForADSButton(bool isShow)
    {
        if (spinsForAdsButton is not { } button || (!isShow && !button.ActiveSelf))
        {
            return;
        }

        if (!isShow)
        {
            Tween.Kill(button);
            // The button is switched off only after it has shrunk, so IsExtraSpinShown stays true
            // until then.
            Tween.Scale(button, 0, AdsButtonSeconds).Ease(Ease.InBack).OnComplete(() => button.SetActive(false));
            return;
        }

        if (button.ActiveSelf
            || !GameManager.account!.isFueCompleted(Account.GiftOutOfSpins)
            || Core.Instance.ADSController.placementsManager.GetOfferedSource(PlacementType.out_of_spins_on_slot_placement) is null)
        {
            return;
        }

        Tween.Kill(button);
        button.SetActive(true);
        button.LocalScale = System.Numerics.Vector2.Zero;
        Tween.Scale(button, 1, AdsButtonSeconds).Ease(Ease.OutBack);
    }

    /// <summary>After a video: offers the next one when its time has come.</summary>
    public void StartExtraSpinRoutine()
    {
        _waitForShowExtraSpin?.Stop();
        _waitForShowExtraSpin = StartRoutine(WaitForShowExtraSpin());
    }

    /// <summary>A tournament has started or ended, or the player may take part only now.</summary>
    public void SetToTournament(bool isStart)
    {
        if (GameManager.account is { } account)
        {
            account.reqServerTime();
            if (isStart && Core.Instance.localStorage?.user is { } user)
            {
                user.lastTournamentID = account.current_tournament_id;
            }
        }

        // WaitForSpinning goes on only when a spin may start, so autospin is turned off before the
        // wait begins.
        spinButton?.DisableAutospin();
        _waitForSpinning?.Stop();
        _waitForSpinning = StartRoutine(WaitForSpinning(isStart));
    }

    /// <summary>
    /// Creates a new button without looking for an existing one, so callers make sure that
    /// tournamentButton is null first. Nothing happens without a current tournament, a button
    /// template or a root to put it under.
    /// </summary>
    public void CheckTournamentButton()
    {
        if (Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(GameManager.account!.current_tournament_type) is not { } tournament
            || tournament.GetTournamentsButton() is not { } template
            || rootForTournamentButton is null)
        {
            return;
        }

        tournamentButton = template.Instantiate<TournamentsButton>(rootForTournamentButton);
        tournamentButton.Init(gameManager!);
        tournamentButton.StartTimer();

        // It opens by itself, in the middle of the way back from the map or a raid.
        tournament.GetPopup(TournamentPopupType.LeaderBoard)?.Rehearse(Stage);
    }

    public void UpdateTournamentButton()
    {
        if (slotMachine.currentRailType == RailType.Event && tournamentButton is null)
        {
            CheckTournamentButton();
        }
    }

    public void DestroyTournamentButton()
    {
        tournamentButton?.Object.Destroy();
        // UpdateTournamentButton makes a new button only when this is null, and a symbol flight
        // that lands later checks it too.
        tournamentButton = null;
    }

    public void CheckShowTournament()
    {
        DestroyTournamentButton();
        var account = GameManager.account!;
        // Zero is ruled out first, because two ids of 0 would otherwise count as a match. Ids 7
        // and 7 start the tournament reels; 7 and 0, or 0 and 0, end them.
        SetToTournament(account.current_tournament_id != 0 && account.current_tournament_id == account.tournament_id);
    }

    protected override void OnDestroyed()
    {
        // The core may already be gone when the window is destroyed, and then there is nothing to
        // unsubscribe from.
        if (Core.HasInstance)
        {
            Core.Instance.ADSController.UnsubscribePlacementToUpdate(this);
        }
    }

    private IEnumerator<Wait> WaitForSpinning(bool isStart)
    {
        var gm = gameManager!;
        // Reels must not be exchanged in the middle of a spin, and the popup below needs its turn
        // as well. The account is checked on each pass because it may be missing for a while.
        yield return Wait.Until(() => GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true && gm.turns.MaySpin() && gm.turns.May(Act.Popup));
        // Cleared before SetSlotIcons so that the icons of the former reels do not stay in the
        // list.
        slotMachine.slotIcons.Clear();
        slotMachine.SetSlotIcons();
        if (isStart && slotMachine.currentRailType == RailType.Event)
        {
            // The program has slept from one race into the next: reels and button are still those of the last.
            slotMachine.SetRailsToRegular();
        }

        slotMachine.SetRails();
        if (isStart)
        {
            // Opened after SetRails, so the tournament's reels are already set when the popup
            // comes.
            gm.uiManager?.OpenPopupByType(PopupType.TournamentEvent);
        }
    }

    private IEnumerator<Wait> WaitForShowExtraSpin()
    {
        // Read once, before the loop; a later change of the time takes effect only through
        // StartExtraSpinRoutine.
        var next = Core.Instance.ADSController.placementsManager.GetTimeToNextShowADS(PlacementType.out_of_spins_on_slot_placement);
        while (GameManager.account is { } account)
        {
            // Compares server time once a second and needs it to be past the mark: with next at
            // 100, the routine goes on at 101. Without an account the loop ends and nothing is
            // offered.
            if ((long)account.getServerTime() > next)
            {
                // Checked only now, since the number of spins may have changed during the wait.
                // The routine ends either way and does not wait for the spins to run low.
                if (account.spins < account.comboButton)
                {
                    CheckForADSButton(true);
                }

                yield break;
            }

            yield return Wait.Seconds(1);
        }
    }
}
