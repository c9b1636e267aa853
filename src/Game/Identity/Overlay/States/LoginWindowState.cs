/*
 * Ties a login window to an AuthController: StartProviders needs the open window and is called
 * from Fill, the outcome comes back through the listener methods, and OnExitState disables the
 * controller.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A screen that one can also log in from by a provider.</summary>
public abstract class LoginWindowState<TWindow>(string name) : BaseWindowState<TWindow>(name), IAuthControllerListener
    where TWindow : class, ILoginWindow
{
    private AuthController? _auth;

    public override void OnExitState()
    {
        _auth?.Disable();
        base.OnExitState();
    }

    public void StartAuthLoading()
    {
        // This also holds back quit, escape and back, whose handlers look at IsBusy and not at the
        // buttons.
        IsBusy = true;
        Window.EnableButtons(false);
    }

    public void FinishAuthLoading()
    {
        IsBusy = false;
        Window.EnableButtons(true);
    }

    public void AuthSuccess(UserResponseData user)
    {
        overlay.SwitchAccount(user);
        overlay.Transition(new MainWindowState());
    }

    public abstract void ServiceNotLinked(AuthLinkToken linkToken);

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.LoginWindow;

    protected AuthController StartProviders()
    {
        _auth = new AuthController(overlay, Window.AuthView, this);
        _auth.Enable();
        return _auth;
    }
}
