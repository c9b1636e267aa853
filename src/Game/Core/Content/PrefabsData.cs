/*
 * Turns field names into templates for the screens and makes the HUD and the locations from them.
 * Each template property passes its own name to Named(), which looks up the template name in the
 * dictionary and asks the current stage's assets for it. Locations are different: their templates
 * come from bundles through ResourceManager, so the bundle has to be loaded before GetLocation()
 * is called.
 */
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>Templates that many screens make their elements from.</summary>
public sealed class PrefabsData
{
    /// <summary>
    /// Null until Init() is called.
    /// </summary>
    private GameManager? _gameManager;

    /// <summary>Field name to template name. A template is only loaded when it is asked for.</summary>
    public Dictionary<string, string> templates { get; set; } = [];

    public List<Sprite?> targetIcons { get; set; } = [];

    public List<string> flyingPotions { get; set; } = [];

    [JsonIgnore]
    public GameManager? gameManager => _gameManager;

    /// <summary>
    /// Ignored in JSON, as are the getters below, because reading one for serialization would load
    /// its template; the dictionary holds the data.
    /// </summary>
    [JsonIgnore]
    public Template? hudManagerPrefab => Named();

    [JsonIgnore]
    public Template? fueManagerPrefab => Named();

    [JsonIgnore]
    public Template? locationPuzzle => Named();

    [JsonIgnore]
    public Template? coinReward => Named();

    [JsonIgnore]
    public Template? firstStateMarkPrefab => Named();

    [JsonIgnore]
    public Template? smokePrefab => Named();

    [JsonIgnore]
    public Template? extraPuzzleAnimationPrefab => Named();

    [JsonIgnore]
    public Template? upgradeButton => Named();

    [JsonIgnore]
    public Template? spinReward => Named();

    [JsonIgnore]
    public Template? currentRewardPrefab => Named();

    [JsonIgnore]
    public Template? upgradePricePrefab => Named();

    [JsonIgnore]
    public Template? nitificationElement => Named();

    [JsonIgnore]
    public Template? swipeReminder => Named();

    [JsonIgnore]
    public Template? swipeReminderLeft => Named();

    [JsonIgnore]
    public Template? locationPointer => Named();

    [JsonIgnore]
    public Template? coinsPopupRewardPrefab => Named();

    [JsonIgnore]
    public Template? spinsPopupRewardPrefab => Named();

    [JsonIgnore]
    public Template? mapHelperInfoPanelPrefab => Named();

    [JsonIgnore]
    public Template? stolenRewardText => Named();

    /// <summary>
    /// Each access builds a new list in the order of flyingPotions, so a caller that loops should
    /// hold on to the result.
    /// </summary>
    [JsonIgnore]
    public IReadOnlyList<Template?> flyingPotionPrefabs => [.. flyingPotions.Select(Stage.Current.Assets.Template)];

    public void Init(GameManager gameManager) => _gameManager = gameManager;

    /// <summary>The HUD of the scene, or a new one.</summary>
    public HUDManager? GetHUDManager() =>
        FindRootObjectOfType<HUDManager>(refresh: true) ?? hudManagerPrefab?.Instantiate(Core.Instance.Stage.Root).Get<HUDManager>();

    /// <summary>Makes a location from its bundle, which must be loaded.</summary>
    public LocationController? GetLocation(int world, int index, bool isMyLocation)
    {
        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(world, index);
        // The asset bears the bundle's own name and lies under World2 for world 2. Should that
        // name end in "sd", the resource manager also tries it without those letters. A bundle
        // that is not in the cache gives null here too.
        if (resources.GetResourceAsset<Template>(bundle, $"World{world}", bundle, "prefab") is not { } template)
        {
            Log.Error($"The bundle {bundle} holds no location.");
            return null;
        }

        // Only the player's own location changes the slot skin, and only once the template is
        // found, so a failed call leaves the skin alone.
        if (isMyLocation)
        {
            Core.Instance.Stage.Root.GetInChildren<SlotSkinsController>()?.LoadSlotSkin(world, index);
        }

        return template.Instantiate(Core.Instance.Stage.Root).Get<LocationController>();
    }

    /// <summary>The first root object's behaviour of a kind. Nothing is kept between calls, so there is nothing to refresh.</summary>
    public static T? FindRootObjectOfType<T>(bool refresh)
        where T : class => Core.Instance.Stage.Root.Children.Select(o => o.Get<T>()).FirstOrDefault(found => found is not null);

    /// <summary>
    /// The compiler fills in the calling property's name, so hudManagerPrefab looks up the key
    /// "hudManagerPrefab". Renaming a property without its key in the data makes it return null.
    /// </summary>
    private Template? Named([CallerMemberName] string field = "") =>
        templates.TryGetValue(field, out var name) ? Stage.Current.Assets.Template(name) : null;
}
