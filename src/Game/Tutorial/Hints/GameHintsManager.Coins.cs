namespace Velmora.Game;

/// <summary>What the player's coins are enough for, and the hints that follow from it.</summary>
public sealed partial class GameHintsManager
{
    private const string LowOnCoinsShown = "low_on_coins_a_hint_show_number";
    private const string EnoughCoinsShown = "enough_coins_hint_show_number";

    /// <summary>After fewer spins the player has hardly begun.</summary>
    private const int FewSpins = 4;

    private Routine? _enoughCoinsWait;
    private int spinsCountForSlot;

    /// <summary>Since the player came to the village.</summary>
    private bool _lowOnCoinsAlreadyShowed;

    /// <summary>A pointer over the village button says that everything there can be afforded.</summary>
    public bool canUpgradeAllBuildingsIsActive { get; private set; }

    /// <summary>Every building with a next step, and what that costs.</summary>
    private static IEnumerable<(Account.TBuilding Building, ulong Price)> NextSteps =>
        (Player?.buildings ?? []).Where(building => building.NextPrice is not null).Select(building => (building, (ulong)building.NextPrice!));

    private static Preferences Preferences => Core.Instance.Stage.Device.Preferences;

    private bool MayRemindOfVillage =>
        GameManager.gameSettings is { } settings
        && Preferences.GetInt(EnoughCoinsShown) < settings.max_number_for_show_enough_coins_hint
        && Player?.spins < settings.enough_coins_hint_spins_value
        && !CheckOutOnCoins();

    /// <summary>The player's coins cover no building's next step.</summary>
    public bool CheckOutOnCoins() => !NextSteps.Any(step => step.Price <= Player!.coins);

    /// <summary>The same, and there is something to build.</summary>
    public bool NeedsCoins => NextSteps.Any() && CheckOutOnCoins();

    /// <summary>Whether the player's coins cover a building's next step.</summary>
    public bool CheckEnoghCoinsForBuilding(int buildingID) =>
        Player is { } account
        && windowsManager.villageView?.Location?.NextPrice(buildingID) is { } price
        && account.coins >= (ulong)price;

    /// <summary>The marks over the village's buildings tell anew what the player can pay.</summary>
    public void UpdateBuildingsUpgradeButtons() => windowsManager.villageView?.Location?.myBuildings.ForEach(building => building.CheckCanUpgrade());

    public void TryShowHintsAfterUpgradeBuilding()
    {
        if (!_lowOnCoinsAlreadyShowed && IsInFirstLocation && CheckOutOnCoins())
        {
            TryShowLowOnCoins();
        }
    }

    /// <summary>A hint is over that told the player to swipe. Only those he has seen to their end are counted.</summary>
    public void HideSwipeReminder()
    {
        var counter = currentHint switch
        {
            HintTypes.ENOUGH_COINS => EnoughCoinsShown,
            HintTypes.LOW_ON_COINS_A => LowOnCoinsShown,
            _ => null,
        };
        if (counter is not null)
        {
            Preferences.Set(counter, Preferences.GetInt(counter) + 1);
            SetCurrentHintToNone();
        }
    }

    /// <summary>At the machine: reminds a player whose spins run low that he can build, once he has been idle for a while.</summary>
    public void CheckEnoughCoinsHint()
    {
        if (IsOnSlot && IsInFirstLocation && MayRemindOfVillage)
        {
            _enoughCoinsWait?.Stop();
            _enoughCoinsWait = windowsManager.StartRoutine(RemindOfVillage());
        }
    }

    public void IncreaseSlotSpinsCount() => spinsCountForSlot += IsInFirstLocation && IsOnSlot ? 1 : 0;

    public void ResetSpinsCountForSlot() => spinsCountForSlot = 0;

    /// <summary>The player spins on although he could finish the whole village.</summary>
    public void CheckCanUpgradeAllBuildingsHint()
    {
        if (canUpgradeAllBuildingsIsActive || !IsInFirstLocation || !IsOnSlot || spinsCountForSlot <= FewSpins || !CheckEnoghtCoinsForAllBuildings())
        {
            return;
        }

        canUpgradeAllBuildingsIsActive = true;
        hintsElements.KeepIslandPointer();
        if (windowsManager.bottomMenu is { } menu)
        {
            menu.islandButtonMustBeActive = true;
            menu.SetToActiveStateByType(BottomMenuController.BottomMenuButtonTypes.ISLAND);
        }
    }

    public void HideCanUpgradeAllBuildingsHint()
    {
        if (canUpgradeAllBuildingsIsActive)
        {
            canUpgradeAllBuildingsIsActive = false;
            hintsElements.HideIslandPointer();
        }
    }

    public void CheckCloseSlots()
    {
        if (IsInFirstLocation)
        {
            _enoughCoinsWait?.Stop();
            HideCanUpgradeAllBuildingsHint();
        }
    }

    /// <summary>Everything that is left to build here.</summary>
    private static bool CheckEnoghtCoinsForAllBuildings()
    {
        var unfinished = NextSteps.Select(step => step.Building).ToList();
        var sum = unfinished.Sum(building => (building.RepairPrice ?? 0) + building.price.Skip((int)building.level).Sum(price => (long)price));
        return unfinished.Count > 0 && Player!.coins >= (ulong)sum;
    }

    /// <summary>Of two that cost the same, the later one.</summary>
    private static Account.TBuilding? GetCheapestBuilding() => NextSteps.Reverse().MinBy(step => step.Price).Building;

    private void CheckLowOnCoinsCases()
    {
        if (windowsManager.currentState != WindowsManager.States.Village)
        {
            return;
        }

        if (CheckOutOnCoins())
        {
            TryShowLowOnCoins();
        }
        else if (!CheckHintBlockers(HintTypes.BUILDING_UPGRADE)
            && GetCheapestBuilding() is { } cheapest
            && _pointedAt != (cheapest.id, cheapest.level)
            && windowsManager.villageView?.Location?.myBuildings.Find(building => building.BuildingID == cheapest.id)?.Mark is { } mark)
        {
            currentHint = HintTypes.BUILDING_UPGRADE;
            _pointedAt = (cheapest.id, cheapest.level);
            hintsElements.ShowLocationPointer(mark);
        }
    }

    private void TryShowLowOnCoins()
    {
        var hint = Player is { spins: > 0 } ? HintTypes.LOW_ON_COINS_A : HintTypes.LOW_ON_COINS_B;
        if (!NextSteps.Any()
            || CheckHintBlockers(hint)
            || (hint == HintTypes.LOW_ON_COINS_A && Preferences.GetInt(LowOnCoinsShown) >= GameManager.gameSettings!.max_number_for_show_low_on_coins_hint))
        {
            return;
        }

        _lowOnCoinsAlreadyShowed = true;
        currentHint = hint;
        hintsElements.ShowSwipeReminder();
    }

    private IEnumerator<Wait> RemindOfVillage()
    {
        while (MayRemindOfVillage)
        {
            yield return Wait.Seconds(GameManager.gameSettings!.enough_coins_hint_waiting_time);
            if (!IsOnSlot)
            {
                yield break;
            }

            if (MayRemindOfVillage && !CheckHintBlockers(HintTypes.ENOUGH_COINS))
            {
                currentHint = HintTypes.ENOUGH_COINS;
                hintsElements.ShowSwipeReminderLeft();
                yield break;
            }
        }
    }
}
