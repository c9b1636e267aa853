namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A state that shows a window below the common header.</summary>
public abstract class BaseWindowState : OverlayState
{
    private IHeaderWindow? _header;

    /// <summary>A request is under way; buttons wait for its end.</summary>
    protected bool IsBusy { get; set; }

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        WithHeader(ShowHeader);
        var canvas = overlay.CurrentWindowManager.Canvas!;
        canvas.QuitButtonClickEvent += OnQuitButtonClick;
        canvas.EcsapeButtonClickEvent += OnEscapeButtonClick;
    }

    public override void OnExitState()
    {
        if (_header is not null)
        {
            _header.BackButtonClickEvent -= OnBackButtonClick;
            _header.QuitButtonClickEvent -= OnQuitButtonClick;
        }

        // Left before it was ever entered, it holds nothing.
        if (overlay?.CurrentWindowManager.Canvas is { } canvas)
        {
            canvas.QuitButtonClickEvent -= OnQuitButtonClick;
            canvas.EcsapeButtonClickEvent -= OnEscapeButtonClick;
        }

        base.OnExitState();
    }

    protected abstract AnalyticsWindowType GetAnalyticsWindowType();

    protected virtual bool IsBackButtonVisible() => false;

    protected virtual void OnBackButtonClick()
    {
    }

    protected void UpdateEmail(string? email) => WithHeader(header => header.UpdateEmail(email));

    protected void HideEmail() => WithHeader(static header => header.HideEmail());

    protected void OnEscapeButtonClick()
    {
        if (IsBackButtonVisible())
        {
            OnBackButtonClick();
        }
        else
        {
            OnQuitButtonClick();
        }
    }

    protected void OnQuitButtonClick()
    {
        if (!IsBusy)
        {
            Quit();
        }
    }

    /// <summary>Closes the overlay; without an account it first gets one.</summary>
    protected void Quit()
    {
        _header?.Close();
        if (service.Account is null)
        {
            overlay.Transition(new ReinitState());
            return;
        }

        Analytics.OnWindowClickAction(GetAnalyticsWindowType(), AnalyticTriggers.CLOSE_BUTTON, null);
        overlay.Close();
    }

    /// <summary>Loads this state's window; one that arrives after the state was left stays hidden.</summary>
    protected void LoadWindow<T>(string name, Action<T> ready)
        where T : IWindow => overlay.CurrentWindowManager.LoadWindow<T>(name).Done(window =>
        {
            if (!IsLeft)
            {
                window.Open();
                ready(window);
            }
        });

    private void WithHeader(Action<IHeaderWindow> work) => overlay.CurrentWindowManager.LoadWindow<IHeaderWindow>(ViewNames.HEADER).Done(header =>
    {
        if (!IsLeft)
        {
            work(header);
        }
    });

    private void ShowHeader(IHeaderWindow header)
    {
        _header = header;
        header.Open();
        header.BackButtonClickEvent += OnBackButtonClick;
        header.QuitButtonClickEvent += OnQuitButtonClick;
        if (IsBackButtonVisible())
        {
            header.ShowBackButton();
        }
        else
        {
            header.HideBackButton();
        }
    }
}
