using System.Globalization;

namespace Velmora.Game;

/// <summary>Hands out what is loaded from the built-in resources and from bundles, and the data shared by many screens.</summary>
public sealed partial class ResourceManager
{
    private const int KeptLocations = 6;

    private readonly Core _core = Core.Instance;

    /// <summary>In the order in which they came.</summary>
    private readonly OrderedDictionary<string, AssetBundleCached> _bundlesCache = [];

    public ResourceManager() =>
        Messages.Subscribe(MsgName.DOWNLOAD_STATIC_BUNDLES_COMPLETE, Core.Instance, BownloadStaticBundlesComplete);

    /// <summary>Null until the static bundles are there.</summary>
    public ImageLoader? ImageLoader { get; private set; }

    /// <summary>Null until the static bundles are there.</summary>
    public GraphicDataManager? GraphicData { get; private set; }

    public Template? mainScreenTemplate { get; set; }

    public UploadedSpineData? spineData { get; set; }

    public void BownloadStaticBundlesComplete()
    {
        GraphicData = new GraphicDataManager();
        ImageLoader?.Lifetime.Dispose();
        ImageLoader = new ImageLoader();
    }

    public void AddBundleToCache(string name, AssetPack bundle, uint version)
    {
        if (_bundlesCache.TryGetValue(name, out var old) && old.Bundle != bundle)
        {
            // What is on the screen keeps its pictures; they are freed when nothing shows them any more.
            _core.Stage.Assets.Release(old.Bundle);
            ForgetBundleData();
        }

        if (_core.Stage.Assets.Packs.All(pack => pack != bundle))
        {
            _core.Stage.Assets.Add(bundle);
        }

        _bundlesCache.Remove(name);
        _bundlesCache.Add(name, new AssetBundleCached(bundle, version));
        ForgetFarLocations();
    }

    /// <summary>Only the places seen last stay loaded, and the player's own: the others come from the device again.</summary>
    private void ForgetFarLocations()
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        var own = GetLocationBundleName(account.currentWorldId, account.currentLocationId);
        var locations = _bundlesCache.Keys.Where(name => name is ['w', >= '0' and <= '9', ..]).ToList();
        foreach (var name in locations.SkipLast(KeptLocations).Where(name => name != own))
        {
            _core.Stage.Assets.Remove(_bundlesCache[name].Bundle);
            _bundlesCache.Remove(name);
        }
    }

    /// <summary>Forgets all loaded bundles. The device keeps their files.</summary>
    public void UnloadAllBundles()
    {
        foreach (var cached in _bundlesCache.Values)
        {
            _core.Stage.Assets.Release(cached.Bundle);
        }

        _bundlesCache.Clear();
        ForgetBundleData();
    }

    public bool IsBundleCached(string name) => _bundlesCache.ContainsKey(name);

    /// <summary>The loaded bundle, when it is of this cache version.</summary>
    public AssetPack? FindBundle(string name, uint version) =>
        _bundlesCache.TryGetValue(name, out var cached) && cached.Version == version ? cached.Bundle : null;

    /// <summary>Has a bundle fetched before all others; the action runs once it is there.</summary>
    public void LoadBundleImidiatly(string name, Action action) => Messages.SendImmidiatly(MsgName.LOAD_BUNDLE_IMMIDIATLY, name, action);

    /// <summary>"w2l3" for world 2, location 3.</summary>
    public string GetLocationBundleName(int world, int location) =>
        _core.gs.GetBundleNameByGraphicQuality(string.Create(CultureInfo.InvariantCulture, $"w{world}l{location}"));

    /// <summary>A language sheet such as "EN/UI": the downloaded one, else the built-in one.</summary>
    public string? GetLanguageFile(string path) =>
        _bundlesCache.TryGetValue("localization", out var cached) ? BundleAssets.Find<string>(cached.Bundle, path) : GetResource<string>(path);

    /// <summary>A built-in resource, or null.</summary>
    public T? GetResource<T>(string path)
        where T : class => BundleAssets.Find<T>(_core.Stage.Assets.Packs, path);

    public T? GetAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => Load<T>(bundle, "", path, asset, extension);

    public T? GetAudioAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => Load<T>(bundle, "", path, asset, extension);

    public T? GetTournamentsAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => Load<T>(bundle, "", path, asset, extension);

    public T? GetUIAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => Load<T>(bundle, "", path, asset, extension);

    public T? GetSlotIconsAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => Load<T>(bundle, "", path.Length > 0 ? path : "SlotIconsAndBacks", asset, extension);

    public T? GetResourceAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => Load<T>(bundle, "LocationAssets/LocationPrefabs", path, asset, extension);

    public T? GetLocationSoundtrackAsset<T>(string bundle, string path, string asset, string extension)
        where T : class => path.Length > 0 ? Load<T>(bundle, "", path, asset, extension) : null;

    public void UnloadUnused() => _core.Stage.Assets.ReleaseUnused();

    /// <summary>
    /// Looks in a loaded bundle. The extension tells nothing here: the kind asked for does. Names inside a bundle
    /// do not depend on the quality, the bundle's own name does.
    /// </summary>
    private T? Load<T>(string bundle, string folder, string path, string asset, string extension)
        where T : class
    {
        if (!_bundlesCache.TryGetValue(bundle, out var cached))
        {
            return null;
        }

        var name = string.Join('/', new[] { folder, path, asset }.Where(part => part.Length > 0));
        return BundleAssets.Find<T>(cached.Bundle, name)
            ?? (name.EndsWith("sd", StringComparison.Ordinal) ? BundleAssets.Find<T>(cached.Bundle, name[..^2]) : null);
    }
}
