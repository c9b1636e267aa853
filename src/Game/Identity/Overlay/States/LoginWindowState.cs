namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A screen that one can also log in from by a provider.</summary>
public abstract class LoginWindowState : BaseWindowState, IAuthControllerListener
{
    private AuthController? _auth;

    public override void OnExitState()
    {
        _auth?.Disable();
        base.OnExitState();
    }

    public void StartAuthLoading()
    {
        IsBusy = true;
        EnableButtons(false);
    }

    public void FinishAuthLoading()
    {
        IsBusy = false;
        EnableButtons(true);
    }

    public void AuthSuccess(UserResponseData user)
    {
        overlay.SwitchAccount(user);
        overlay.Transition(new MainWindowState());
    }

    public abstract void ServiceNotLinked(AuthLinkToken linkToken);

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.LoginWindow;

    protected abstract void EnableButtons(bool isEnabled);

    protected AuthController StartProviders(IAuthView view)
    {
        _auth = new AuthController(overlay, view, this);
        _auth.Enable();
        return _auth;
    }
}
