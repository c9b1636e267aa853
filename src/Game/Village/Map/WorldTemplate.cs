/*
 * Draws one world from the account's state and turns a tap on an island into a change of the
 * viewed location. Init sets up the islands once and hands over to Refresh, which can be called
 * again whenever the account has changed. The worlds share one visible plate through the window's
 * currentAvatar, so SetAvatarPos is the way to move it. A negative viewWorldId means that the
 * player views the current location and no visited one.
 */
namespace Velmora.Game;

/// <summary>One world on the map: an island for each location, and what a tap on it leads to.</summary>
public sealed partial class WorldTemplate : Behaviour
{
    private MapWindow window = null!;
    private GameManager _gameManager = null!;

    /// <summary>In the order of the locations.</summary>
    public List<IslandElement> IslandsElementsList { get; set; } = [];

    [FromTemplate] public WorldSelectorItem selectorItem { get; set; } = null!;

    /// <summary>Hides what comes after the newest world.</summary>
    [FromTemplate] public SceneObject _clouds { get; set; } = null!;

    /// <summary>Leads on to the next world.</summary>
    [FromTemplate] public SceneObject _stones { get; set; } = null!;

    [FromTemplate] public SceneObject _comingSoon { get; set; } = null!;

    public int worldId { get; private set; }

    private static Account Account => GameManager.account!;

    /// <summary>
    /// Looked up on each read, so that Refresh works with the account's present puzzles and not
    /// with those given to Init.
    /// </summary>
    private Account.TWorld World => Account.worlds.Find(world => world.id == worldId);

    private bool IsCurrent => worldId == Account.currentWorldId;

    public void Init(Account.TWorld world, MapWindow map, GameManager gameManager, bool isOpenNewLocation)
    {
        (worldId, window, _gameManager) = (world.id, map, gameManager);
        // Without a selector the item only shows picture and name: its button is off and its rays
        // are hidden.
        selectorItem.Init(world.id, map, null);
        for (var i = 0; i < IslandsElementsList.Count; i++)
        {
            IslandsElementsList[i].Init(world, i, SelectLocation);
        }

        // Comes last, since it needs worldId, the window and the islands set up above.
        Refresh(isOpenNewLocation);
    }

    public void Refresh(bool isOpenNewLocation)
    {
        _comingSoon.SetActive(IsCurrent && Account.worlds.TrueForAll(world => world.flags.HasFlag(WorldsFlags.Passed)));
        var world = World;
        // While a location is being opened, its island must still look closed. With
        // currentLocationId 3, reached is 2 and island 3 waits for its animation; with 0 it is -1,
        // so no island is active and the plate is not moved.
        var reached = Account.currentLocationId - (isOpenNewLocation ? 1 : 0);
        foreach (var island in IslandsElementsList)
        {
            island.SetPuzzle(world.puzzles?.Contains((short)island.locationIndex) == true);
            // Only the current world has islands still to be reached; those of other worlds are
            // all active.
            island.SetActive(!IsCurrent || island.locationIndex <= reached);
            if (MapWindow.LevelByLocationsDictionaryIsNotEmpty())
            {
                island.CheckShowHelperIcon();
            }
        }

        if (Account.viewWorldId == worldId)
        {
            SetAvatarPos(Account.viewLocationId);
        }
        else if (Account.viewWorldId < 0 && IsCurrent)
        {
            SetAvatarPos(reached);
        }

        // Starts after the islands and the plate show the old state, from which the animation sets
        // out.
        if (isOpenNewLocation && IsCurrent)
        {
            OpenNewLocation();
        }
    }

    public void SetAvatarPos(int location)
    {
        // During the tutorial the plate stays as it is, and a location without an island, such as
        // -1, is ignored.
        if (FUEManager.Instance.IsPlaying() || IslandsElementsList.ElementAtOrDefault(location) is not { } island)
        {
            return;
        }

        // Hidden first, as the old plate may belong to another world or be the very one shown
        // again below.
        window.currentAvatar?.Object.SetActive(false);
        window.currentAvatar = island.PlayerAvatar;
        island.PlayerAvatar.Object.LocalScale = new(1);
        island.PlayerAvatar.Show();
    }

    public void SetHelperIcons() => IslandsElementsList.ForEach(island => island.CheckShowHelperIcon());

    /// <summary>Shows the world as it will be: all islands in full colour, and no marks on them.</summary>
    public void DisableElementsInFUE()
    {
        foreach (var island in IslandsElementsList)
        {
            island.SetActive(true);
            island.HidePuzzle();
            island.ShowHelperIcon(false);
        }

        IslandsElementsList[0].PlayerAvatar.Object.SetActive(false);
    }

    public void EnableElementsAfterFUE()
    {
        // Passes false so that leaving the tutorial's view never starts the opening of an island.
        Refresh(isOpenNewLocation: false);
        IslandsElementsList[0].PlayerAvatar.Show();
    }

    public void UpdateLocalization()
    {
        IslandsElementsList.ForEach(island => island.UpdateIslandName());
        selectorItem.UpdateWorldNameText();
    }

    public void CheckClouds(int worldsCount, int worldNumber)
    {
        // worldNumber counts from 0: of 3 worlds, number 2 is the last and gets no stones. Its
        // clouds stay away while a new world is to be chosen.
        var isLast = worldNumber == worldsCount - 1;
        _stones.SetActive(!isLast);
        _clouds.SetActive(isLast && !window.IsNewWorldOpen);
    }

    private void SelectLocation(int id)
    {
        // The order of the cases matters: the shown location needs no request, and the current one
        // is asked for as -1, -1 before its puzzle is looked at. Only a tap on the shown location
        // closes the map here.
        var isThere = Account.ShownLocation == (worldId, id);
        if (isThere)
        {
            SetAvatarPos(id);
            window.CloseWindow();
            if (_gameManager.windowsManager is { } windows && windows.currentState != WindowsManager.States.Village)
            {
                windows.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: false);
            }
        }
        else if (IsCurrent && id == Account.currentLocationId)
        {
            Account.reqChangeViewWorld(-1, -1);
            SetAvatarPos(id);
        }
        else if (Account.IsPuzzleComplete(worldId, id))
        {
            Account.reqChangeViewWorld(worldId, id);
            SetAvatarPos(id);
        }
        else
        {
            // The puzzle here is not complete, so the popup comes first; it gets SetAvatarPos to
            // move the plate, which stays put until that is called.
            Messages.Send(
                MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.BackToOldWorldsPopup, new BackToOldWorldsData(worldId, id, SetAvatarPos), false);
        }
    }
}
