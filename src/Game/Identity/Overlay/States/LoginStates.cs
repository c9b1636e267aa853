/*
 * Offers the login by e-mail or by a provider, on one screen or split over two, as
 * ShouldLoginScreenBeSplitted decides. SubmitEmail asks the server for a code, saves the request
 * and goes on to CodeEnteringWindowState. A provider login that is not linked yet travels along as
 * a link token and is sent together with the address. Both screens get their provider handling
 * from LoginWindowState and start it in Fill.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The first of two login screens: by e-mail, or by a provider.</summary>
public sealed class EmailOrFacebookWindowState() : LoginWindowState<IEmailOrFacebookWindow>(ViewNames.EMAIL_OR_FB_CONNECTION)
{
    public override void ServiceNotLinked(AuthLinkToken linkToken) => overlay.Transition(new LoginWithEmailWindowState(null, linkToken));

    protected override void Fill()
    {
        HideEmail();
        Window.ConnectViaEmailButtonClickEvent = ConnectViaEmail;
        Window.EnableButtons(true);
        StartProviders();
    }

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
public sealed class LoginWithEmailWindowState(string? initialEmail, AuthLinkToken? linkToken)
    : LoginWindowState<ILoginWithEmailWindow>(ViewNames.LOGIN_WITH_EMAIL)
{
    public override void ServiceNotLinked(AuthLinkToken token)
    {
        // Replaces the token this state was created with, so that SubmitEmail sends the newer one
        // and going back signs out of its provider.
        linkToken = token;
        Window.UpdateLinkTokenErrorStatus(token);
    }

    protected override void Fill()
    {
        HideEmail();
        Window.CancelButtonClickEvent = OnBackButtonClick;
        Window.SubmitEmailButtonClickEvent = SubmitEmail;
        if (!string.IsNullOrEmpty(initialEmail))
        {
            Window.UpdateEmail(initialEmail);
        }

        Window.UpdateLinkTokenErrorStatus(linkToken);
        Window.UpdateBackButtonVisibility(IsBackButtonVisible());
        // When the login is split, the first screen already offers the providers, so they are not
        // shown a second time here.
        StartProviders().UpdateVisibility(!overlay.ShouldLoginScreenBeSplitted());
    }

    protected override bool IsBackButtonVisible() => overlay.ShouldLoginScreenBeSplitted() || overlay.IsAccountSelectionScreenAvailable();

    protected override void OnBackButtonClick()
    {
        if (IsBusy || !IsBackButtonVisible())
        {
            return;
        }

        // Going back gives up the pending link, so the provider it came from is signed out. As the
        // check above has passed, a login that is not split must have the account selection
        // available, which the next line relies on.
        overlay.GetLoginServiceControllerByType(linkToken?.serviceType)?.SignOut();
        overlay.Transition(overlay.ShouldLoginScreenBeSplitted() ? new EmailOrFacebookWindowState() : new AccountSelectionWindowState());
    }

    private void SubmitEmail(string typed)
    {
        if (IsBusy)
        {
            return;
        }

        IsBusy = true;
        Window.StartEmailSubmitLoading();
        // Gives the request, the saved copy and the code screen one spelling, whatever capitals
        // were typed.
        var email = typed.ToLowerInvariant();
        var request = service.Server!.Auth(email, linkToken?.value, overlay.PreOpenningAccount?.internalAccount.token);
        overlay.CreateServerRequestController(request, AnalyticAction.AUTH, "email").ResultPromise.Done(response =>
        {
            IsBusy = false;
            Window.FinishEmailSubmitLoading();
            if (!response.isError)
            {
                // Lets a reopened overlay start at the code screen with the same link token.
                // Without a link token both of its fields are saved as null.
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
