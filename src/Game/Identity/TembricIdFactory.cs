/*
 * Builds the collaborators of TembricIdService and the requests its server client sends. The
 * service takes the platform parts in its constructor, and the server client and local storage in
 * each Init that gets past its first checks. The request factory gives every request the same user
 * agent and the logger current at that moment.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Makes the parts of the identity service that depend on the platform.</summary>
public interface ITembricIdFactory
{
    TembricIdLocalStorage CreateLocalStorage(bool isProduction);

    TembricIdServer CreateServer(short applicationId, bool isProduction);

    ICanvasManager CreateCanvasManager();

    IUserAppsService CreateUserAppsService();

    ISocialLoginFactory CreateSocialLoginFactory();

    ITembricIdAnalytics CreateAnalyticsService();
}

public sealed class TembricIdFactory : ITembricIdFactory
{
    /// <summary>
    /// Put together at first use and then kept, so BackOffice.SDKVersion has to hold its final
    /// value by then.
    /// </summary>
    private static readonly Lazy<string> UserAgent = new(static () =>
        $"TembricID/{TembricIdConstants.TEMBRIC_ID_VERSION} VuvoVivovaRIR/{BackOffice.SDKVersion} Velmora/{typeof(TembricIdFactory).Assembly.GetName().Version}");

    public static string GetUserAgentString() => UserAgent.Value;

    public TembricIdLocalStorage CreateLocalStorage(bool isProduction) => new(isProduction);

    /// <summary>
    /// Both addresses are the same at present, as TEST_SERVER_URL returns PROD_SERVER_URL;
    /// isProduction picks between them without changing where requests go.
    /// </summary>
    public TembricIdServer CreateServer(short applicationId, bool isProduction) => new(
        isProduction ? TembricIdConstants.PROD_SERVER_URL : TembricIdConstants.TEST_SERVER_URL, applicationId, new TembricIdServerRequestFactory());

    public ICanvasManager CreateCanvasManager() => new CanvasManager();

    // The desktop's stand-ins answer as a phone of the kind that the settings name.
    public IUserAppsService CreateUserAppsService() => Core.Instance.gs.GetPlatformType() switch
    {
        PlatformType.android => new UserAppsAndroidService(),
        PlatformType.ios => new UserAppsIosService(),
        _ => new UserAppsEditorService(),
    };

    /// <summary>
    /// Any platform other than android and ios gets the editor's service, as with the user apps
    /// above.
    /// </summary>
    public ISocialLoginFactory CreateSocialLoginFactory() => Core.Instance.gs.GetPlatformType() switch
    {
        PlatformType.android => new AndroidSocialLoginService(),
        PlatformType.ios => new IosSocialLoginService(),
        _ => new EditorSocialLoginService(),
    };

    public ITembricIdAnalytics CreateAnalyticsService() => new TembricIdAnalyticsImpl();
}

public sealed class TembricIdServerRequestFactory : IServerRequestFactory
{
    /// <summary>
    /// The logger is read when the request is made: TembricId.SetLogger has no effect on requests
    /// that exist already.
    /// </summary>
    public IServerRequest<T> CreateGetRequest<T>(string url) =>
        new ServerGetRequest<T>(url, TembricIdFactory.GetUserAgentString(), TembricIdDebug.currentLogger);

    public IServerRequest<TResponse> CreatePostRequest<TRequest, TResponse>(string url, TRequest body) =>
        new ServerPostRequest<TRequest, TResponse>(url, body, TembricIdFactory.GetUserAgentString(), TembricIdDebug.currentLogger);
}
