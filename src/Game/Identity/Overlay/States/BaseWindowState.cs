namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A state that shows a window of its own below the common header.</summary>
public abstract class BaseWindowState<TWindow>(string name) : OverlayState
    where TWindow : class, IWindow
{
    private IHeaderWindow? _header;
    private TWindow? _window;

    /// <summary>There from <see cref="Fill"/> on.</summary>
    protected TWindow Window => _window!;

    /// <summary>A request is under way; buttons wait for its end.</summary>
    protected bool IsBusy { get; set; }

    public override void OnEnterState(OverlayController controller)
    {
        base.OnEnterState(controller);
        WithHeader(ShowHeader);
        var canvas = overlay.CurrentWindowManager.Canvas!;
        canvas.QuitButtonClickEvent += OnQuitButtonClick;
        canvas.EcsapeButtonClickEvent += OnEscapeButtonClick;
        overlay.CurrentWindowManager.LoadWindow<TWindow>(name).Done(window =>
        {
            // One that arrives after the state was left stays hidden.
            if (!IsLeft)
            {
                _window = window;
                window.Open();
                Fill();
            }
        });
    }

    public override void OnExitState()
    {
        _window?.Close();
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

    /// <summary>The window has opened: it is told what to show and whom to tell what is pressed.</summary>
    protected abstract void Fill();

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
