namespace Velmora.Game;

/// <summary>The ways out of the map, and what waits behind them.</summary>
public sealed partial class MapWindow
{
    /// <summary>Seconds for which nothing hides the new place.</summary>
    internal const double FirstSight = 3;

    /// <summary>A new world has just been entered.</summary>
    private bool isWorldChange;

    /// <summary>Once a session is enough.</summary>
    private bool _hasAskedForRating;

    private HUDManager? Hud => gameManager?.hudManager;

    /// <summary>The back button: to where the player came from.</summary>
    public void CloseBtn()
    {
        if (_windowsManager.CantSwapWindow)
        {
            return;
        }

        // A new piece of a puzzle has led here over the collections' page, which is shut.
        if (_windowsManager.currentState == WindowsManager.States.Village
            || _windowsManager is { currentState: WindowsManager.States.Collections, collectionsWindow.IsOpen: false })
        {
            _windowsManager.SwitchState(WindowsManager.States.Village, isNeedAnim: true, CloseWindow);
        }
        else
        {
            _windowsManager.DoOpenWithAnim(isDown: true, isNeedAnim: true, null, CloseWindow);
        }
    }

    public override void CloseWindow()
    {
        if (!IsOpen)
        {
            return;
        }

        if (_windowsManager is { currentState: WindowsManager.States.Slot, slotsWindow: { IsOpen: false } slots })
        {
            slots.OpenWindow();
        }

        _windowsManager.ShowHud();
        if (_windowsManager.currentState == WindowsManager.States.Village)
        {
            FUEManager.Instance.FUESettings.StartCollectionsTutorial();
        }

        Leave();
        CheckShowHelperAfterClose();
        if (_windowsManager.villageView is { Location: null } village)
        {
            village.ShowView();
        }
    }

    /// <summary>From a dialogue over the map straight to the store.</summary>
    public void GoToStore() => _windowsManager.DoOpenWithAnim(isDown: false, isNeedAnim: true, null, () =>
    {
        Hud?.ShowAll();
        Leave();
        _windowsManager.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: false);
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, "return_for_puzzle", "location");
        Account.analyticsBankOpen(isChosen: true, "location", "return_for_puzzle");
    });

    /// <summary>The new world stands behind the clouds already: its village takes the map's place.</summary>
    private void LeaveForNewWorld()
    {
        (IsNewWorldOpen, _chosenWorld) = (false, null);
        _windowsManager.SwitchState(WindowsManager.States.Village, isNeedAnim: true, () =>
        {
            _templates[^1].TellWhatFollows();
            CloseWindow();
        });
    }

    private void Leave()
    {
        _showing?.Stop();
        ActivateInputBlocker(false);
        base.CloseWindow();
        _windowsManager.LeaveWindow(this);
        _windowsManager.bottomMenu?.ShowBottomMenu(true);

        // What a place left behind had yet to pay.
        RewardCoins.Count(gameManager);
    }

    /// <summary>The server has confirmed a travel. To a new world the clouds lead by themselves.</summary>
    private void ViewedChange()
    {
        if (_chosenWorld is not null)
        {
            return;
        }

        _windowsManager.SwitchState(WindowsManager.States.Village, isNeedAnim: true, CloseWindow);
    }

    private void CheckShowHelperAfterClose()
    {
        var tutorial = FUEManager.Instance;
        if (Account.IsFirstHelperOpened() && !tutorial.CheckFUECompleteByType(FUETypes.Helper))
        {
            tutorial.StartFUE(FUETypes.Helper);
            (IsNewWorldOpen, isWorldChange) = (false, false);
            return;
        }

        var isNewWorld = isWorldChange;
        if (isNewWorld)
        {
            (IsNewWorldOpen, isWorldChange) = (false, false);
            Messages.Send(MsgName.REMOVE_INGAME_NOTIFICATION, NotificationType.Map);
        }

        var isHelperNew = Account.IsHelperUnlocked();
        if (isHelperNew)
        {
            After(FirstSight, () => gameManager!.uiManager?.OpenWhenQuiet(GameUIEnum.NewHelperPopup));
        }

        if (isNewWorld || isHelperNew)
        {
            CheckRateUsPopup();
        }
    }

    private void CheckRateUsPopup() => AskForRating("World1", "World2", "World3", "World4");

    /// <summary>
    /// Asks for a rating, once all has been celebrated, at the first of some occasions that has not been used yet, and never again
    /// after one was given.
    /// </summary>
    public void AskForRating(params ReadOnlySpan<string> occasions)
    {
        var preferences = Stage.Device.Preferences;
        if (_hasAskedForRating || !gameManager!.turns.May(Act.Popup) || !RateUsPopup.IsWanted)
        {
            return;
        }

        foreach (var occasion in occasions)
        {
            if (preferences.GetInt(occasion) == 0)
            {
                _hasAskedForRating = true;
                preferences.Set(occasion, 1);
                gameManager.uiManager?.AskAtLeisure(GameUIEnum.RateTheGamePopup);
                return;
            }
        }
    }
}
