namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The registered player's home: the maker's applications, the settings and the way out.</summary>
public sealed class MainWindowState : BaseWindowState
{
    private IMainWindow? _window;
    private InternalAccount _account = null!;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        _account = service.Account!.internalAccount;
        UpdateEmail(_account.email);
        LoadWindow<IMainWindow>(ViewNames.MAIN_WINDOW, Fill);
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.SettingsButtonClickEvent -= OpenSettings;
            window.SignOutButtonClickEvent -= SignOut;
            window.OpenAppButtonClickEvent -= OpenApp;
            window.InstallButtonClickEvent -= InstallApp;
            window.Close();
        }

        base.OnExitState();
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.ProfileWindow;

    private void Fill(IMainWindow window)
    {
        _window = window;
        window.SettingsButtonClickEvent += OpenSettings;
        window.SignOutButtonClickEvent += SignOut;
        window.OpenAppButtonClickEvent += OpenApp;
        window.InstallButtonClickEvent += InstallApp;
        window.AddToMyApps(Find(service.ApplicationId), ApplicationType.Current);
        foreach (var app in _account.applications ?? [])
        {
            if (app.id == service.ApplicationId)
            {
                continue;
            }

            var type = service.userAppsService.IsAppInstalled(app) ? ApplicationType.Installed : ApplicationType.NotInstalled;
            if (app.isRegistered)
            {
                window.AddToMyApps(app, type);
            }
            else
            {
                window.AddToOtherApps(app, type);
            }
        }
    }

    private UserApplicationData? Find(short id) => _account.applications?.FirstOrDefault(app => app.id == id);

    private void OpenSettings()
    {
        overlay.Transition(new SettingsWindowState());
        Analytics.OnWindowClickAction(AnalyticsWindowType.ProfileWindow, AnalyticTriggers.SETTINGS_BUTTON, null);
    }

    private void SignOut()
    {
        overlay.Transition(new SignOutWindowState());
        Analytics.OnWindowClickAction(AnalyticsWindowType.ProfileWindow, AnalyticTriggers.SIGN_OUT_BUTTON, null);
    }

    private void OpenApp(short id) => Open(id, AnalyticTriggers.PLAY_BUTTON);

    // One that is not installed opens its page in the store.
    private void InstallApp(short id) => Open(id, AnalyticTriggers.INSTALL_BUTTON);

    private void Open(short id, string trigger)
    {
        if (Find(id) is { } app)
        {
            service.userAppsService.OpenApp(app);
            Analytics.OnWindowClickAction(AnalyticsWindowType.ProfileWindow, trigger, app.title);
        }
    }
}

/// <summary>Links logins of other services to the account, and takes them off again.</summary>
public sealed class SettingsWindowState : BaseWindowState
{
    private ISettingsWindow? _window;
    private InternalAccount _account = null!;
    private List<UserServiceData> _links = [];

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        _account = service.Account!.internalAccount;
        _links = _account.links ??= [];
        LoadWindow<ISettingsWindow>(ViewNames.SETTINGS, window =>
        {
            _window = window;
            window.LinkServiceButtonClickEvent += Link;
            window.UnlinkServiceButtonClickEvent += Unlink;
            window.UpdateMyApp(_account.applications?.FirstOrDefault(app => app.id == service.ApplicationId));
            window.UpdateServices(_links, overlay.GetSupportedLoginServices());
        });
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.LinkServiceButtonClickEvent -= Link;
            window.UnlinkServiceButtonClickEvent -= Unlink;
            window.Close();
        }

        base.OnExitState();
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.SettingsWindow;

    protected override bool IsBackButtonVisible() => true;

    protected override void OnBackButtonClick()
    {
        if (!IsBusy)
        {
            overlay.Transition(new MainWindowState());
        }
    }

    private void Link(string serviceType)
    {
        if (IsBusy || overlay.GetLoginServiceControllerByType(serviceType) is not { } login)
        {
            return;
        }

        Analytics.OnLinkClickAction(serviceType);
        IsBusy = true;
        _window!.StartLinkLoading(serviceType);
        login.GetLinkToken().Done(answer =>
        {
            if (answer.GetStatus() == SocialTokenResponseStatus.Success)
            {
                var request = overlay.CreateServerRequestController(login.LinkService(answer.GetToken()!), AnalyticAction.LINK_ACCOUNT, serviceType);
                request.ErrorPromise.Done(login.SignOut);
                request.ResultPromise.Done(response => TakeLink(serviceType, response));
            }
            else
            {
                EndLinking(serviceType, success: false);
            }

            answer.Track(Analytics, AnalyticAction.LINK_ACCOUNT, serviceType);
        });
    }

    private void EndLinking(string serviceType, bool success)
    {
        IsBusy = false;
        _window!.FinishLinkLoading(serviceType);
        Analytics.OnLinkCompleted(serviceType, success);
    }

    private void TakeLink(string serviceType, ServerResponse<UserServiceData> response)
    {
        EndLinking(serviceType, !response.isError);
        if (response.IsTokenExpiredError())
        {
            ProcessExpiredTokenCase();
        }
        else if (!response.isError)
        {
            _links.Add(response.data!);
            service.SaveAccountToLocalStorage();
            _window!.AddService(response.data!);
        }
    }

    private void Unlink(UserServiceData? link)
    {
        if (IsBusy || link?.type is not { } type || overlay.GetLoginServiceControllerByType(type) is not { } login)
        {
            return;
        }

        Analytics.OnUnlinkClickAction(type);
        IsBusy = true;
        _window!.StartUnlinkLoading(link);
        overlay.CreateServerRequestController(login.UnlinkService(link.id), AnalyticAction.UNLINK_ACCOUNT, type).ResultPromise.Done(response =>
        {
            IsBusy = false;
            _window.FinishUnlinkLoading(link);
            Analytics.OnUnlinkCompleted(type, !response.isError);
            if (response.IsTokenExpiredError())
            {
                ProcessExpiredTokenCase();
            }
            else if (!response.isError)
            {
                _links.Remove(link);
                service.SaveAccountToLocalStorage();
                _window.RemoveService(link);
                login.SignOut();
            }
        });
    }
}

/// <summary>Offers another account; the present one stays until the player has chosen.</summary>
public sealed class SignOutWindowState : BaseWindowState
{
    private ISignOutWindow? _window;
    private string? _email;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        _email = service.Account!.internalAccount.email;
        UpdateEmail(_email);
        LoadWindow<ISignOutWindow>(ViewNames.SIGN_OUT, window =>
        {
            _window = window;
            window.CancelButtonClickEvent += OnBackButtonClick;
            window.SwitchAccountButtonClickEvent += SwitchAccount;
            window.UpdateEmail(_email);
        });
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.CancelButtonClickEvent -= OnBackButtonClick;
            window.SwitchAccountButtonClickEvent -= SwitchAccount;
            window.Close();
        }

        base.OnExitState();
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.SignOutWindow;

    protected override bool IsBackButtonVisible() => true;

    protected override void OnBackButtonClick()
    {
        if (!IsBusy)
        {
            overlay.Transition(new MainWindowState());
        }
    }

    private void SwitchAccount()
    {
        if (_email is not null)
        {
            service.LocalStorage!.AddSavedEmail(_email, service.Account!.internalAccount.token);
        }

        overlay.Transition(new AccountSelectionWindowState());
    }
}
