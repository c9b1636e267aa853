/*
 * Collects the Game Center credentials that the identity server needs. Login starts a
 * GameCenterCredentialsRequest, which checks that the player is signed in and then asks for two
 * identities in turn, the current kind first and the deprecated kind after it. Failures are
 * resolved as responses with a status, and Login only adds a log line to the result.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <param name="credentials">Set on success.</param>
public sealed record GameCenterCredentialsResponse(
    SocialTokenResponseStatus status, long errorCode = 0, string? error = null, GameCenterCredentials? credentials = null);

public interface IGameCenterLoginService
{
    IPromise<GameCenterCredentialsResponse> Login();
}

public sealed class GameCenterLoginService : IGameCenterLoginService
{
    public IPromise<GameCenterCredentialsResponse> Login()
    {
        var request = new GameCenterCredentialsRequest();
        request.Done(response =>
        {
            // Credentials are set on success alone, so their absence is the test for failure.
            if (response.credentials is null)
            {
                TembricIdDebug.LogError($"GCIdentity error: {response.error}");
            }
            else
            {
                TembricIdDebug.LogDebug("The Game Center credentials were received");
            }
        });
        return request;
    }
}

/// <summary>The player's name with two signatures; the older kind may be missing.</summary>
public sealed class GameCenterCredentialsRequest : Promise<GameCenterCredentialsResponse>
{
    public GameCenterCredentialsRequest()
    {
        // Without a signed-in player there is nobody to prove, so the platform is not asked and
        // the promise is already resolved when the constructor returns.
        if (!GameCenter.IsAuthenticated)
        {
            Resolve(new(SocialTokenResponseStatus.InternalSdkError, error: "User is not logged in GameCenter"));
            return;
        }

        new GameCenterIdentityRequest(useDeprecatedMethod: false).Done(current =>
        {
            // The current signature is required: without it the login fails here, and the
            // deprecated one is not requested.
            if (current.signature is null)
            {
                var status = current.isNetworkError ? SocialTokenResponseStatus.NetworkError : SocialTokenResponseStatus.SocialSdkError;
                Resolve(new(status, current.errorCode, current.error));
                return;
            }

            // Started only after the first answer, since both requests listen to the same
            // receiver. If this one fails, its signature is null and the result is still Success.
            new GameCenterIdentityRequest(useDeprecatedMethod: true).Done(deprecated => Resolve(new(
                SocialTokenResponseStatus.Success,
                credentials: new() { displayName = GameCenter.UserName, teamPlayerSignature = current.signature, playerSignatureDeprecated = deprecated.signature })));
        });
    }
}
