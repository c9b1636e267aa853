/*
 * Static calls of the game are turned into calls by name on the platform's bridge class, and the
 * library's answer comes back as a text message that raises Initialize. InitSDK or AppOpen must
 * come first: they create the scene object that receives messages and store the bridge handle.
 * Until then, calls that go through Call are logged and dropped, not queued. The store has to be
 * chosen before either of them, and the support pages need InitFAQ as well. On a desktop,
 * MakeHandle fills the handle with local answers, so the same path runs without the library.
 */
using System.Text.Json;

namespace Velmora.Game;

/// <summary>
/// AppOpen hands the value to the bridge as a plain int, so the numbers are part of the contract
/// and must not be reordered.
/// </summary>
public enum AndroidStore
{
    NotSpecified = 0,
    GooglePlay = 1,
    AmazonAppStore = 2,
}

/// <summary>What the library knows of the device.</summary>
public sealed record DeviceInfo(string? DeviceId, string? Locale, string? Adid);

/// <summary>
/// The game's door to the maker's back-office library on the platform's side: calls go to its bridge class by the names of
/// <see cref="MethodNames"/>, answers come as messages to the scene object "BackOffice".
/// </summary>
public sealed class BackOffice : Behaviour
{
    public const string SDKVersion = "2.4.1";

    /// <summary>
    /// Looked up by text at run time, so the compiler does not notice when it no longer matches the
    /// platform's class.
    /// </summary>
    private const string NativeClassName = "velmora.backoffice.Bridge";

    /// <summary>
    /// Null until InitSDK or AppOpen. This is the gate that Call tests, and once it is set the
    /// store can no longer change.
    /// </summary>
    private static NativeClass? nativeClass;
    private static AndroidStore androidStore = AndroidStore.GooglePlay;
    private static BackOffice? instance;
    /// <summary>
    /// Set once InitFAQ has reached the bridge; both support pages depend on it.
    /// </summary>
    private static bool isInitedFAQ;

    /// <summary>The library is ready, or not.</summary>
    public static event Action<bool>? Initialize;

    /// <summary>
    /// Like the other text setters, it keeps no copy: a value set before the handle exists is
    /// logged as an error and lost, so set it again after InitSDK or AppOpen.
    /// </summary>
    public static string GameUserId
    {
        set => Tell("GameUserId", MethodNames.setGameUserId, value);
    }

    public static string FacebookId
    {
        set => Tell("FacebookId", MethodNames.setFacebookId, value, "set facebook id");
    }

    public static string FacebookToken
    {
        set => Tell("FacebookToken", MethodNames.setFacebookToken, value, "set facebook token");
    }

    public static string LanguageInGame
    {
        set => Tell("LanguageInGame", MethodNames.setLanguageInGame, value, "set language in game");
    }

    public static string TrackerId
    {
        set => Tell("TrackerId", MethodNames.setTrackerId, value);
    }

    public static string PushToken
    {
        set => Tell("PushToken", MethodNames.setPushToken, value);
    }

    public static string Referrer
    {
        set => Tell("Referrer", MethodNames.setReferrer, value);
    }

    /// <summary>
    /// Only AppOpen sends the store, but InitSDK already closes this setter. The order is therefore
    /// Store, then InitSDK, then AppOpen; a later value is logged and ignored.
    /// </summary>
    public static AndroidStore Store
    {
        set
        {
            if (nativeClass is null)
            {
                androidStore = value;
            }
            else
            {
                Log.Error("[BackOffice][Store] Error: The library is already initialized.");
            }
        }
    }

    /// <summary>
    /// Works before InitSDK too, because AnyHandle makes a handle when none is stored.
    /// </summary>
    public static bool LogEnable
    {
        set => AnyHandle.CallStatic(MethodNames.setLogEnable, value);
    }

    public static bool IsInitialized => AnyHandle.CallStatic<bool>(MethodNames.isInitialized);

    public static DeviceInfo? DeviceInfo
    {
        get
        {
            try
            {
                var text = nativeClass!.CallStatic<string>(MethodNames.getDeviceInfo);
                // The serializer matches names by exact case, so the JSON needs DeviceId, Locale
                // and Adid as written; a key such as "locale" would leave Locale null. Empty text
                // gives null without a log entry.
                return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<DeviceInfo>(text);
            }
            catch (Exception error) when (error is JsonException or NullReferenceException)
            {
                // Also reached when no handle is stored yet: the null dereference above is caught
                // here, so an early caller gets null and not an exception.
                Log.Error("Error get deviceInfo");
                return null;
            }
        }
    }

    /// <summary>
    /// Null, with no log entry, before the handle is stored.
    /// </summary>
    public static string? InstallUID => nativeClass?.CallStatic<string>(MethodNames.getInstallUID);

    /// <summary>
    /// A handle made here is not stored, so asking IsInitialized or setting LogEnable early neither
    /// opens the gate of Call nor closes Store.
    /// </summary>
    private static NativeClass AnyHandle => nativeClass ?? MakeHandle();

    public static string GetVersion() => SDKVersion;

    public static byte GetPlatformId() => 1;

    public static void InitSDK()
    {
        // The receiver must exist before initSDK is called, since the answer is a message to the
        // scene object of that name.
        GetInstance();
        nativeClass = MakeHandle();
        nativeClass.CallStatic(MethodNames.initSDK);
    }

    /// <summary>
    /// Makes its own handle, so it does not depend on an earlier InitSDK. The bridge takes the
    /// arguments by position.
    /// </summary>
    public static void AppOpen(string appId, string gameUserId, string? previousToken, bool upgradeUser)
    {
        GetInstance();
        nativeClass = MakeHandle();
        nativeClass.CallStatic(MethodNames.appOpen, appId, gameUserId, Stage.Current.Device.Facts.Graphics, (int)androidStore, previousToken, upgradeUser);
    }

    public static void AppOpenWithSettings(string gameUserId, string? previousToken, bool upgradeUser)
    {
        var settings = VuvoVivovaRIR.TembricSettings.Instance;
        var appId = settings.stringApplicationId;
        // Outside production the id must end in QA: "abc" becomes "abcQA", and "abcQA" stays as it
        // is. The test is case-sensitive, so "abcqa" becomes "abcqaQA". In production the id goes
        // unchanged.
        AppOpen(settings.isProduction || appId.EndsWith("QA", StringComparison.Ordinal) ? appId : appId + "QA", gameUserId, previousToken, upgradeUser);
    }

    /// <summary>
    /// The bridge takes the parameters as three maps, split by value type; without parameters all
    /// three are null.
    /// </summary>
    public static void SendEvent(string eventName, CustomParams? parameters) =>
        Call("SendEvent", MethodNames.sendEvent, "sending an event", eventName, parameters?.DoubleMap(), parameters?.LongMap(), parameters?.StringMap());

    /// <summary>
    /// A missing transaction id goes out as empty text, while the two trigger values may reach the
    /// bridge as null.
    /// </summary>
    public static void Purchase(double price, string currency, string productId, string? transactionId, string? triggerId, string? triggerSourceId) =>
        Call("Purchase", MethodNames.purchase, "sending an event", price, currency, productId, transactionId ?? "", triggerId, triggerSourceId);

    public static void SetTembricId(long id, string? token) => Call("SetTembricId", MethodNames.setTembricId, "sending an event", id, token);

    public static void SetAbInfo(int ab, int abGroup) => Call("SetAbInfo", MethodNames.setAbInfo, "sending an event", ab, abGroup);

    /// <summary>
    /// Goes straight to the bridge and not over the analytics bus, so nothing waits for the login:
    /// without a handle the attempt is logged and lost.
    /// </summary>
    public static void LevelAttempt(LevelAttemptInfo info) => SendEvent("EventsLevelAttempts", info.ToCustomParams());

    public static void ProductMovement(ProductMovementInfo info) => SendEvent("EventsProductMovement", info.ToCustomParams());

    /// <summary>
    /// The operator does not short-circuit, so the bridge is called each time, and a later failure
    /// cannot take back an earlier success.
    /// </summary>
    public static void InitFAQ() => isInitedFAQ |= Call("InitFAQ", MethodNames.initSupport, "init support");

    /// <summary>Opens the library's support pages over the game.</summary>
    public static void ShowFAQ()
    {
        if (isInitedFAQ)
        {
            Call("ShowFAQ", MethodNames.showFAQ, "show FAQ");
        }
        else
        {
            Log.Error("[BackOffice][ShowFAQ] Error: before show FAQ, you need to call the method \"InitFAQ\"");
        }
    }

    public static void ShowCreateTicket()
    {
        // Same condition as ShowFAQ, but a call that comes too early is ignored without a log
        // entry.
        if (isInitedFAQ)
        {
            Call("ShowCreateTicket", MethodNames.showCreateTicket, "show Create Ticket page");
        }
    }

    /// <summary>For a program that starts anew in the same process.</summary>
    internal static void Forget()
    {
        // Statics outlive the scene. Clearing the handle lets Store be set again, clearing the
        // instance makes the next start build a new receiver, and listeners of Initialize have to
        // subscribe anew.
        nativeClass = null;
        instance = null;
        isInitedFAQ = false;
        Initialize = null;
        androidStore = AndroidStore.GooglePlay;
    }

    internal static NativeClass MakeHandle()
    {
        var native = Stage.Current.Device.Native(NativeClassName);
        // Answers that are already there are left alone; only an empty table gets the desktop's.
        if (native.Answers.Count == 0)
        {
            StandIn(native, Stage.Current);
        }

        return native;
    }

    protected override void OnCreated()
    {
        // While GetInstance is still adding the first component the field is null, so null does
        // not count as a duplicate. A later second one removes its whole scene object.
        if (instance is not null && instance != this)
        {
            Log.Warning("[BackOffice][Awake] Warning! Duplicate object for BackOffice!");
            Object.Destroy();
        }
    }

    private static void GetInstance() => instance ??= new SceneObject(Stage.Current, nameof(BackOffice)).Add<BackOffice>();

    // A desktop has no such library; its answers are those of one that is always well.
    private static void StandIn(NativeClass native, Stage stage)
    {
        stage.Device.Keep(nameof(BackOffice), native, MethodNames.sendEvent, MethodNames.purchase);
        // Captured by the two answers below, so IsInitialized stays false until the posted action
        // has run.
        var isReady = false;
        native.Answers[MethodNames.isInitialized] = _ => isReady;
        native.Answers["getDeviceId"] = _ => stage.Device.Facts.Id;
        native.Answers["getAdvertiseId"] = _ => stage.Device.Facts.AdvertisingId;
        native.Answers[MethodNames.showFAQ] = _ => stage.Device.OpenLink(CommunityLinks.Load().help);
        native.Answers[MethodNames.initSDK] = _ =>
        {
            stage.Post(() =>
            {
                // Set before the message goes out, so a listener of Initialize that asks
                // IsInitialized already gets true.
                isReady = true;
                stage.SendMessage(nameof(BackOffice), nameof(receiveInitialize), "true");
            });
            return null;
        };
    }

    private static void Tell(string property, string method, string value, string purpose = "sending an event") => Call(property, method, purpose, value);

    /// <summary>
    /// True means that the bridge was called, not that the library accepted anything. The purpose
    /// only fills the error text: FacebookId set too early logs "before set facebook id, you need
    /// to call the method "AppOpen"". InitSDK opens the gate as well.
    /// </summary>
    private static bool Call(string caller, string method, string purpose, params object?[] arguments)
    {
        if (nativeClass is null)
        {
            Log.Error($"[BackOffice][{caller}] Error: before {purpose}, you need to call the method \"AppOpen\"");
            return false;
        }

        nativeClass.CallStatic(method, arguments);
        return true;
    }

    /// <summary>The library's message.</summary>
    private void receiveInitialize(string text)
    {
        Log.Info("[BackOffice][receiveInitialize]");
        try
        {
            // "true" in any letter case counts as ready; all other text, such as "1" or an empty
            // one, reports false. An exception in one listener is logged below and keeps the
            // listeners after it from being called.
            Initialize?.Invoke(bool.TryParse(text, out var isReady) && isReady);
        }
        catch (Exception error)
        {
            Log.Error($"[BackOffice][receiveInitialize] Error:{error.Message}");
        }
    }

    /// <summary>The bridge class' methods.</summary>
    private static class MethodNames
    {
        /// <summary>
        /// The constants may be renamed freely, but their texts are resolved at run time and must
        /// stay equal to the bridge's method names.
        /// </summary>
        public const string initSDK = "initSDK";
        public const string appOpen = "appOpen";
        public const string initSupport = "initSupport";
        public const string showFAQ = "showFAQ";
        public const string showCreateTicket = "showCreateTicket";
        public const string purchase = "purchase";
        public const string setGameUserId = "setGameUserId";
        public const string setFacebookId = "setFacebookId";
        public const string setFacebookToken = "setFacebookToken";
        public const string setLanguageInGame = "setLanguageInGame";
        public const string sendEvent = "sendEvent";
        public const string setLogEnable = "setLogEnable";
        public const string isInitialized = "isInitialized";
        public const string setTrackerId = "setTrackerId";
        public const string setReferrer = "setReferrer";
        public const string setPushToken = "setPushToken";
        public const string getInstallUID = "getInstallUID";
        public const string getDeviceInfo = "getDeviceInfo";
        public const string setAbInfo = "setAbInfo";
        public const string setTembricId = "setTembricId";
    }
}
