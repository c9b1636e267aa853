/*
 * Signs a player in with Apple and turns the answer into a token response for the identity server.
 * AppleSignInService puts the manager into a per-frame updater and starts an AppleSignInRequest,
 * which resolves itself from the manager's success or failure callback. The updater has to run
 * while the request waits, because the manager delivers its answer from Update. AppleAuthManager
 * implements the same contract on top of the device's sign-in provider.
 */
using System.Text;

namespace Velmora.Game.VuvoVivovaRIR;

public sealed class AppleLoginServiceController(OverlayController overlay, IAppleSignInService appleSignInService) : LoginServiceController(overlay)
{
    public override string GetServiceType() => TembricIdConstants.SERVICE_TYPE_APPLE_ID;

    /// <summary>
    /// The service's promise is handed on as it is, with no cancel button or retry window around
    /// it.
    /// </summary>
    public override IPromise<ISocialTokenResponse> GetLinkToken() => appleSignInService.Login();

    public override IServerRequest<ServiceAuthResponseData> Auth(string token) => Server.AppleAuth(token, PreviousToken);

    public override IServerRequest<UserServiceData> LinkService(string token) => Server.LinkApple(token);
}

public interface IAppleSignInService
{
    IPromise<ISocialTokenResponse> Login();
}

/// <param name="manager">None where the device has no Sign in with Apple.</param>
public sealed class AppleSignInService(IAppleAuthManager? manager) : IAppleSignInService
{
    public IPromise<ISocialTokenResponse> Login()
    {
        // The missing manager is reported by an exception at the call, not by a response in the
        // promise.
        if (manager is null)
        {
            throw new NotSupportedException("This device has no Sign in with Apple.");
        }

        var updater = AppleAuthManagerUpdater.Instance;
        updater.Manager = manager;
        // Without these frame updates the manager's answer would stay undelivered and the request
        // would not finish.
        updater.Enabled = true;
        var request = new AppleSignInRequest(manager);
        // Success and failure both end in Resolve, so the updates stop after either.
        request.Done(() => updater.Enabled = false);
        return request;
    }
}

/// <summary>One sign-in. The code that Apple hands out goes to the identity server; the log names only the person.</summary>
public sealed class AppleSignInRequest : Promise<ISocialTokenResponse>
{
    public AppleSignInRequest(IAppleAuthManager manager) => manager.LoginWithAppleId(Take, Fail);

    private void Take(AppleCredential credential)
    {
        TembricIdDebug.LogDebug($"AppleSignIn Success User: {credential.User}");
        // A credential without an authorization code counts as an internal SDK error even though
        // Apple reported success, since there is nothing to send to the server. Otherwise the
        // bytes are read as UTF-8 text and become the token.
        Resolve(credential.AuthorizationCode is { } code
            ? SocialTokenResponse.CreateSuccessfulResponse(Encoding.UTF8.GetString(code))
            : SocialTokenResponse.CreateInternalSdkErrorResponse());
    }

    private void Fail(AppleError error)
    {
        TembricIdDebug.LogError($"AppleSignIn Error Code: {error.Code} Reason: {error.FailureReason} Description: {error.Description}");
        Resolve(SocialTokenResponse.CreateSocialSdkErrorResponse(error.Code));
    }
}

/// <summary>Lets the manager answer, once a frame, while somebody signs in.</summary>
public sealed class AppleAuthManagerUpdater : Behaviour
{
    public static AppleAuthManagerUpdater Instance => TembricIdEngineComponent.Instance.Object.GetOrAdd<AppleAuthManagerUpdater>();

    public IAppleAuthManager? Manager { get; set; }

    protected override void OnUpdate() => Manager?.Update();
}

/// <param name="AuthorizationCode">None for a password that the device had kept.</param>
public sealed record AppleCredential(string User, byte[]? AuthorizationCode);

public sealed record AppleError(long Code, string FailureReason, string Description);

/// <summary>The platform's Sign in with Apple. Its answers wait for <see cref="Update"/>.</summary>
public interface IAppleAuthManager
{
    void LoginWithAppleId(Action<AppleCredential> success, Action<AppleError> failure);

    void Update();
}

/// <summary>The desktop's stand-in.</summary>
public sealed class AppleAuthManager : IAppleAuthManager
{
    private const long Unknown = 1000;
    private const long Canceled = 1001;

    /// <summary>
    /// The answer that waits for the next Update; null when there is none.
    /// </summary>
    private Action? _answer;

    /// <summary>
    /// The provider's callback does not call success or failure directly. It stores the call in
    /// _answer, so the caller hears the result from Update, as the interface promises.
    /// </summary>
    public void LoginWithAppleId(Action<AppleCredential> success, Action<AppleError> failure) =>
        Stage.Current.Device.SignIn("apple").SignIn(answer => _answer = () =>
        {
            if (answer.Status == SignInStatus.Success)
            {
                success(new AppleCredential(answer.UserId, Encoding.UTF8.GetBytes(answer.Token)));
            }
            else
            {
                // Cancelled gives code 1001 and every other failure 1000; the status name serves
                // as the reason, for example "NoNetwork".
                failure(new AppleError(answer.Status == SignInStatus.Cancelled ? Canceled : Unknown, answer.Status.ToString(), ""));
            }
        });

    public void Update()
    {
        var answer = _answer;
        // Cleared before the call, so an answer is delivered once and a new login started from
        // within the callback can store its own answer without losing it.
        _answer = null;
        answer?.Invoke();
    }
}
