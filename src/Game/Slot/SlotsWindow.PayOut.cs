namespace Velmora.Game;

/// <summary>What a finished spin brings, and what the player is pointed to next.</summary>
public sealed partial class SlotsWindow
{
    /// <summary>The reels stand: shows what they have brought.</summary>
    public void SetReward()
    {
        var isAuto = gameManager!.isAutoSpin;
        var isTriple = result.slot1 == result.slot2 && result.slot2 == result.slot3;
        var endsByItself = false;
        if (result.reward_type is not (ESlot.coin or ESlot.coin_pack or ESlot.attack or ESlot.loot)
            && GameManager.account!.HasWonCoins)
        {
            // A strike that was left open has been paid.
            CountWonCoins();
        }

        switch (result.reward_type)
        {
            case ESlot.coin or ESlot.coin_pack:
                endsByItself = result.reward_type == ESlot.coin_pack && isTriple;
                if (endsByItself && !isAuto)
                {
                    rewardsController?.ShowBigCoinsRewardEffect();
                }
                else
                {
                    rewardsController?.ActOut(result.reward_type);
                }

                rewardsController?.ShowCoinRewardAnimation(result.reward_count, isAuto);
                CountWonCoins();
                if (!endsByItself)
                {
                    RewardGettingIsCompleted();
                }

                break;
            case ESlot.shield:
                rewardsController?.ShowShieldRewardAnimation(isAuto);
                endsByItself = true;
                break;
            case ESlot.attack or ESlot.loot:
                rewardsController?.rewardNotification?.SetNotificationInfo(result.reward_type, result.reward_count);
                Strike();
                return;
            case ESlot.spin:
                rewardsController?.ShowSpinRewardAnimation(result.reward_count, isAuto);
                endsByItself = true;
                break;
            case ESlot.tournament when GameManager.account!.isFueCompleted(Account.GiftOutOfSpins):
                rewardsController?.ShowTournamentReward(result.reward_count, isAutospin: false);
                break;
            case ESlot.shield_energy:
                slotWindowIndicators?.ShowSpinButtonIndicator(result.reward_count, this, isAuto ? 0 : 2.25f, ShowSpins);
                rewardsController?.ShowShieldRewardAnimation(isAuto);
                endsByItself = true;
                break;
            case ESlot.nothing:
                RewardGettingIsCompleted();
                return;
        }

        rewardsController?.rewardNotification?.SetNotificationInfo(result.reward_type, result.reward_count);
        if (endsByItself && isAuto)
        {
            RewardGettingIsCompleted();
        }
    }

    /// <summary>The spin's pay-out is over.</summary>
    public void RewardGettingIsCompleted()
    {
        fuelBar?.FlyTargetIconToEnergybar(result.reward_type);
        CheckOutOfSpins();
        FUEManager.Instance.FUESettings.CheckCollectionsTutorialByCards(fromCollectionsWindow: false, needWait: true);
    }

    /// <summary>The player is back from the attack or raid that a spin has brought.</summary>
    public void EndStrike()
    {
        CountWonCoins();
        RewardGettingIsCompleted();
    }

    /// <summary>Lets the counters show all spins, the won ones too.</summary>
    public static void ShowSpins()
    {
        if (GameManager.account is { } account)
        {
            Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINS, account.spins, account.spins);
        }
    }

    /// <summary>Three hammers or three sacks lead to the target's village. Whoever is on his way elsewhere by now, or sees the map, is paid without it.</summary>
    private void Strike()
    {
        var isAttack = result.reward_type == ESlot.attack;
        var account = GameManager.account!;
        var windows = gameManager!.windowsManager!;
        if (windows is { currentState: WindowsManager.States.Slot, activeWindow: null } && (isAttack ? account.lastSpinResult.enemy is not null : account.timeLord is not null))
        {
            windows.SwitchState(isAttack ? WindowsManager.States.Attack : WindowsManager.States.Raid, isNeedAnim: true, null);
        }
    }

    /// <summary>
    /// Hands the coins won by spinning to the counter. A spin whose result was never shown (the connection was cut, the
    /// player had left the page) is counted with the next.
    /// </summary>
    private void CountWonCoins()
    {
        if (GameManager.account!.TakeWonCoins() is not { } change)
        {
            gameManager!.hudManager?.coins?.SetCoins();
            return;
        }

        var hud = gameManager!.hudManager;
        hud?.hudAnimations?.StreamCoins([.. slotMachine.Reels.Select(reel => reel.Object)], SlotRewardsController.FlyingCoinsFor(change.amount));
        After(HUDAnimations.StreamSeconds, () => hud?.coins?.SetCoinsChanged(change, false));
    }

    private void CheckOutOfSpins()
    {
        if (!gameManager!.turns.May(Act.Hint) || GameManager.account is not { } account)
        {
            return;
        }

        var hints = gameManager.windowsManager?.gameHintsManager;
        if (account.spins != 0 && account.spins >= account.comboButton)
        {
            spinButton?.TryShowPointer();
        }
        else if (account.isFueCompleted(Account.GiftOutOfSpins))
        {
            hints?.TryShowLowOnSpins();
        }
        else
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.GiftPopup, true);
        }

        hints?.CheckCanUpgradeAllBuildingsHint();
    }
}
