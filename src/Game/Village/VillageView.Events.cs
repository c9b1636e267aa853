namespace Velmora.Game;

/// <summary>What the server's answers change in the village. These handlers run before those of the location shown.</summary>
public sealed partial class VillageView
{
    private void Register()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQBUILDINGUP, this, OnBuildingsValueChanged);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, this, OnRequestSuccess);
        Messages.Subscribe(MsgName.CURRENT_LOCATION_ID, this, OnLocationIDChanged);
    }

    private void OnBuildingsValueChanged(bool success, int buildingID, int stars)
    {
        _gameManager.LastBuildingUpgradeWasWrong = !success;
        if (success && GameManager.account is { } account
            && account.buildings.TrueForAll(building => !building.broken_flag && building.level >= account.GetCurrentBuildingsLevelCount()))
        {
            _gameManager.LastBuildingId = -1;
            GetNextLocation();
        }
    }

    /// <summary>After the last location of a world the map has something to offer.</summary>
    private void GetNextLocation() => _gameManager.hudManager?.notificationController?.SetWorlds();

    /// <summary>The player has travelled on: the map shows where to.</summary>
    private void OnRequestSuccess(bool success)
    {
        if (!success)
        {
            Log.Error("Something went wrong!!!!");
            (_gameManager.isReqSended, _gameManager.isMapWilBeOpen, _gameManager.isNeedToShowPopupsChain) = (false, false, true);
            return;
        }

        _gameManager.isReqSended = false;
        if (_windowsManager.GetWindow<MapWindow>() is { IsOpen: false } map)
        {
            map.IsOpeningNewElement = true;
            map._IsNewWorldOpen = false;
            map.wasOpenedAutomatically = true;
            _windowsManager.OpenWindow<MapWindow>(autoOpen: true);
        }
    }

    /// <summary>The server has moved the player: behind the portal when he asked for it, else at once.</summary>
    private void OnLocationIDChanged()
    {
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
