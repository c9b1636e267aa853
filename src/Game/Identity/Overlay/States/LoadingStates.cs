/*
 * Covers a wait with the loading screen while it is settled where the overlay goes next.
 * OnEnterState opens the window and then calls Start, where each state does its work:
 * LoadingScreenState picks the first real screen of an opening, and ReinitState obtains an account
 * before the overlay closes. OnExitState holds back the next state until the window is gone.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Shows only the loading screen; it is left once the screen has faded.</summary>
public abstract class LoadingState : OverlayState
{
    private IWindow? _window;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        overlay.CurrentWindowManager.LoadWindow(ViewNames.LOADING_SCREEN).Done(window =>
        {
            _window = window;
            window.Open();
            Start(window);
        });
    }

    public override void OnExitState()
    {
        if (_window is null)
        {
            base.OnExitState();
            return;
        }

        // Taken before Close, so that the end of the fading is not missed. The base exit runs only
        // then; it marks the state as left and resolves the promise that the next state waits for.
        var gone = _window.GetDisablePromise();
        _window.Close();
        gone.Done(base.OnExitState);
    }

    protected abstract void Start(IWindow window);

    protected void ForceClose() => _window?.ForceClose();
}

/// <summary>Decides where an opening begins.</summary>
public sealed class LoadingScreenState : LoadingState
{
    protected override void Start(IWindow window)
    {
        // A code that is still awaited goes before the account, even a registered one, so the
        // player takes up the login where it stopped.
        if (service.LocalStorage!.GetCodeRequest() is { } request)
        {
            var linkToken = request is { linkType: { } type, linkToken: { } token } ? new AuthLinkToken(type, token) : null;
            overlay.Transition(new CodeEnteringWindowState(request.email, request.requestId, linkToken));
            Analytics.OnOverlayOpen();
        }
        else if (service.Account is { IsRegistered: true } account)
        {
            var me = service.Server!.GetMyUser(account.internalAccount.token, service.ShouldForceAccountRequest());
            // The controller sends the request as soon as it is created, so creating it here
            // delays the sending until the opening animation has ended.
            window.GetOpenAnimationPromise().Done(() =>
                overlay.CreateServerRequestController(me, AnalyticAction.OPEN_OVERLAY).ResultPromise.Done(TakeUser));
        }
        else
        {
            TransitionToNotRegisteredState();
            Analytics.OnOverlayOpen();
        }
    }

    private void TakeUser(ServerResponse<UserResponseData> response)
    {
        if (response.IsTokenExpiredError())
        {
            ProcessExpiredTokenCase();
        }
        else if (response.isError)
        {
            ForceClose();
            overlay.CloseDueNetworkError();
        }
        else
        {
            // From a cached answer only the token is taken and the present account stays; a fresh
            // one replaces the account as a whole.
            if (response.data!.cached)
            {
                service.UpdateToken(response.data.token);
            }
            else
            {
                overlay.SwitchAccount(response.data);
            }

            overlay.Transition(new MainWindowState());
            Analytics.OnOverlayOpen();
        }
    }
}

/// <summary>The overlay is to close without an account: it asks for one until there is one.</summary>
public sealed class ReinitState : LoadingState
{
    protected override void Start(IWindow window) => Ask();

    private void Ask() => overlay.CreateServerRequestControllerNonCancelable(service.Server!.Init(forceReturn: true)).ResultPromise.Done(response =>
    {
        if (response.isError)
        {
            // The overlay may not close without an account, so a failed answer leads to the next
            // request, until one brings a user.
            Ask();
            return;
        }

        var user = response.data!;
        if (user.isRegistered)
        {
            overlay.SwitchAccount(user);
        }
        else
        {
            service.UpdateGuestAccount(user.id, user.token);
        }

        overlay.Close();
    });
}
