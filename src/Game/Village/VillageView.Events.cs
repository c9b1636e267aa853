namespace Velmora.Game;

/// <summary>What the server's answers change in the village. These handlers run before those of the location shown.</summary>
public sealed partial class VillageView
{
    private void Register()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQBUILDINGUP, this, OnBuildingsValueChanged);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQEXTRABUILDINGUP, this, OnExtraBuildingsValueChanged);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, this, OnRequestSuccess);
        Net.Event.registerOut(Events.ENTITYNET_onReloginBaseappSuccessfully, this, CatchUp);
        Messages.Subscribe(MsgName.CURRENT_LOCATION_ID, this, OnLocationIDChanged);
    }

    /// <summary>A travel, or its answer, may have been lost with the connection; the account's news follow within the second.</summary>
    private void CatchUp() => After(1, () =>
    {
        if (GameManager.account is not { } account || _windowsManager.transitionAnimation is { IsPlaying: true })
        {
            return;
        }

        if (account.ShownLocation != _wanted)
        {
            ShowView();
        }

        if (_gameManager.isMapWilBeOpen)
        {
            EndTravel();
        }
    });

    private void OnBuildingsValueChanged(bool success, int buildingID, int stars)
    {
        _gameManager.LastBuildingUpgradeWasWrong = !success;
        if (success && GameManager.account is { } account
            && account.buildings.TrueForAll(building => !building.broken_flag && building.level >= account.GetCurrentBuildingsLevelCount()))
        {
            GetNextLocation();
            _gameManager.rewardsManager?.WinIslandBonus();
        }
    }

    /// <summary>After the last location of a world the map has something to offer.</summary>
    private void GetNextLocation() => _gameManager.hudManager?.notificationController?.SetWorlds();

    private void OnExtraBuildingsValueChanged(bool success, int stars)
    {
        if (!success)
        {
            Log.Error("Can't upgrade building!");
            return;
        }

        HoldPages(true);
        StartRoutine(WaitForExtraBuildingGrades());
    }

    /// <summary>The new piece of the world's puzzle flies up, and the page of the puzzles takes it.</summary>
    private IEnumerator<Wait> WaitForExtraBuildingGrades()
    {
        yield return Wait.Seconds(1.8);
        var piece = Core.Instance.resourceManager.PrefabsData?.extraPuzzleAnimationPrefab?.Instantiate<ExtraPuzzleAnimation>(_gameManager.GetRootForPopups()!);
        piece?.ShowAnimation(LastExtraBuildingPosition);
        yield return Wait.Seconds(1.8);
        piece?.Object.Destroy();

        // Another building may be under repair: the pages stand still until it is done.
        yield return Wait.Until(() => _gameManager.turns.MayMove(ignoreBusy: true));
        if (GameManager.account!.isCurrentLocation())
        {
            _gameManager.hudManager?.ShowBottom(false);
        }
        else
        {
            _gameManager.hudManager?.HideAll();
        }

        _windowsManager.OpenTabByType(WindowsManager.States.Collections, ignorePopupOpened: true);
        if (_windowsManager.collectionsWindow is { } collections)
        {
            collections.isNeedAnim = true;
            collections.DeactivateButtons(false);
            collections.ClickOnPuzzlesButton();
        }
    }

    /// <summary>Until the new piece has led to the map, no page may be changed and no popup comes between.</summary>
    public void HoldPages(bool isHeld)
    {
        _windowsManager.bottomMenu?.SetAllButtonsToBlockedState(isHeld);
        _gameManager.turns.Set(Act.Press | Act.Swipe | Act.Popup, isHeld, this);
        if (!isHeld)
        {
            _windowsManager.collectionsWindow?.LeavePiece();
        }
    }

    /// <summary>The player has travelled on: the map shows where to.</summary>
    private void OnRequestSuccess(bool success)
    {
        if (success)
        {
            // Both news of the journey come in one frame, in either order: the portal is up before the journey ends.
            OnLocationIDChanged();
            _gameManager.EndJourney();
            _gameManager.OpenMap(isNewWorld: false, autoOpen: true);
            return;
        }

        Log.Error("Something went wrong!!!!");
        EndTravel();
    }

    /// <summary>The player stays where he is, free to try again.</summary>
    public void EndTravel()
    {
        _gameManager.EndJourney();
        HoldPages(false);
        if (_windowsManager.activeWindow is null)
        {
            _windowsManager.ShowHud();
        }
    }

    /// <summary>The server has moved the player: the village changes behind the portal when he asked for it, else at once.</summary>
    private void OnLocationIDChanged()
    {
        if (_windowsManager.transitionAnimation is { IsPlaying: true })
        {
            // It changes the village itself.
            return;
        }

        if (_gameManager.isReqSended)
        {
            _windowsManager.DoOpenWithAnim(isDown: false, isNeedAnim: true, ShowView, null);
        }
        else
        {
            ShowView();
        }
    }
}
