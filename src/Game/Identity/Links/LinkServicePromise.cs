/*
 * Links a provider login and resolves itself with the outcome. Send chooses the request by the
 * state of the account: registered accounts use the link request, guests the login request.
 * Subclasses supply these two requests and the provider's type, while the base class reads the
 * answers, updates the service and builds the result.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// Links a provider login without any window: a registered account gets it as one more login,
/// a guest becomes the account that it belongs to.
/// </summary>
public abstract class LinkServicePromise(TembricIdService service) : Promise<LinkServiceResult>
{
    /// <summary>
    /// Valid only once the service is initialized. Send checks that before it calls GetLinkRequest
    /// or GetAuthRequest, where the subclasses use it.
    /// </summary>
    protected TembricIdServer Server => service.Server!;

    /// <summary>
    /// The guest's token, read when the login request is made, so the server learns which account
    /// was in use before.
    /// </summary>
    protected string? PreviousToken => service.Account?.Token;

    /// <summary>
    /// Nothing happens until this is called. Without an initialized service and an account it
    /// resolves at once with TembricIdInitRequired and sends no request.
    /// </summary>
    public void Send()
    {
        if (!service.IsInitialized || service.Account is not { } account)
        {
            Resolve(LinkServiceResult.CreateErrorResult(LinkServiceResultType.TembricIdInitRequired));
            service.analyticsService.OnError(ErrorEvent.CreateErrorEvent(AnalyticAction.CUSTOM_LINK, ErrorEventType.InitRequired, GetServiceType()));
        }
        else if (account.IsRegistered)
        {
            GetLinkRequest().Send().Done(Link);
        }
        else
        {
            GetAuthRequest().Send().Done(SignIn);
        }
    }

    protected abstract IServerRequest<UserServiceData> GetLinkRequest();

    protected abstract IServerRequest<ServiceAuthResponseData> GetAuthRequest();

    protected abstract string GetServiceType();

    private void Link(ServerResponse<UserServiceData> response)
    {
        response.Track(service.analyticsService, AnalyticAction.CUSTOM_LINK, GetServiceType());
        if (response.isError)
        {
            Resolve(LinkServiceResult.CreateErrorResult(response));
            return;
        }

        // The account is updated before the promise resolves, so the account in the result already
        // has the new login.
        service.AddServiceToAccount(response.data!);
        Succeed();
    }

    private void SignIn(ServerResponse<ServiceAuthResponseData> response)
    {
        if (response.isError)
        {
            Resolve(LinkServiceResult.CreateErrorResult(response));
        }
        else if (response.data!.token is null)
        {
            Resolve(LinkServiceResult.CreateErrorResult(LinkServiceResultType.ServiceNotLinkedToAnyAccount));
        }
        else
        {
            service.UpdateRegisteredAccount(response.data);
            Succeed();
        }
    }

    // The overlay may have dropped the account meanwhile.
    private void Succeed() => Resolve(service.Account is { } account
        ? LinkServiceResult.CreateSuccessfulResult(account)
        : LinkServiceResult.CreateErrorResult(LinkServiceResultType.TembricIdTokenExpired));
}

/// <summary>
/// The token must be obtained beforehand; this class doesn't ask Facebook for one.
/// </summary>
public sealed class LinkFacebookPromise(TembricIdService service, string facebookToken) : LinkServicePromise(service)
{
    protected override IServerRequest<UserServiceData> GetLinkRequest() => Server.LinkFacebook(facebookToken);

    protected override IServerRequest<ServiceAuthResponseData> GetAuthRequest() => Server.FacebookAuth(facebookToken, PreviousToken);

    protected override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_FACEBOOK;
}

/// <summary>
/// Takes an authorization code, which the server's Google Play requests send under "code", and not
/// a player's token.
/// </summary>
public sealed class LinkGooglePlayPromise(TembricIdService service, string authCode) : LinkServicePromise(service)
{
    protected override IServerRequest<UserServiceData> GetLinkRequest() => Server.LinkGooglePlay(authCode);

    protected override IServerRequest<ServiceAuthResponseData> GetAuthRequest() => Server.GooglePlayAuth(authCode, PreviousToken);

    protected override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_GOOGLE_PLAY;
}
