/*
 * Runs the provider buttons of a login screen. A click asks the provider's controller for a token,
 * exchanges it at the server for an account, and passes the listener either the account or a token
 * for linking. IsBusy spans the whole exchange, and Finish is the one place that clears it and
 * ends the loading display.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A login screen that shows providers' buttons.</summary>
public interface IAuthControllerListener
{
    void StartAuthLoading();

    void FinishAuthLoading();

    void AuthSuccess(UserResponseData user);

    /// <summary>The provider's login belongs to no account yet.</summary>
    void ServiceNotLinked(AuthLinkToken linkToken);
}

/// <summary>Signs in by a provider: its token first, then the account that it belongs to.</summary>
public sealed class AuthController(OverlayController overlay, IAuthView view, IAuthControllerListener listener)
{
    public bool IsBusy { get; private set; }

    /// <summary>
    /// Pair each call with one of Disable: a second Enable without it would subscribe Connect
    /// twice. Disable stops new clicks but not a login under way.
    /// </summary>
    public void Enable()
    {
        view.UpdateServiceButtonVisibility(overlay.GetSupportedLoginServices());
        view.ConnectViaServiceButtonClickEvent += Connect;
    }

    public void Disable() => view.ConnectViaServiceButtonClickEvent -= Connect;

    public void UpdateVisibility(bool isVisible) => view.UpdateVisibility(isVisible);

    private void Connect(string serviceType)
    {
        // A click during a running login, or for a type without a controller, is ignored before
        // anything is shown or counted.
        if (IsBusy || overlay.GetLoginServiceControllerByType(serviceType) is not { } login)
        {
            return;
        }

        overlay.Analytics.OnConnectWindowAction(serviceType);
        IsBusy = true;
        view.StartServiceAuthLoading(serviceType);
        listener.StartAuthLoading();
        login.GetLinkToken().Done(answer =>
        {
            if (answer.GetStatus() == SocialTokenResponseStatus.Success)
            {
                var request = overlay.CreateServerRequestController(login.Auth(answer.GetToken()!), AnalyticAction.AUTH, serviceType);
                // When the server request fails, the provider is signed out too, so the next try
                // starts with a new login there.
                request.ErrorPromise.Done(login.SignOut);
                request.ResultPromise.Done(response => TakeUser(serviceType, response));
            }
            else
            {
                Finish(serviceType, success: false);
            }

            answer.Track(overlay.Analytics, AnalyticAction.AUTH, serviceType);
        });
    }

    private void Finish(string serviceType, bool success)
    {
        IsBusy = false;
        view.FinishServiceAuthLoading(serviceType);
        listener.FinishAuthLoading();
        overlay.Analytics.OnSignInCompleted(serviceType, success);
    }

    private void TakeUser(string serviceType, ServerResponse<ServiceAuthResponseData> response)
    {
        // Comes before the listener is told, so the screen is no longer busy when it moves on. A
        // login without an account still counts as a success, for only isError decides.
        Finish(serviceType, !response.isError);
        // A token wins over a linkToken. With neither, as after an error without data, the
        // listener hears only that loading has ended.
        if (response.data is { token: not null } user)
        {
            listener.AuthSuccess(user);
        }
        else if (response.data is { linkToken: { } linkToken })
        {
            listener.ServiceNotLinked(new AuthLinkToken(serviceType, linkToken));
        }
    }
}
