namespace Velmora.Game;

/// <summary>Which worlds the map shows, and the choice of the next.</summary>
public sealed partial class MapWindow
{
    /// <summary>Seconds after which the server's answer to the choice counts as lost.</summary>
    private const double LongestAnswer = 10;

    /// <summary>The level, from 0, that the player has or had at each location, in the order in which they were opened.</summary>
    private static Dictionary<(int World, int Location), int> _levelsByLocations = [];

    /// <summary>In the order in which they were opened.</summary>
    private readonly List<WorldTemplate> _templates = [];

    private WorldSelector? _worldSelector;

    /// <summary>From the player's choice until he is there.</summary>
    private int? _chosenWorld;

    private static Account Account => GameManager.account!;

    public static bool LevelByLocationsDictionaryIsNotEmpty() => _levelsByLocations.Count > 0;

    public static int GetLevelByWorldAndLoc(int worldID, int locID) => _levelsByLocations.GetValueOrDefault((worldID, locID));

    /// <summary>The name of the location whose completion leads to a level, counted from 1; empty when there is none.</summary>
    public static string GetLocationNameByLevel(int level)
    {
        foreach (var ((world, location), before) in _levelsByLocations)
        {
            if (before + 2 == level)
            {
                return MapPictures.IslandName(world, location);
            }
        }

        return "";
    }

    public List<WorldTemplate> GetTemplatesList() => _templates;

    /// <summary>Adds the worlds that are new since the last time, and brings the one being played up to date.</summary>
    public void LoadMap()
    {
        if (_worldSelector is not null && !Account.IsLastLocation)
        {
            // The choice was granted after all, when it had been given up.
            _worldSelector.Object.Destroy();
            (_worldSelector, IsNewWorldOpen) = (null, false);
        }

        var drawn = Account.worlds.Where(world => world.index_number > 0).OrderBy(world => world.index_number);
        var isFirst = _templates.Count == 0;
        foreach (var world in drawn.Where(world => !_templates.Exists(known => known.worldId == world.id)).ToList())
        {
            AddWorld(world, IsOpeningNewElement);
        }

        SetLevelByLocationDictionary();
        if (isFirst)
        {
            _templates.ForEach(world => world.SetHelperIcons());
        }
        else
        {
            var shown = Account.viewWorldId < 0 ? Account.currentWorldId : Account.viewWorldId;
            _templates.Find(world => world.worldId == shown)?.Refresh(IsOpeningNewElement);
        }

        CheckClouds();
        if (IsNewWorldOpen && _worldSelector is null)
        {
            OfferWorlds();
        }
    }

    /// <summary>There the journey goes, even if the news of an earlier one has yet to come.</summary>
    public void ChooseWorld(int id)
    {
        _chosenWorld = id;
        ActivateInputBlocker(true);
    }

    public void SelectWorld(int id)
    {
        var lastWorldID = Account.currentWorldId;
        Account.reqChangeWorld(id);
        Core.Instance.DownloadRuntimeBundlesTask.FetchAhead(Core.Instance.resourceManager.GetLocationBundleName(id, 0));
        AnalyticsMessages.Send(AnalyticsEvents.CompleteWorld, lastWorldID);
        _cloudsWindow.ShowCloudsWindow(true);
        _cloudsWindow.PlayCloudsCloseAnimation(() => StartRoutine(ChangeWorld(id)));
    }

    /// <summary>Behind the clouds; they open on the worlds to choose from when the server has not agreed.</summary>
    private IEnumerator<Wait> ChangeWorld(int id)
    {
        var until = Clock.RealNow + LongestAnswer;
        yield return Wait.Until(() => Account.currentWorldId == id || Clock.RealNow >= until);
        _worldSelector?.Object.Destroy();
        _worldSelector = null;
        if (Account.currentWorldId != id)
        {
            Log.Warning($"The server has not opened world {id}; the player may choose again.");
            _chosenWorld = null;
            OfferWorlds();
            _cloudsWindow.PlayCloudsOpenAnimation(() => ActivateInputBlocker(false));
            yield break;
        }

        AddWorld(Account.worlds.Find(world => world.id == id), isOpenNewLocation: false);
        SetLevelByLocationDictionary();
        _templates.ForEach(world => world.SetHelperIcons());
        CheckClouds();
        SetToCenteringOnActiveLocation();
        isWorldChange = true;
        _cloudsWindow.PlayCloudsOpenAnimation(LeaveForNewWorld);
    }

    private void AddWorld(Account.TWorld world, bool isOpenNewLocation)
    {
        const int Long = 13;
        var layout = worldTemplates[world.location_count == Long ? 0 : 1];
        var template = layout.Instantiate<WorldTemplate>(contentRect);
        template.Object.SetAsFirstSibling();
        _mapBackground.AddSky(world.id, _templates.Sum(below => below.Object.Size.Y));
        _templates.Add(template);
        template.Init(world, this, gameManager!, isOpenNewLocation);
    }

    private void SetLevelByLocationDictionary()
    {
        Dictionary<(int, int), int> levels = [];
        foreach (var world in _templates)
        {
            for (var location = 0; location < world.IslandsElementsList.Count; location++)
            {
                levels.TryAdd((world.worldId, location), levels.Count);
            }
        }

        _levelsByLocations = levels;
    }

    private void CheckClouds()
    {
        for (var i = 0; i < _templates.Count; i++)
        {
            _templates[i].CheckClouds(_templates.Count, i);
        }
    }

    /// <summary>The current world may still lack its mark: a broken building keeps it back, but not the player.</summary>
    private static bool CanBeNext(Account.TWorld world) => !world.flags.HasFlag(WorldsFlags.Passed) && world.id != Account.currentWorldId;

    /// <summary>Worlds are offered pack by pack.</summary>
    private void OfferWorlds()
    {
        var open = Account.worlds.FindAll(CanBeNext);
        var pack = Account.worlds.Find(world => world.id == Account.currentWorldId).packID;
        var offered = open.Where(world => world.packID <= pack).ToList();
        offered = offered.Count > 0 ? offered : [.. open.Where(world => world.packID <= pack + 1)];
        if (offered.Count == 0)
        {
            Account.reqChangeWorld(Account.currentWorldId);
            return;
        }

        _worldSelector = selectorTemplate.Instantiate<WorldSelector>(contentRect);
        _worldSelector.Object.SetAsFirstSibling();
        _worldSelector.Init(offered, this);
    }
}
