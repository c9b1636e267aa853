/*
 * Gets a Facebook token from the game and uses it to log in or to link an account.
 * FacebookTokenRequestController asks as soon as it is built: each Ask sends a
 * FacebookTokenRequest, which hands a new FacebookTokenPromise to the game's listener. The
 * listener ends the request by calling one of the promise's Send methods.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The game holds the Facebook session; the overlay asks it for the token.</summary>
public sealed class FacebookLoginServiceController(OverlayController overlay) : LoginServiceController(overlay)
{
    public override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_FACEBOOK;

    public override IPromise<ISocialTokenResponse> GetLinkToken() => Overlay.CreateFacebookTokenRequestController();

    public override IServerRequest<ServiceAuthResponseData> Auth(string token) => Server.FacebookAuth(token, PreviousToken);

    public override IServerRequest<UserServiceData> LinkService(string token) => Server.LinkFacebook(token);

    public override void SignOut() => Overlay.OnFacebookUnlinked();
}

public sealed class FacebookTokenPromise : Promise<ISocialTokenResponse>, IFacebookTokenCallback
{
    public void SendToken(string token) => Resolve(SocialTokenResponse.CreateSuccessfulResponse(token));

    public void SendCancelled() => Resolve(SocialTokenResponse.CreateCanceledResponse());

    /// <summary>
    /// The listener's error carries no code and is passed on as a network error, which makes the
    /// token controller offer another try.
    /// </summary>
    public void SendError() => Resolve(SocialTokenResponse.CreateNetworkErrorResponse());
}

public sealed class FacebookTokenRequest(ITembricIdOverlayListener? listener)
{
    public FacebookTokenPromise Send()
    {
        var promise = new FacebookTokenPromise();
        if (listener is null)
        {
            // With no listener nobody could answer, so the request ends at once as cancelled
            // instead of waiting forever.
            promise.SendCancelled();
        }

        listener?.OnFacebookLoginRequired(promise);
        return promise;
    }
}

public sealed class FacebookTokenRequestController : TokenRequestController
{
    private readonly FacebookTokenRequest _request;

    public FacebookTokenRequestController(IWindowManager windows, FacebookTokenRequest request)
        : base(windows, isCancelable: true)
    {
        // Must be set before Start, which calls Ask and so reads this field.
        _request = request;
        Start();
    }

    protected override Promise<ISocialTokenResponse> Ask() => _request.Send();
}
