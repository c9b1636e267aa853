/*
 * Joins the static calls of the game to one scene object that receives the network's events.
 * Initialize creates that object if needed, fetches the network and hooks the handlers, which pass
 * each event on through the static events. The instance and the network are static and live
 * together: destroying the bridge unhooks the handlers and clears both, after which Initialize
 * must be called again before videos work.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// The bridge to the GuruTraff network's own program, which answers with messages to this object, each with one text.
/// Until <see cref="Initialize"/> there are no videos.
/// </summary>
public sealed class GuruTraff : Behaviour
{
    private const string ObjectName = "GuruTraff";

    private static GuruTraff? instance;
    private static RewardedVideos? _network;

    public static event Action<string>? VideoDidCache;

    public static event Action<string, AdError>? VideoDidFailToLoad;

    public static event Action<string>? VideoDidDismiss;

    public static event Action<string>? VideoWindowDidClose;

    /// <summary>A video was watched to its reward.</summary>
    public static event Action<string>? VideoReceiveReward;

    /// <summary>By this the network knows the player.</summary>
    public static string AppUserId
    {
        set
        {
            if (IsInitialized(nameof(AppUserId)))
            {
                _network!.UserId = value;
            }
        }
    }

    public static void Initialize(string appId)
    {
        var bridge = GetInstance();
        // Handlers are hooked just once per network, since a second round would raise each event
        // twice. The network itself is initialized on every call.
        if (_network is null)
        {
            _network = bridge.Stage.Device.Videos(ObjectName);
            _network.Cached += bridge.videoDidCacheEvent;
            _network.Rewarded += bridge.videoReceiveRewardEvent;
            _network.Closed += bridge.videoWindowDidCloseEvent;
            _network.ShowFailed += bridge.ReportFailure;
        }

        _network.Initialize(appId);
    }

    /// <summary>
    /// The field is not assigned here; OnCreated of the new component does that.
    /// </summary>
    public static GuruTraff GetInstance() => instance ?? new SceneObject(Stage.Current, ObjectName).Add<GuruTraff>();

    public static void CacheVideo(string placementName)
    {
        if (IsInitialized(nameof(CacheVideo)))
        {
            _network!.Cache(placementName);
        }
    }

    /// <summary>
    /// The name serves no lookup: readiness is that of the whole network, and false before
    /// Initialize.
    /// </summary>
    public static bool IsReadyVideo(string placementName) => IsInitialized(nameof(IsReadyVideo)) && _network!.IsReady;

    public static void ShowVideo(string placementName)
    {
        if (IsInitialized(nameof(ShowVideo)))
        {
            _network!.Show(placementName);
        }
    }

    public void videoDidCacheEvent(string placementName) => VideoDidCache?.Invoke(placementName);

    /// <param name="message">The placement's name and the error's number, on two lines.</param>
    public void videoDidFailToLoadEvent(string message)
    {
        // "Location\n1" raises the event with Location and ErrorNoAds. Text that does not split
        // into exactly two parts, or whose second part is no integer, is dropped without an event.
        if (message.Split('\n') is [var placementName, var code] && int.TryParse(code, CultureInfo.InvariantCulture, out var error))
        {
            VideoDidFailToLoad?.Invoke(placementName, (AdError)error);
        }
    }

    public void videoDidDismissEvent(string placementName) => VideoDidDismiss?.Invoke(placementName);

    public void videoWindowDidCloseEvent(string placementName) => VideoWindowDidClose?.Invoke(placementName);

    public void videoReceiveRewardEvent(string placementName) => VideoReceiveReward?.Invoke(placementName);

    protected override void OnCreated()
    {
        // The first bridge stays; a later one destroys its own scene object and leaves the static
        // fields alone.
        if (instance is null)
        {
            instance = this;
            return;
        }

        Log.Warning("Warning! Duplicate object for GuruTraff!");
        Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        // A duplicate ends up here too, and must not unhook the network from the bridge that is
        // still in use.
        if (instance != this)
        {
            return;
        }

        instance = null;
        if (_network is { } network)
        {
            network.Cached -= videoDidCacheEvent;
            network.Rewarded -= videoReceiveRewardEvent;
            network.Closed -= videoWindowDidCloseEvent;
            network.ShowFailed -= ReportFailure;
            // Clearing this makes the next Initialize hook the handlers of the new bridge.
            _network = null;
        }
    }

    /// <summary>
    /// Guards the calls that need the network: before Initialize they log the operation's name and
    /// do nothing, rather than fail on null.
    /// </summary>
    private static bool IsInitialized(string operation)
    {
        if (_network is null)
        {
            Log.Info($"[GuruTraff][{operation}] Error: First you need to call the method \"{nameof(Initialize)}\"");
        }

        return _network is not null;
    }

    /// <summary>
    /// Puts the failure into the two-line text that the handler parses. The network's own code and
    /// description are not passed on; listeners get ErrorNoAds.
    /// </summary>
    private void ReportFailure(string placementName, int code, string description) =>
        videoDidFailToLoadEvent($"{placementName}\n{(int)AdError.ErrorNoAds}");
}
