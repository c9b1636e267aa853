namespace Velmora.Game;

/// <summary>The way on from a finished location.</summary>
public sealed partial class GameManager
{
    private Journey? _journey;

    /// <summary>The next place was asked for, and the map will show the way: until then no spin begins and no popup comes by itself.</summary>
    public bool isMapWilBeOpen => _journey is not null;

    /// <summary>The player has asked for it himself.</summary>
    public bool isReqSended => _journey is { IsPlayers: true };

    /// <summary>Asks for the next location of the world; after the last one the map offers a new world.</summary>
    /// <returns>False when the map has opened.</returns>
    public bool TravelOn()
    {
        if (account!.IsLastLocation)
        {
            hudManager?.notificationController?.SetWorlds();
            OpenMap(isNewWorld: true, autoOpen: false);
            return false;
        }

        Depart(isPlayers: true);
        return true;
    }

    /// <summary>The answer is there, or none will come.</summary>
    public void EndJourney()
    {
        _journey?.Patience.Stop();
        _journey?.Hold.Dispose();
        _journey = null;
    }

    /// <summary>The village shop, pointing at the extra upgrade.</summary>
    public void OpenShopForExtra()
    {
        var (world, location) = account!.ShownLocation;
        if (account.IsPuzzleComplete(world, location))
        {
            // It was bought before the place was celebrated. Its piece has led to the page of the puzzles, and only from there the way goes on.
            windowsManager!.ShowHud();
            return;
        }

        // Buildings are only raised where the player sees them: the game may have opened with the map, or he with another window.
        windowsManager!.activeWindow?.CloseWindow();
        hudManager?.ShowTravelButton();
        if (windowsManager.currentState != WindowsManager.States.Village)
        {
            windowsManager.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        }

        Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.VillageShopPopup, new VillageShopIsFromReminderData(true), false);
    }

    /// <summary>The village shop, with a building's card chosen.</summary>
    public void OpenShopAt(MyBuilding building)
    {
        if (windowsManager is { villageView.NeedBlockInput: false })
        {
            CurrentSelectedBuildingID = building.BuildingID;
            hudManager?.villageShop?.OpenVillageShopPopup();
        }
    }

    /// <param name="isNewWorld">True: a new world is to be chosen. False: the next location is revealed.</param>
    public void OpenMap(bool isNewWorld, bool autoOpen)
    {
        var map = windowsManager!.GetWindow<MapWindow>();
        if (!map.IsOpen)
        {
            (map.IsNewWorldOpen, map.IsOpeningNewElement, map.wasOpenedAutomatically) = (isNewWorld, !isNewWorld, autoOpen);
            windowsManager.OpenWindow<MapWindow>(autoOpen);
        }
    }

    private void Depart(bool isPlayers)
    {
        EndJourney();
        _journey = new Journey(turns.Hold(Act.Spin | Act.Popup, this), Start(GiveUp()), isPlayers);
        account!.reqLevelUp();

        IEnumerator<Wait> GiveUp()
        {
            yield return Wait.RealSeconds(LongestAnswer);
            Log.Warning($"The server did not answer within {LongestAnswer} s whether the player travels on; he may ask again.");
            windowsManager?.villageView?.EndTravel();
        }
    }

    private sealed record Journey(IDisposable Hold, Routine Patience, bool IsPlayers);
}
