/*
 * Turns calls into POST requests for the identity server: a method fills a request record, and
 * Post joins the path to the base address and lets the factory create the request. Nothing is sent
 * here; the caller sends the returned object. The one piece of changing state is the token of the
 * current account, which SetToken replaces and which start, logout, link and unlink requests read.
 * Logins take a previous token as an argument instead, and application, platform and locale are
 * added where the body has room for them.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The identity server's requests. Each is made here and sent by whoever asked for it.</summary>
public sealed class TembricIdServer(string baseUrl, short applicationId, IServerRequestFactory factory)
{
    /// <summary>
    /// Read at the moment a request is made. A request created before SetToken keeps the old token
    /// even if it is sent afterwards.
    /// </summary>
    private string? token;

    /// <summary>
    /// Call this whenever the account changes, and with null when there is none; otherwise the next
    /// link or logout speaks for the former account.
    /// </summary>
    public void SetToken(string? value) => token = value;

    /// <summary>
    /// The only request here, besides LogOut, that tells the server the device id and the
    /// advertising id. With a null token the server has just these to go by.
    /// </summary>
    public IServerRequest<InitResponseData> Init(bool forceReturn) => Post<InitRequestData, InitResponseData>("v1/init", new()
    {
        applicationId = applicationId,
        platformId = GetPlatformId(),
        deviceId = GetDeviceId(),
        advertisingId = GetAdvertiseId(),
        locale = GetLocale(),
        token = token,
        forceReturn = forceReturn,
    });

    /// <summary>
    /// Uses the token passed in and leaves the stored one alone, so an account can be asked about
    /// before it becomes the current one.
    /// </summary>
    public IServerRequest<UserResponseData> GetMyUser(string? userToken, bool forceReturn) =>
        Post<UserRequestData, UserResponseData>("v1/me", new() { token = userToken, forceReturn = forceReturn });

    /// <summary>
    /// Starts a login by e-mail. Null for linkToken or previousToken keeps that key out of the
    /// body; a linkToken comes from a provider login that had no account.
    /// </summary>
    public IServerRequest<AuthResponseData> Auth(string email, string? linkToken, string? previousToken) => Post<AuthRequestData, AuthResponseData>("v1/auth", new()
    {
        email = email,
        applicationId = applicationId,
        platformId = GetPlatformId(),
        locale = GetLocale(),
        token = previousToken,
        linkToken = linkToken,
    });

    /// <summary>
    /// Sends no token: requestId from the answer to Auth ties the code to its login. Because the
    /// code is a number, "004217" goes out as 4217.
    /// </summary>
    public IServerRequest<UserResponseData> SubmitCode(string? requestId, uint code) =>
        Post<SubmitCodeRequestData, UserResponseData>("v1/code", new() { requestId = requestId, code = code });

    /// <summary>
    /// Speaks for the stored token, so make this request before clearing it with SetToken(null).
    /// </summary>
    public IServerRequest<LogOutResponseData> LogOut(bool logOutFromAllDevices) => Post<LogOutRequestData, LogOutResponseData>("v1/logout", new()
    {
        token = token,
        logOutFromAllDevices = logOutFromAllDevices,
        deviceId = GetDeviceId(),
        advertisingId = GetAdvertiseId(),
        locale = GetLocale(),
    });

    public IServerRequest<ServiceAuthResponseData> FacebookAuth(string facebookToken, string? previousToken) =>
        Post<FacebookAuthRequestData, ServiceAuthResponseData>("v1/facebook", new()
        {
            facebookToken = facebookToken,
            applicationId = applicationId,
            platformId = GetPlatformId(),
            locale = GetLocale(),
            token = previousToken,
        });

    /// <summary>
    /// Adds the login to the account of the stored token and answers with that one login, whereas
    /// FacebookAuth answers with a whole account.
    /// </summary>
    public IServerRequest<UserServiceData> LinkFacebook(string facebookToken) =>
        Post<LinkFacebookRequestData, UserServiceData>("v1/facebook-link", new() { token = token, facebookToken = facebookToken });

    public IServerRequest<ServiceAuthResponseData> GooglePlayAuth(string code, string? previousToken) => ServiceAuth("v1/googleplay", code, previousToken);

    public IServerRequest<UserServiceData> LinkGooglePlay(string code) => LinkService("v1/googleplay-link", code);

    public IServerRequest<ServiceAuthResponseData> GoogleAuth(string code, string? previousToken) => ServiceAuth("v1/google", code, previousToken);

    public IServerRequest<UserServiceData> LinkGoogle(string code) => LinkService("v1/google-link", code);

    public IServerRequest<ServiceAuthResponseData> AppleAuth(string code, string? previousToken) => ServiceAuth("v1/apple", code, previousToken);

    public IServerRequest<UserServiceData> LinkApple(string code) => LinkService("v1/apple-link", code);

    /// <summary>
    /// Has its own body instead of using ServiceAuth, since Game Center proves a player by
    /// signatures and not by a single code.
    /// </summary>
    public IServerRequest<ServiceAuthResponseData> GameCenterAuth(GameCenterCredentials credentials, string? previousToken) =>
        Post<GameCenterAuthRequestData, ServiceAuthResponseData>("v1/gamecenter", new()
        {
            applicationId = applicationId,
            platformId = GetPlatformId(),
            locale = GetLocale(),
            token = previousToken,
            displayName = credentials.displayName,
            teamPlayerSignature = credentials.teamPlayerSignature,
            playerSignatureDeprecated = credentials.playerSignatureDeprecated,
        });

    public IServerRequest<UserServiceData> LinkGameCenter(GameCenterCredentials credentials) => Post<LinkGameCenterRequestData, UserServiceData>("v1/gamecenter-link", new()
    {
        token = token,
        displayName = credentials.displayName,
        teamPlayerSignature = credentials.teamPlayerSignature,
        playerSignatureDeprecated = credentials.playerSignatureDeprecated,
    });

    /// <summary>
    /// The answer type is object because only success or failure counts. The id and type are those
    /// of the linked login, as in UserServiceData.
    /// </summary>
    public IServerRequest<object> UnlinkService(string? serviceId, string type) =>
        Post<UnlinkServiceRequestData, object>("v1/service-unlink", new() { token = token, serviceId = serviceId, type = type });

    private static byte GetPlatformId() => BackOffice.GetPlatformId();

    private static string? GetDeviceId() => NativeManager.GetDeviceId();

    private static string? GetAdvertiseId() => NativeManager.GetAdvertiseId();

    private static string? GetLocale() => NativeManager.GetLocale();

    /// <summary>
    /// One body for the providers that answer with a code. The path alone selects the provider, so
    /// a wrong path would present the code to another one.
    /// </summary>
    private IServerRequest<ServiceAuthResponseData> ServiceAuth(string path, string code, string? previousToken) => Post<ServiceAuthRequestData, ServiceAuthResponseData>(path, new()
    {
        code = code,
        applicationId = applicationId,
        platformId = GetPlatformId(),
        locale = GetLocale(),
        token = previousToken,
    });

    private IServerRequest<UserServiceData> LinkService(string path, string code) =>
        Post<LinkServiceRequestData, UserServiceData>(path, new() { token = token, code = code });

    /// <summary>
    /// Joins the two strings as they are. The paths start without a slash, so baseUrl must end with
    /// one: "host/" and "v1/init" give "host/v1/init".
    /// </summary>
    private IServerRequest<TResponse> Post<TRequest, TResponse>(string path, TRequest body) => factory.CreatePostRequest<TRequest, TResponse>(baseUrl + path, body);
}
