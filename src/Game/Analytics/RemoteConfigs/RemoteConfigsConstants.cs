/*
 * Holds the fixed names and addresses of the remote configuration, and the optional logger that
 * its classes share.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public static class RemoteConfigsConstants
{
    /// <summary>
    /// The key under which AbConfig looks for a test's main value.
    /// </summary>
    public const string DEFAULT_CONFIG_KEY = "$";

    private const string Path = "remote-configs";

    /// <summary>Both are below the web services' own address, which says whether they are the production ones.</summary>
    public static string PROD_SERVER_URL => Core.Instance.gs.CurrentEnvironmentType.qsdkURL + Path;

    public static string TEST_SERVER_URL => PROD_SERVER_URL;

    /// <summary>
    /// Built once, unlike the address above, which is read from the current environment on each
    /// use.
    /// </summary>
    public static string UserAgent { get; } = $"VuvoVivovaRIR/{BackOffice.SDKVersion} Velmora/{typeof(RemoteConfigsConstants).Assembly.GetName().Version}";
}

public static class RemoteConfigsDebug
{
    public static IIdentityLogger? currentLogger { get; set; }

    /// <summary>
    /// Lets a caller skip building a costly text, since LogDebug drops it only after it has been
    /// made.
    /// </summary>
    public static bool IsEnabled => currentLogger is not null;

    public static void LogDebug(string text) => currentLogger?.LogDebug(text);

    public static void LogError(string text) => currentLogger?.LogError(text);
}
