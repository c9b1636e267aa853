/*
 * Logs in or links through Game Center, whose proof is a set of credentials rather than a single
 * string. GetLinkToken runs a GameCenterLoginRequestController, writes the credentials as JSON and
 * returns that as the token; Auth and LinkService read the JSON back before they call the server.
 * The request controller repeats the login for as long as the network fails and the player agrees
 * to retry.
 */
using System.Text.Json;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>No platform offers it in this build.</summary>
public sealed class GameCenterLoginServiceController(OverlayController overlay, IGameCenterLoginService gameCenterLoginService) : LoginServiceController(overlay)
{
    public override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_GAME_CENTER;

    /// <summary>The token is the credentials' text: they travel through the login as any other provider's token does.</summary>
    public override IPromise<ISocialTokenResponse> GetLinkToken()
    {
        var token = new Promise<ISocialTokenResponse>();
        // The error text is dropped here. Just the default branch keeps the error code; network
        // and internal errors are told by their status alone.
        new GameCenterLoginRequestController(Overlay.CurrentWindowManager, gameCenterLoginService).Done(response => token.Resolve(response.status switch
        {
            SocialTokenResponseStatus.Success => SocialTokenResponse.CreateSuccessfulResponse(JsonSerializer.Serialize(response.credentials)),
            SocialTokenResponseStatus.NetworkError => SocialTokenResponse.CreateNetworkErrorResponse(),
            SocialTokenResponseStatus.InternalSdkError => SocialTokenResponse.CreateInternalSdkErrorResponse(),
            _ => SocialTokenResponse.CreateSocialSdkErrorResponse(response.errorCode),
        }));
        return token;
    }

    public override IServerRequest<ServiceAuthResponseData> Auth(string token) => Server.GameCenterAuth(Read(token), PreviousToken);

    public override IServerRequest<UserServiceData> LinkService(string token) => Server.LinkGameCenter(Read(token));

    public override bool IsAvailable() => GameCenter.IsAuthenticated;

    /// <summary>
    /// Expects the JSON that GetLinkToken wrote; a token from another provider is not valid input,
    /// and text that is not JSON throws.
    /// </summary>
    private static GameCenterCredentials Read(string token) => JsonSerializer.Deserialize<GameCenterCredentials>(token)!;
}

/// <summary>Asks for the credentials; where the network failed, the player may try again.</summary>
public sealed class GameCenterLoginRequestController : Promise<GameCenterCredentialsResponse>
{
    private readonly IWindowManager _windows;
    private readonly IGameCenterLoginService _service;

    public GameCenterLoginRequestController(IWindowManager windows, IGameCenterLoginService service)
    {
        (_windows, _service) = (windows, service);
        // The login begins with construction, so the caller has only to wait for the promise.
        Send();
    }

    private void Send() => _service.Login().Done(response =>
    {
        if (response.status == SocialTokenResponseStatus.NetworkError)
        {
            // Send is passed as the retry action and starts a whole new login. If the player
            // declines, the promise resolves with the network error that led to the question.
            _windows.AskToRetry(cancelable: true, Send, () => Resolve(response));
        }
        else
        {
            Resolve(response);
        }
    });
}
