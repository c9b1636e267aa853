namespace Velmora.Game;

/// <summary>How the game opens: tutorials, a finished location, the map, then the popups that come by themselves.</summary>
public sealed partial class GameManager
{
    private Routine? fbReminderTimer;

    /// <summary>It is time to suggest an account to a guest.</summary>
    public bool isTembricIDreminder { get; set; }

    /// <summary>The popups that open by themselves may come: the player is not about to leave a finished place.</summary>
    public bool isNeedToShowPopupsChain => !isMapWilBeOpen;

    public void CheckForReminder()
    {
        if (TembricId.CurrentAccount is { IsRegistered: true })
        {
            return;
        }

        fbReminderTimer?.Stop();
        if (!isTembricIDreminder)
        {
            fbReminderTimer = Start(TimerToShowFacebookReminder());
        }
    }

    /// <summary>Opens the map when the player has finished a world and a new one is free.</summary>
    public void CheckOpenMapAfterFUEInited()
    {
        if (account is not { } player || mapWindow is null || !player.IsLocationBuilt || !player.IsLastLocation)
        {
            return;
        }

        var passed = player.worlds.Count(world => world.flags.HasFlag(WorldsFlags.Passed));
        if (passed == player.worlds.Count && player.helpers.Count(helper => helper.status == 1) >= passed)
        {
            return;
        }

        mapWindow.IsNewWorldOpen = true;
        windowsManager!.OpenWindow<MapWindow>(autoOpen: true);
    }

    private IEnumerator<Wait> WaitFUEInitRoutine(Action? chain)
    {
        var tutorial = FUEManager.Instance;
        hudManager?.ActivateInputBlocker(false);
        tutorial.Init(this);
        if (!tutorial.IsPlaying())
        {
            tutorial.FUESettings.PlayPrimaryFUE();
        }

        CheckLocationComplete(account!);
        if (windowsManager!.currentState == WindowsManager.States.Slot)
        {
            tutorial.FUESettings.StartCollectionsTutorial();
            tutorial.FUESettings.StartFuelbarTutorial();
        }

        if (account is { isNewHelperUnlock: true } player && player.helpers.Count(helper => helper.status == 1) > 1)
        {
            // The program ended before he could introduce himself. The first one has a lesson for it.
            uiManager?.OpenWhenQuiet(GameUIEnum.NewHelperPopup);
        }

        CheckForReminder();
        ShowHints();
        yield return Wait.Until(() => turns.IsUncovered);
        if (!tutorial.IsPlaying())
        {
            CheckOpenMapAfterFUEInited();
        }

        yield return Wait.Until(() => turns.IsUncovered && isNeedToShowPopupsChain);
        chain?.Invoke();
    }

    /// <summary>A player who left a finished location without travelling on is taken there.</summary>
    private void CheckLocationComplete(Account player)
    {
        if (player.launch_counter < 2 || windowsManager!.currentState != WindowsManager.States.Slot)
        {
            return;
        }

        var tutorial = FUEManager.Instance;
        if (!player.IsLocationBuilt || player.IsLastLocation)
        {
            if (player.IsFirstHelperOpened() && !tutorial.CheckFUECompleteByType(FUETypes.Helper))
            {
                tutorial.StartFUE(FUETypes.Helper);
            }

            tutorial.FUESettings.CheckCollectionsTutorialByCards(fromCollectionsWindow: false, needWait: false);
            return;
        }

        windowsManager.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: false);
        if (player.IsPuzzleComplete(player.currentWorldId, player.currentLocationId))
        {
            Depart(isPlayers: false);
        }
        else
        {
            uiManager?.OpenPopup(GameUIEnum.CompleteLocationPopup, autoOpen: true);
        }
    }

    private void ShowHints()
    {
        if (!FUEManager.Instance.FUESettings.GiftPopupIsShowed())
        {
            windowsManager!.slotsWindow?.spinButton?.TryShowPointer();
            return;
        }

        windowsManager!.gameHintsManager.CheckOpenWindows();
        if (windowsManager.currentState == WindowsManager.States.Slot)
        {
            windowsManager.gameHintsManager.CheckSlotHints();
        }
    }

    private IEnumerator<Wait> TimerToShowFacebookReminder()
    {
        if (gameSettings!.fb_reminder_time is > 0 and var seconds)
        {
            yield return Wait.Seconds(seconds - 1);
            isTembricIDreminder = true;
        }
    }
}
