namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Values that the maker can change without a new version of the game, and A/B tests.</summary>
public static class RemoteConfigs
{
    private static RemoteConfigsService _service = new();

    public static event Action<ConfigResponse> FetchCompleted
    {
        add => _service.FetchCompleted += value;
        remove => _service.FetchCompleted -= value;
    }

    public static bool IsInitialized => _service.IsInitialized;

    public static RuntimeConfig RuntimeConfig => _service.runtimeConfig;

    public static void Init() => Init(typeof(RemoteConfigs).Assembly.GetName().Version!.ToString());

    public static void Init(string applicationVersion) =>
        _service.Init(TembricSettings.Instance.applicationId, TembricSettings.Instance.isProduction, applicationVersion);

    public static void SetLogger(IIdentityLogger? logger) => RemoteConfigsDebug.currentLogger = logger;

    public static void FetchConfigs(ConfigFilters filters) => _service.FetchConfigs(filters);

    public static void ResetAll() => _service.ResetAll();

    public static void ResetAb() => _service.ResetAb();

    /// <summary>Lets the assignment that the last fetch has offered take effect.</summary>
    public static void ApplyAb() => _service.ApplyAb();

    public static IAbConfig? GetAbConfig() => _service.runtimeConfig.ab;

    public static string ExportAb() => _service.ExportAb();

    /// <summary>False when the text is no exported assignment.</summary>
    public static bool ImportAb(string text) => _service.ImportAb(text);

    /// <summary>For a program that starts anew in the same process.</summary>
    internal static void Forget() => _service = new();
}
