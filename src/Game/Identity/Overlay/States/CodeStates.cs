namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Takes the six digits that were sent to the address.</summary>
public sealed class CodeEnteringWindowState(string email, string? requestId, AuthLinkToken? linkToken) : BaseWindowState
{
    private ICodeEnteringWindow? _window;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        LoadWindow<ICodeEnteringWindow>(ViewNames.CODE_ENTERING, window =>
        {
            _window = window;
            window.CancelButtonClickEvent += OnBackButtonClick;
            window.SubmitCodeButtonClickEvent += SubmitCode;
            window.UpdateEmail(email);
        });
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.CancelButtonClickEvent -= OnBackButtonClick;
            window.SubmitCodeButtonClickEvent -= SubmitCode;
            window.Close();
        }

        base.OnExitState();
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.LoginWindow;

    protected override bool IsBackButtonVisible() => true;

    protected override void OnBackButtonClick()
    {
        if (!IsBusy)
        {
            overlay.Transition(new LoginWithEmailWindowState(email, linkToken));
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
        _window!.StartCodeSubmitLoading();
        overlay.CreateServerRequestController(service.Server!.SubmitCode(requestId, code), AnalyticAction.SUBMIT_CODE).ResultPromise.Done(response =>
        {
            IsBusy = false;
            _window.FinishCodeSubmitLoading();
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

public sealed class SuccessfulConnectionWindowState : BaseWindowState
{
    private ISuccessfulConnectionWindow? _window;

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        LoadWindow<ISuccessfulConnectionWindow>(ViewNames.SUCCESSFUL_CONNECTION, window =>
        {
            _window = window;
            window.AcceptButtonClickEvent += Accept;
        });
    }

    public override void OnExitState()
    {
        if (_window is { } window)
        {
            window.AcceptButtonClickEvent -= Accept;
            window.Close();
        }

        base.OnExitState();
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.ProfileWindow;

    private void Accept() => overlay.Transition(new MainWindowState());
}
