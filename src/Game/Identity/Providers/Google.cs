/*
 * Gets a Google token from the device's sign-in provider and uses it to log in or to link an
 * account. GoogleSignInRequestController asks GoogleSignInService as soon as it is built, and the
 * service translates the provider's status into one of the Send methods of GoogleSignInPromise.
 * Cancelling and retrying after a network failure are left to the base controller.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed class GoogleLoginServiceController(OverlayController overlay, IGoogleSignInService signIn) : LoginServiceController(overlay)
{
    public override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_GOOGLE;

    public override IPromise<ISocialTokenResponse> GetLinkToken() => new GoogleSignInRequestController(Overlay.CurrentWindowManager, signIn);

    public override IServerRequest<ServiceAuthResponseData> Auth(string token) => Server.GoogleAuth(token, PreviousToken);

    public override IServerRequest<UserServiceData> LinkService(string token) => Server.LinkGoogle(token);
}

public interface IGoogleSignInService
{
    GoogleSignInPromise Login();
}

/// <summary>
/// Names the four possible outcomes, so that a service reports a result without building the
/// response itself.
/// </summary>
public sealed class GoogleSignInPromise : Promise<ISocialTokenResponse>
{
    public void SendToken(string token) => Resolve(SocialTokenResponse.CreateSuccessfulResponse(token));

    public void SendNetworkError() => Resolve(SocialTokenResponse.CreateNetworkErrorResponse());

    public void SendCancelled() => Resolve(SocialTokenResponse.CreateCanceledResponse());

    public void SendError(long code) => Resolve(SocialTokenResponse.CreateSocialSdkErrorResponse(code));
}

/// <summary>Signs in anew each time: no account that was used before is taken without a question.</summary>
public sealed class GoogleSignInService : IGoogleSignInService
{
    public GoogleSignInPromise Login()
    {
        var google = Stage.Current.Device.SignIn("google");
        var promise = new GoogleSignInPromise();
        // Has to come before SignIn: it drops the account of an earlier login, which might
        // otherwise be taken again unasked.
        google.SignOut();
        google.SignIn(answer =>
        {
            TembricIdDebug.LogDebug($"GoogleSignIn: {answer.Status}");
            switch (answer.Status)
            {
                case SignInStatus.Success:
                    promise.SendToken(answer.Token);
                    // The token is already handed on, and the server needs nothing more from the
                    // device's session, so no account stays signed in.
                    google.SignOut();
                    break;
                case SignInStatus.Cancelled:
                    promise.SendCancelled();
                    break;
                case SignInStatus.NoNetwork:
                    // This is the one outcome that leads to the retry window; a retry calls Login
                    // again and gets a new promise.
                    promise.SendNetworkError();
                    break;
                // Any other status is passed on with the provider's own error code.
                default:
                    promise.SendError(answer.ErrorCode);
                    break;
            }
        });
        return promise;
    }
}

public sealed class GoogleSignInRequestController : TokenRequestController
{
    private readonly IGoogleSignInService _service;

    public GoogleSignInRequestController(IWindowManager windows, IGoogleSignInService service)
        : base(windows, isCancelable: true)
    {
        // Set before Start, because Start calls Ask, which uses the service at once.
        _service = service;
        Start();
    }

    protected override Promise<ISocialTokenResponse> Ask() => _service.Login();
}
