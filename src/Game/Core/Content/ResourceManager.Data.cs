/*
 * Caches shared data assets, each fetched by its property on first access. A null result is not
 * remembered, so an asset whose bundle is not loaded yet is sought again at the next access.
 */
namespace Velmora.Game;

/// <summary>Data assets that are loaded when they are first asked for.</summary>
public sealed partial class ResourceManager
{
    private BundleNamesSO? _bundleNames;
    private PrefabsData? _prefabsData;
    private HelpersSettings? _helpersSettings;
    private PopupsConditionsDatabase? _startPopupsData;
    private StorePacksData? _PacksData;
    private TournamentsData? _tournamentsData;
    private UIAtlassesData? _atlasesData;

    /// <summary>Its entries keep what is written into them.</summary>
    public BundleNamesSO? BundleNames => _bundleNames ??= GetResource<BundleNamesSO>("BundleNamesSO");

    public PrefabsData? PrefabsData => _prefabsData ??= GetResource<PrefabsData>("PrefabsData");

    public HelpersSettings? HelpersSettings => _helpersSettings ??= GetResource<HelpersSettings>("HelpersSettings");

    public PopupsConditionsDatabase? StartPopupsData => _startPopupsData ??= GetResource<PopupsConditionsDatabase>("Popups");

    public StorePacksData? PacksData
    {
        get => _PacksData ??= GetAsset<StorePacksData>(BundleName("bank"), "", "StorePacksData", "asset");
        // A value set here replaces the bundle's data until ForgetBundleData() clears it.
        set => _PacksData = value;
    }

    public TournamentsData? TournamentsData =>
        _tournamentsData ??= GetTournamentsAsset<TournamentsData>(BundleName("tournaments"), "Tournaments", "TournamentsData", "asset");

    public UIAtlassesData? AtlasesData => _atlasesData ??= GetUIAsset<UIAtlassesData>(BundleName("ui"), "", "UIAtlassesData", "asset");

    private string BundleName(string name) => _core.gs.GetBundleNameByGraphicQuality(name);

    /// <summary>
    /// Run when a cached bundle is replaced or all are unloaded, so that the next access reads the
    /// new bundle. Only the three assets taken from named bundles are dropped; a further one has to
    /// be added here or it would outlive its bundle.
    /// </summary>
    private void ForgetBundleData() => (_PacksData, _tournamentsData, _atlasesData) = (null, null, null);
}
