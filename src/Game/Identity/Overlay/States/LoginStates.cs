namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The first of two login screens: by e-mail, or by a provider.</summary>
public sealed class EmailOrFacebookWindowState : LoginWindowState
{
    private IEmailOrFacebookWindow? _window;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        HideEmail();
        LoadWindow<IEmailOrFacebookWindow>(ViewNames.EMAIL_OR_FB_CONNECTION, window =>
        {
            _window = window;
            window.ConnectViaEmailButtonClickEvent += ConnectViaEmail;
            window.EnableButtons(true);
            StartProviders(window.AuthView);
        });
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.ConnectViaEmailButtonClickEvent -= ConnectViaEmail;
            window.Close();
        }

        base.OnExitState();
    }

    public override void ServiceNotLinked(AuthLinkToken linkToken) => overlay.Transition(new LoginWithEmailWindowState(null, linkToken));

    protected override void EnableButtons(bool isEnabled) => _window!.EnableButtons(isEnabled);

    protected override bool IsBackButtonVisible() => overlay.IsAccountSelectionScreenAvailable();

    protected override void OnBackButtonClick()
    {
        if (!IsBusy)
        {
            overlay.Transition(new AccountSelectionWindowState());
        }
    }

    private void ConnectViaEmail()
    {
        if (!IsBusy)
        {
            overlay.Transition(new LoginWithEmailWindowState(null, null));
            Analytics.OnConnectWindowAction(AnalyticTriggers.EMAIL);
        }
    }
}

/// <summary>Asks for the e-mail address that a code is sent to. A provider login may wait to be linked to its account.</summary>
public sealed class LoginWithEmailWindowState(string? initialEmail, AuthLinkToken? linkToken) : LoginWindowState
{
    private ILoginWithEmailWindow? _window;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        HideEmail();
        LoadWindow<ILoginWithEmailWindow>(ViewNames.LOGIN_WITH_EMAIL, Fill);
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.CancelButtonClickEvent -= OnBackButtonClick;
            window.SubmitEmailButtonClickEvent -= SubmitEmail;
            window.Close();
        }

        base.OnExitState();
    }

    public override void ServiceNotLinked(AuthLinkToken token)
    {
        linkToken = token;
        _window!.UpdateLinkTokenErrorStatus(token);
    }

    protected override void EnableButtons(bool isEnabled) => _window!.EnableButtons(isEnabled);

    protected override bool IsBackButtonVisible() => overlay.ShouldLoginScreenBeSplitted() || overlay.IsAccountSelectionScreenAvailable();

    protected override void OnBackButtonClick()
    {
        if (IsBusy || !IsBackButtonVisible())
        {
            return;
        }

        overlay.GetLoginServiceControllerByType(linkToken?.serviceType)?.SignOut();
        overlay.Transition(overlay.ShouldLoginScreenBeSplitted() ? new EmailOrFacebookWindowState() : new AccountSelectionWindowState());
    }

    private void Fill(ILoginWithEmailWindow window)
    {
        _window = window;
        window.CancelButtonClickEvent += OnBackButtonClick;
        window.SubmitEmailButtonClickEvent += SubmitEmail;
        if (!string.IsNullOrEmpty(initialEmail))
        {
            window.UpdateEmail(initialEmail);
        }

        window.UpdateLinkTokenErrorStatus(linkToken);
        window.UpdateBackButtonVisibility(IsBackButtonVisible());
        StartProviders(window.AuthView).UpdateVisibility(!overlay.ShouldLoginScreenBeSplitted());
    }

    private void SubmitEmail(string typed)
    {
        if (IsBusy)
        {
            return;
        }

        IsBusy = true;
        _window!.StartEmailSubmitLoading();
        var email = typed.ToLowerInvariant();
        var request = service.Server!.Auth(email, linkToken?.value, overlay.PreOpenningAccount?.internalAccount.token);
        overlay.CreateServerRequestController(request, AnalyticAction.AUTH, "email").ResultPromise.Done(response =>
        {
            IsBusy = false;
            _window.FinishEmailSubmitLoading();
            if (!response.isError)
            {
                service.LocalStorage!.SaveCodeRequest(new SavedCodeRequest
                {
                    email = email,
                    requestId = response.data!.requestId,
                    linkType = linkToken?.serviceType,
                    linkToken = linkToken?.value,
                });
                overlay.Transition(new CodeEnteringWindowState(email, response.data.requestId, linkToken));
            }
        });
        Analytics.OnConnectWindowAction(AnalyticTriggers.SUBMIT_EMAIL);
    }
}
