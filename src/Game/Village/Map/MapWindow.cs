namespace Velmora.Game;

/// <summary>The map of the worlds. It is made once for a session and stays.</summary>
public sealed class MapWindow : BuiltSoonWindow
{
    public bool IsOpeningNewElement { get; set; }

    /// <summary>It opens for a world that has just become free.</summary>
    public bool _IsNewWorldOpen { get; set; }

    public void SetManagers(WindowsManager? windowsManager, GameManager gm) => SetManager(gm);

    public void LoadMap()
    {
    }

    /// <summary>The level that the player has, or had, at a location: worlds count in the order in which they were opened.</summary>
    public static int GetLevelByWorldAndLoc(int worldID, int locID)
    {
        var worlds = GameManager.account?.worlds ?? [];
        var opened = worlds.Find(world => world.id == worldID).index_number;
        return worlds.Where(world => world.index_number > 0 && world.index_number < opened).Sum(world => world.location_count) + locID;
    }

    /// <summary>The name of the location that lies before a level, counted from 1.</summary>
    public static string GetLocationNameByLevel(int level)
    {
        var before = level - 1;
        var worlds = GameManager.gameSettings?.worlds ?? [];
        for (var world = 0; world < worlds.Count && before > 0; before -= worlds[world++].location.Count)
        {
            if (before <= worlds[world].location.Count)
            {
                return Stage.Current.Texts.Get($"W{world + 1}L{before}.Name");
            }
        }

        return "";
    }

    public void UpdateTemplatesLocalization()
    {
    }

    /// <summary>There is nothing left to play, and the player has been told.</summary>
    public bool endOfContentWasShowed { get; set; }

    /// <summary>The reward of a finished world.</summary>
    public void SetWorldCompleteReward(TReward reward) =>
        Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.RewardPopup, new RewardData(reward), true);

    public void ActivateInputBlocker(bool isShown)
    {
    }

    public void CloseBtn() => CloseWindow();

    public override void OpenWindow()
    {
        gameManager!.isNeedToShowPopupsChain = true;
        gameManager.hudManager?.HideAll();
        base.OpenWindow();
    }

    public override void CloseWindow()
    {
        gameManager!.isMapWilBeOpen = false;
        gameManager.windowsManager?.bottomMenu?.SetAllButtonsToBlockedState(false);
        Messages.Send(MsgName.INPUT_SET_CANT_SWIPE, false);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false);
        base.CloseWindow();
    }

    protected override void Leave(WindowsManager? windows) => windows?.LeaveWindow(this);
}
