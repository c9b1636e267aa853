namespace Velmora.Game;

/// <summary>The primary chain: spinning, attack, raid, shields, the way back to the island, the bet, spinning automatically.</summary>
public sealed partial class FUESettings
{
    private static Account Account => GameManager.account!;

    /// <summary>The primary tutorial is over.</summary>
    public bool GiftPopupIsShowed() => GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true;

    /// <summary>Has learned it, or is beyond the first road and needs no lesson.</summary>
    public bool MayAutospin() => IsDone(FUETypes.Autospin) || GiftPopupIsShowed();

    /// <summary>A session opens: whoever is still on the first road goes on there.</summary>
    public void PlayPrimaryFUE()
    {
        if (!GiftPopupIsShowed() && !GoOn())
        {
            EndFirstRoad();
        }
    }

    /// <summary>Starts the first tutorial of the chain that the player has yet to see.</summary>
    /// <returns>Whether there was one.</returns>
    public bool GoOn()
    {
        if (NextInChain() is not { } next)
        {
            return false;
        }

        manager.StartFUE(next);
        return true;
    }

    /// <summary>The player has no need to be shown the way back to his island.</summary>
    public bool CheckCompletedSecondBuilding() =>
        Account is not { currentWorldId: 0, currentLocationId: 0 } || Account.buildings.Find(building => building.id == 2) is { level: >= 2 };

    public void CheckActionAfterCompleteFUE(FUETypes ended)
    {
        switch (ended)
        {
            case FUETypes.Base or FUETypes.Attack or FUETypes.Raid or FUETypes.Shields or FUETypes.IslandReturn or FUETypes.BetMultiplier:
                GoOn();
                break;
            case FUETypes.Autospin when !GoOn() && manager.wm.slotsWindow?.spinButton is { } button:
                button.ShowHoldForAutoSpinText(state: true, showForced: true);
                EndFirstRoad();
                break;
            case FUETypes.Fuelbar:
                manager.wm.slotsWindow?.isNextSpinAfterFuelbarFUE = true;
                break;
        }
    }

    /// <summary>All has been taught: the gift opens the whole game, however many of the first spins are left.</summary>
    private void EndFirstRoad()
    {
        if (!GiftPopupIsShowed() && IsDone(FUETypes.Autospin))
        {
            manager.StartRoutine(Give());
        }

        IEnumerator<Wait> Give()
        {
            yield return Wait.Until(() => GiftPopupIsShowed() || (!manager.IsPlaying() && manager.gm is { turns: { IsQuiet: true } turns } && turns.MayReward()));
            if (!GiftPopupIsShowed())
            {
                Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.GiftPopup, true);
            }
        }
    }

    private bool IsDone(FUETypes type) => manager.CheckFUECompleteByType(type);

    private FUETypes? NextInChain()
    {
        foreach (var type in new[] { FUETypes.Base, FUETypes.Attack, FUETypes.Raid })
        {
            if (!IsDone(type))
            {
                return type;
            }
        }

        if (!IsDone(FUETypes.Shields))
        {
            if (Account.spins >= Account.comboButton)
            {
                return FUETypes.Shields;
            }

            // Without spins nothing can be shown; the next session goes on.
            manager.SetFUEToComplete(FUETypes.Shields);
            return null;
        }

        if (!IsDone(FUETypes.IslandReturn))
        {
            if (!CheckCompletedSecondBuilding())
            {
                return FUETypes.IslandReturn;
            }

            manager.SetFUEToComplete(FUETypes.IslandReturn);
            manager.SetFUEToComplete(FUETypes.BetMultiplier);
        }

        return !IsDone(FUETypes.BetMultiplier) ? FUETypes.BetMultiplier
            : !IsDone(FUETypes.Autospin) ? FUETypes.Autospin
            : null;
    }
}
