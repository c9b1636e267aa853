namespace Velmora.Game;

/// <summary>Data of pictures for the village, the map and the collections.</summary>
public sealed class GraphicDataManager
{
    private readonly ResourceManager _resources = Core.Instance.resourceManager;
    private readonly WindowsManager? _windowsManager = Core.Instance.Stage.Root.GetInChildren<WindowsManager>();
    private CollectionsData? _collectionsData;
    private DailyQuestsData? _dailyQuestData;
    private AvatarsData? _avatarsData;
    private PuzzleBackgroundsDatabase? _puzzleBackgrounds;
    private int _worldId;
    private int _locId;

    public CollectionsData? CollectionsData => _collectionsData ??= _resources.GetResource<CollectionsData>("CollectionsData");

    public DailyQuestsData? DailyQuestData => _dailyQuestData ??= _resources.GetResource<DailyQuestsData>("DailyQuestsData");

    public AvatarsData? AvatarsData => _avatarsData ??= _resources.GetResource<AvatarsData>("AvatarsData");

    public PuzzleBackgroundsDatabase? PuzzleBackgrounds => _puzzleBackgrounds ??= Setting<PuzzleBackgroundsDatabase>("PuzzleBackgroundsDatabase");

    /// <summary>Building icons of the village last asked for.</summary>
    public VillageBuildingIcons? VBIcons { get; private set; }

    /// <summary>Loads the icons of the village that the player looks at.</summary>
    public void GetVBIcons()
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        var (world, location) = account.ShownLocation;
        if (VBIcons is { } known)
        {
            if (known.worldID == world && known.locID == location)
            {
                return;
            }

            known.Unload();
            VBIcons = null;
        }

        var bundle = _resources.GetLocationBundleName(world, location);
        if (_resources.IsBundleCached(bundle))
        {
            VBIcons = Icons(bundle, world, location);
        }
        else
        {
            _resources.LoadBundleImidiatly(bundle, () =>
            {
                // The player may have gone elsewhere meanwhile.
                GetVBIcons();
                _windowsManager?.transitionAnimation?.CheckIfBundleLoaded();
            });
        }
    }

    /// <summary>The icons of any village; null while its bundle is on the way.</summary>
    public VillageBuildingIcons? GetVBIconsAsset(int world, int location)
    {
        (_worldId, _locId) = (world, location);
        var bundle = _resources.GetLocationBundleName(world, location);
        if (_resources.IsBundleCached(bundle))
        {
            return Icons(bundle, world, location);
        }

        _resources.LoadBundleImidiatly(bundle, () =>
        {
            // Another village may have been asked for meanwhile; its own request brings that one.
            if ((_worldId, _locId) == (world, location))
            {
                VBIcons = Icons(bundle, world, location);
            }
        });
        return null;
    }

    private VillageBuildingIcons? Icons(string bundle, int world, int location)
    {
        var icons = _resources.GetAsset<VillageBuildingIcons>(bundle, $"Villages/Icons/IconsSO/World_{world}", $"Village_{location}", "asset");
        if (icons is not null)
        {
            (icons.worldID, icons.locID) = (world, location);
        }

        return icons;
    }

    private T? Setting<T>(string name)
        where T : class => _resources.GetAsset<T>(Core.Instance.gs.GetBundleNameByGraphicQuality("settings"), "", name, "asset");
}
