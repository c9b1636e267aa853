namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The identity service as the game sees it.</summary>
public static class TembricId
{
    private static TembricIdService? _service;

    public static bool IsInitialized => Service.IsInitialized;

    /// <summary>From the device's file before the server has answered; none on the very first start.</summary>
    public static Account? CurrentAccount => _service?.Account;

    /// <summary>A guest plays where somebody had signed in, and does not know it yet.</summary>
    public static bool IsAccountLost => Service.IsAccountLost;

    private static TembricIdService Service => _service ??= CreateService();

    public static string GetVersion() => TembricIdConstants.TEMBRIC_ID_VERSION;

    public static void Init(ITembricIdInitializationListener listener)
    {
        var settings = TembricSettings.Instance;
        Service.Init(settings.applicationId, settings.isProduction, listener);
    }

    /// <summary>Opens the account overlay.</summary>
    public static void Show(ITembricIdOverlayListener? listener) => Service.Show(listener);

    /// <summary>Links a Facebook login to the current account, without the overlay.</summary>
    public static void LinkFacebook(string facebookToken, Action<LinkServiceResult>? callback) => Service.LinkFacebook(facebookToken, callback);

    /// <summary>Links a Play Games login to the current account, without the overlay.</summary>
    public static void LinkGooglePlay(string authCode, Action<LinkServiceResult>? callback) => Service.LinkGooglePlay(authCode, callback);

    /// <summary>False when the overlay does not speak the language.</summary>
    public static bool SetLanguage(string languageCode) => LocalizationManager.Instance.UpdateLanguage(languageCode);

    public static void SetLogger(IIdentityLogger? logger) => TembricIdDebug.currentLogger = logger;

    public static void OverrideService(TembricIdService service) => _service = service;

    /// <summary>Saves what belongs to the current account, for the player may leave it, and opens the overlay in the game's language.</summary>
    public static void OpenOverlay()
    {
        var core = Core.Instance;
        core.localStorage?.user?.SaveAll();
        SetLanguage(core.Stage.Texts.Language.ToLowerInvariant());
        Show(core.BackOfficeTembricIDTask);
    }

    /// <summary>For a program that starts anew in the same process.</summary>
    internal static void Forget()
    {
        _service = null;
        TembricSettings.Forget();
        RemoteConfigs.Forget();
        LocalizationManager.Forget();
        BackOffice.Forget();
    }

    private static TembricIdService CreateService() => new(new TembricIdFactory());
}
