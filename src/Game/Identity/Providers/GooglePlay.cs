/*
 * Gets a one-time Google Play Games code from the device's provider and uses it to log in or to
 * link an account. GooglePlayLoginRequestController calls the service on construction and again on
 * each retry, while the service maps the provider's status to a token response. Unlike the token
 * request for Google, this one shows no cancel button on the overlay.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed class GooglePlayLoginServiceController(OverlayController overlay, IGooglePlayLoginService playGames) : LoginServiceController(overlay)
{
    public override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_GOOGLE_PLAY;

    public override IPromise<ISocialTokenResponse> GetLinkToken() => new GooglePlayLoginRequestController(Overlay.CurrentWindowManager, playGames);

    public override IServerRequest<ServiceAuthResponseData> Auth(string token) => Server.GooglePlayAuth(token, PreviousToken);

    public override IServerRequest<UserServiceData> LinkService(string token) => Server.LinkGooglePlay(token);

    /// <summary>
    /// Ends the device's session first and then tells the overlay that Google Play Games is no
    /// longer linked.
    /// </summary>
    public override void SignOut()
    {
        playGames.SignOut();
        Overlay.OnGooglePlayGamesUnlinked();
    }
}

public interface IGooglePlayLoginService
{
    Promise<ISocialTokenResponse> Login();

    void SignOut();
}

public sealed class GooglePlayLoginService : IGooglePlayLoginService
{
    /// <summary>
    /// Looked up on each use, so the service holds no provider of its own and follows the current
    /// stage's device.
    /// </summary>
    private static SignInProvider PlayGames => Stage.Current.Device.SignIn("googleplay");

    public Promise<ISocialTokenResponse> Login()
    {
        var promise = new Promise<ISocialTokenResponse>();
        // Kept in a local so that the callback reports the state of the same provider that was
        // asked.
        var playGames = PlayGames;

        // Its code serves once: only a new sign-in gives another.
        playGames.SignOut();
        playGames.SignIn(answer =>
        {
            TembricIdDebug.LogDebug($"GooglePlayGames: {answer.Status}, authenticated: {playGames.IsSignedIn}");
            // The promise resolves for every status; those not named here keep the provider's
            // error code.
            promise.Resolve(answer.Status switch
            {
                SignInStatus.Success => SocialTokenResponse.CreateSuccessfulResponse(answer.Token),
                SignInStatus.NoNetwork => SocialTokenResponse.CreateNetworkErrorResponse(),
                SignInStatus.Cancelled => SocialTokenResponse.CreateCanceledResponse(),
                _ => SocialTokenResponse.CreateSocialSdkErrorResponse(answer.ErrorCode),
            });
        });
        return promise;
    }

    public void SignOut() => PlayGames.SignOut();
}

public sealed class GooglePlayLoginRequestController : TokenRequestController
{
    private readonly IGooglePlayLoginService _service;

    public GooglePlayLoginRequestController(IWindowManager windows, IGooglePlayLoginService service)
        : base(windows, isCancelable: false)
    {
        // Start calls Ask straight away, so the service must already be in place.
        _service = service;
        Start();
    }

    protected override Promise<ISocialTokenResponse> Ask() => _service.Login();
}
