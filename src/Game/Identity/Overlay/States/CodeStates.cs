/*
 * Finishes a login by e-mail with the code the player types, then confirms it. SubmitCode sends
 * the code with the request id; success switches the account and leads through
 * SuccessfulConnectionWindowState to the main window. The link token is not sent from here: it is
 * only handed back when the player returns to the address screen.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Takes the six digits that were sent to the address.</summary>
public sealed class CodeEnteringWindowState(string email, string? requestId, AuthLinkToken? linkToken)
    : BaseWindowState<ICodeEnteringWindow>(ViewNames.CODE_ENTERING)
{
    protected override void Fill()
    {
        Window.CancelButtonClickEvent = OnBackButtonClick;
        Window.SubmitCodeButtonClickEvent = SubmitCode;
        Window.UpdateEmail(email);
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.LoginWindow;

    protected override bool IsBackButtonVisible() => true;

    protected override void OnBackButtonClick()
    {
        if (!IsBusy)
        {
            overlay.Transition(new LoginWithEmailWindowState(email, linkToken));
            // Otherwise LoadingScreenState would find the saved request at the next opening and
            // show the code screen again.
            service.LocalStorage!.RemoveCodeRequest();
        }
    }

    private void SubmitCode(uint code)
    {
        if (IsBusy)
        {
            return;
        }

        IsBusy = true;
        Window.StartCodeSubmitLoading();
        overlay.CreateServerRequestController(service.Server!.SubmitCode(requestId, code), AnalyticAction.SUBMIT_CODE).ResultPromise.Done(response =>
        {
            // Has to be cleared before the checks below: OnBackButtonClick does nothing while it
            // is set, and an expired code or request relies on that call to go back. After other
            // errors the player stays here and can submit again.
            IsBusy = false;
            Window.FinishCodeSubmitLoading();
            Analytics.OnSignInCompleted(AnalyticTriggers.EMAIL, !response.isError);
            if (response.internalClientError?.code is TembricIdConstants.ERROR_CODE_EXPIRED or TembricIdConstants.ERROR_REQUEST_EXPIRED)
            {
                OnBackButtonClick();
            }
            else if (!response.isError)
            {
                overlay.SwitchAccount(response.data!);
                overlay.Transition(new SuccessfulConnectionWindowState());
                service.LocalStorage!.RemoveCodeRequest();
            }
        });
        Analytics.OnConnectWindowAction(AnalyticTriggers.SUBMIT_CODE);
    }
}

/// <summary>
/// It shows no back button, so escape closes the overlay just as the quit button does.
/// </summary>
public sealed class SuccessfulConnectionWindowState() : BaseWindowState<ISuccessfulConnectionWindow>(ViewNames.SUCCESSFUL_CONNECTION)
{
    protected override void Fill() => Window.AcceptButtonClickEvent = () => overlay.Transition(new MainWindowState());

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.ProfileWindow;
}
