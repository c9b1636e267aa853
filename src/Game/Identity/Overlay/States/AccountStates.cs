/*
 * Holds the three screens around a registered account: the main window leads to the settings and
 * to the sign-out, and both can lead back to it. Each reads service.Account in Fill and needs it
 * to be there. The settings change the account's links: a press is dropped while IsBusy is set,
 * the request goes through the overlay's controller, and the answer clears IsBusy before the list,
 * the local storage and the window are brought up to date. The sign-out sends no request; it saves
 * the way back and hands over to AccountSelectionWindowState.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The registered player's home: the maker's applications, the settings and the way out.</summary>
public sealed class MainWindowState() : BaseWindowState<IMainWindow>(ViewNames.MAIN_WINDOW)
{
    /// <summary>
    /// Set at the start of Fill, since Find searches it, both while the window is filled and later
    /// when a button is pressed.
    /// </summary>
    private InternalAccount _account = null!;

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.ProfileWindow;

    protected override void Fill()
    {
        _account = service.Account!.internalAccount;
        UpdateEmail(_account.email);
        Window.SettingsButtonClickEvent = OpenSettings;
        Window.SignOutButtonClickEvent = SignOut;
        Window.OpenAppButtonClickEvent = OpenApp;
        Window.InstallButtonClickEvent = InstallApp;
        // The running application is added apart from the loop, which skips its id. Find gives
        // null when the account has no list or the id is not in it, and the window is then handed
        // that null.
        Window.AddToMyApps(Find(service.ApplicationId), ApplicationType.Current);
        foreach (var app in _account.applications ?? [])
        {
            if (app.id == service.ApplicationId)
            {
                continue;
            }

            // Two separate questions: being installed decides the type, isRegistered decides the
            // list. One that is installed but not registered goes to the other apps as Installed.
            var type = service.userAppsService.IsAppInstalled(app) ? ApplicationType.Installed : ApplicationType.NotInstalled;
            if (app.isRegistered)
            {
                Window.AddToMyApps(app, type);
            }
            else
            {
                Window.AddToOtherApps(app, type);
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
        // An id that is not among the account's applications opens nothing and is not reported.
        if (Find(id) is { } app)
        {
            service.userAppsService.OpenApp(app);
            Analytics.OnWindowClickAction(AnalyticsWindowType.ProfileWindow, trigger, app.title);
        }
    }
}

/// <summary>Links logins of other services to the account, and takes them off again.</summary>
public sealed class SettingsWindowState() : BaseWindowState<ISettingsWindow>(ViewNames.SETTINGS)
{
    private List<UserServiceData> _links = [];

    protected override void Fill()
    {
        var account = service.Account!.internalAccount;
        // An account without a list is given an empty one, so _links is the account's own list and
        // not a copy. What TakeLink and Unlink change in it is therefore changed in the account
        // before that is saved.
        _links = account.links ??= [];
        Window.LinkServiceButtonClickEvent = Link;
        Window.UnlinkServiceButtonClickEvent = Unlink;
        Window.UpdateMyApp(account.applications?.FirstOrDefault(app => app.id == service.ApplicationId));
        Window.UpdateServices(_links, overlay.GetSupportedLoginServices());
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

    /// <summary>
    /// Runs in two steps under one IsBusy: the provider gives a token, then the server links it.
    /// Success and failure both pass through EndLinking, which frees the buttons. A type without a
    /// controller does nothing.
    /// </summary>
    private void Link(string serviceType)
    {
        if (IsBusy || overlay.GetLoginServiceControllerByType(serviceType) is not { } login)
        {
            return;
        }

        Analytics.OnLinkClickAction(serviceType);
        IsBusy = true;
        Window.StartLinkLoading(serviceType);
        login.GetLinkToken().Done(answer =>
        {
            if (answer.GetStatus() == SocialTokenResponseStatus.Success)
            {
                var request = overlay.CreateServerRequestController(login.LinkService(answer.GetToken()!), AnalyticAction.LINK_ACCOUNT, serviceType);
                // A provider login whose link failed is signed out again. ErrorPromise resolves
                // before ResultPromise, so this comes before TakeLink lets the player press
                // anything.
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
        Window.FinishLinkLoading(serviceType);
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
            Window.AddService(response.data!);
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
        Window.StartUnlinkLoading(link);
        overlay.CreateServerRequestController(login.UnlinkService(link.id), AnalyticAction.UNLINK_ACCOUNT, type).ResultPromise.Done(response =>
        {
            IsBusy = false;
            Window.FinishUnlinkLoading(link);
            Analytics.OnUnlinkCompleted(type, !response.isError);
            if (response.IsTokenExpiredError())
            {
                ProcessExpiredTokenCase();
            }
            else if (!response.isError)
            {
                // Only the server's consent removes the link and signs out of the provider. After
                // any other answer but an expired token the link stays in the list and in the
                // window.
                _links.Remove(link);
                service.SaveAccountToLocalStorage();
                Window.RemoveService(link);
                login.SignOut();
            }
        });
    }
}

/// <summary>Offers another account; the present one stays until the player has chosen.</summary>
public sealed class SignOutWindowState() : BaseWindowState<ISignOutWindow>(ViewNames.SIGN_OUT)
{
    private string? _email;

    protected override void Fill()
    {
        _email = service.Account!.internalAccount.email;
        UpdateEmail(_email);
        Window.CancelButtonClickEvent = OnBackButtonClick;
        Window.SwitchAccountButtonClickEvent = SwitchAccount;
        Window.UpdateEmail(_email);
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
        // The address is kept with the token still in use, so that the account can be chosen again
        // after another has taken its place. The account itself is not changed here, and one
        // without an address is not saved.
        if (_email is not null)
        {
            service.LocalStorage!.AddSavedEmail(_email, service.Account!.internalAccount.token);
        }

        overlay.Transition(new AccountSelectionWindowState());
    }
}
