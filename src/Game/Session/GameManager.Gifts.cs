namespace Velmora.Game;

/// <summary>Gifts, results and new content that wait until the player has a moment.</summary>
public sealed partial class GameManager
{
    private Routine? _checkTournamentRewardPopup;
    private int _shownPrize;
    private Routine? _checkShowSupportRewardPopup;
    private Routine? _checkShowPushRewardPopup;
    private Routine? _waitForReturnToSlotOrVillage;

    /// <summary>The player has a moment on one of the pages where he plays.</summary>
    private bool IsAtRest => turns.IsQuiet
        && windowsManager is { gameHintsManager.currentHint: HintTypes.NONE, currentState: WindowsManager.States.Slot or WindowsManager.States.Village };

    private bool MayGive => IsAtRest && !isAutoSpin;

    public void CheckSupportGift()
    {
        if (account!.supportGifts.Count > 0)
        {
            SpawnSupportGiftNotification();
        }

        CanShowSupport();
    }

    /// <summary>Shows the next support gift when the player has a moment; with none left, their popup goes.</summary>
    public void CanShowSupport()
    {
        if (account!.supportGifts.Count == 0)
        {
            Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.SupportRewardPopup);
            return;
        }

        Restart(
            ref _checkShowSupportRewardPopup,
            () => MayGive,
            () => uiManager?.OpenPopup(GameUIEnum.SupportRewardPopup, autoOpen: true));
    }

    public void CheckPushGift()
    {
        if (account!.pushGifts.Count == 0)
        {
            // A link's gift has the same popup.
            if (GetRootForPopups()?.GetInChildren<WelcomeBackPopup>() is not { IsPushGift: false })
            {
                Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.WelcomeBackPopup);
            }

            return;
        }

        Restart(
            ref _checkShowPushRewardPopup,
            () => MayGive,
            () =>
            {
                if (PushGift() is { } gift)
                {
                    Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.WelcomeBackPopup, gift, true);
                }
            });
    }

    /// <summary>The prize of a finished race has not been shown yet in this session.</summary>
    public bool IsPrizeWaiting => account is { HasTournamentResult: true } && account.tournament_id != _shownPrize;

    public void TournamentReward()
    {
        if (account!.TournamentResult is null)
        {
            account.reqOldTournamentPlaceByID();
        }

        Restart(ref _checkTournamentRewardPopup, CanShowPrize, ShowPrize);

        bool CanShowPrize() => account!.TournamentResult is not null && MayGive && turns.MayOpenPopup(isSlot: true);

        void ShowPrize()
        {
            // The popups of the start may have shown it already.
            if (account!.HasTournamentResult)
            {
                _shownPrize = account.tournament_id;
                account.analyticsTournamentShowUp(isAuto: true, "TournamentRewardPopup", isOver: true);
                uiManager?.OpenTournamentPopup(GameUIEnum.TournamentRewardPopup, TournamentPopupType.Winner, account.tournament_type);
            }
        }
    }

    /// <summary>
    /// The server has content that is new to the player. When the start has not brought it, the session ends as soon as he has a
    /// moment, and a new one loads it.
    /// </summary>
    public void NewUpdateAvaliable(uint version)
    {
        if (version == core.environmentSettings.bundlesJSONVersion)
        {
            core.localStorage!.isBudleUpgrade = true;
            return;
        }

        Restart(
            ref _waitForReturnToSlotOrVillage,
            () => IsAtRest,
            () =>
            {
                Deregister();
                Messages.Send(MsgName.NEW_GAME_SETTINGS_AVALIABLE, true);
                core.StopAllRoutines();
            });
    }

    /// <summary>What the first of the player's gifts for coming back holds; null when the settings do not know it.</summary>
    internal static WelcomeBackPopupData? PushGift()
    {
        if (account?.pushGifts is not [var id, ..])
        {
            return null;
        }

        if (gameSettings?.push_rewards.Find(row => row.id == id) is not { } row)
        {
            Log.Error($"The settings do not know the push gift {id}; it is not shown.");
            return null;
        }

        return new WelcomeBackPopupData(-1, row.ureward, isPushGift: true);
    }

    private void Restart(ref Routine? running, Func<bool> condition, Action action)
    {
        running?.Stop();
        running = Start(WaitAndRun());

        IEnumerator<Wait> WaitAndRun()
        {
            yield return Wait.Until(() => account is null || (windowsManager is not null && condition()));
            if (account is not null)
            {
                action();
            }
        }
    }
}
