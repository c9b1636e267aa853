/*
 * Opens and closes the account overlay and gives its states what they need from the service. Show
 * remembers the listener, loads the canvas and starts an OverlayNavigation, whose presence is what
 * counts as open; states then move on through Transition. Close and CloseDueNetworkError both call
 * Hide and then tell the listener. In between, request controllers, login services and account
 * switching are had from here.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// The account overlay from its opening to its closing. Whoever opened it hears exactly once how it ended.
/// </summary>
public sealed class OverlayController
{
    private readonly ICanvasManager canvasManager;
    private readonly IReadOnlyList<ILoginServiceController> loginServiceControllers;
    private OverlayNavigation? navigation;
    private ITembricIdOverlayListener? listener;

    public OverlayController(TembricIdService service, ICanvasManager canvasManager)
    {
        this.service = service;
        this.canvasManager = canvasManager;
        loginServiceControllers = service.socialLoginFactory.CreateLoginControllers(this);
    }

    public TembricIdService service { get; }

    public ITembricIdAnalytics Analytics => service.analyticsService;

    /// <summary>
    /// Null until the first Show and asked for anew at each opening, so members that read it need
    /// an opening first.
    /// </summary>
    public IWindowManager CurrentWindowManager { get; private set; } = null!;

    /// <summary>The account with which this opening began: every login made here names its token.</summary>
    public Account? PreOpenningAccount { get; private set; }

    public bool IsOpen => navigation is not null;

    public void Show(ITembricIdOverlayListener? overlayListener)
    {
        // A second call while open changes nothing, and its listener is not kept.
        if (IsOpen)
        {
            return;
        }

        Analytics.OnClick();
        listener = overlayListener;
        PreOpenningAccount = service.Account;
        CurrentWindowManager = canvasManager.GetCurrentWindowManager();
        var started = navigation = new OverlayNavigation(this);
        CurrentWindowManager.LoadCanvas().Done(canvas =>
        {
            // The canvas may arrive after the overlay was closed, or closed and opened again.
            // Comparing with this opening's own navigation lets only the current one start.
            if (navigation == started)
            {
                canvas.Open();
                started.Start(new LoadingScreenState());
            }
        });
    }

    /// <summary>
    /// Without effect once the overlay is closed, so a late answer cannot move a stopped navigation
    /// on.
    /// </summary>
    public void Transition(IOverlayState next) => navigation?.Transition(next);

    /// <summary>Makes the account of a login the current one; another account's sessions at providers end on this device.</summary>
    public void SwitchAccount(UserResponseData user)
    {
        // An unregistered account or the same id skips this. With account A registered and user B
        // arriving, A is signed out at its linked providers, before the update and so while A is
        // still the current account.
        if (service.Account is { IsRegistered: true } current && current.Id != user.id)
        {
            SignOutFromLinkedSocialServices(current);
        }

        service.UpdateRegisteredAccount(user);
    }

    public void Close()
    {
        // Whoever has been here knows who plays.
        service.SaveAccountToLocalStorage();
        // Hidden first, so IsOpen is already false when the listener hears of it.
        Hide();
        listener?.OnOverlayClosed(service.Account);
    }

    /// <summary>
    /// Unlike Close, this does not save the account.
    /// </summary>
    public void CloseDueNetworkError()
    {
        Hide();
        listener?.OnOverlayError("No connection error");
    }

    /// <summary>
    /// Tells the listener nothing by itself. While the canvas is still loading, Canvas is null and
    /// only the navigation is stopped.
    /// </summary>
    public void Hide()
    {
        navigation?.Stop();
        navigation = null;
        CurrentWindowManager.Canvas?.Close();
    }

    public ServerRequestController<T> CreateServerRequestController<T>(IServerRequest<T> request) => new(this, request, cancelable: true);

    public ServerRequestController<T> CreateServerRequestController<T>(IServerRequest<T> request, string action, string? serviceType = null)
    {
        var controller = CreateServerRequestController(request);
        // Adds tracking of a failed request under the given action; otherwise the controller is
        // the same cancelable one.
        controller.ErrorPromise.Done(response => response.Track(Analytics, action, serviceType));
        return controller;
    }

    public ServerRequestController<T> CreateServerRequestControllerNonCancelable<T>(IServerRequest<T> request) => new(this, request, cancelable: false);

    public IPromise<ISocialTokenResponse> CreateFacebookTokenRequestController() =>
        new FacebookTokenRequestController(CurrentWindowManager, new FacebookTokenRequest(listener));

    public void OnFacebookUnlinked() => listener?.OnFacebookUnlinked();

    public void OnGooglePlayGamesUnlinked() => listener?.OnGooglePlayGamesUnlinked();

    /// <summary>The providers' buttons stand on a screen of their own, before the one for the e-mail address.</summary>
    public bool ShouldLoginScreenBeSplitted() => CurrentWindowManager.ShouldLoginScreenBeSplitted(loginServiceControllers.Count);

    /// <summary>
    /// The saved addresses are counted only when no registered account is there.
    /// </summary>
    public bool IsAccountSelectionScreenAvailable() => service.Account?.IsRegistered == true || service.LocalStorage!.GetSavedEmailsCount() > 0;

    /// <summary>
    /// Null when no controller has the type, so callers must check.
    /// </summary>
    public ILoginServiceController? GetLoginServiceControllerByType(string? serviceType) =>
        loginServiceControllers.FirstOrDefault(controller => controller.GetServiceType() == serviceType);

    public IReadOnlyList<string> GetSupportedLoginServices() =>
        [.. loginServiceControllers.Where(controller => controller.IsAvailable()).Select(controller => controller.GetServiceType())];

    public void SignOutFromLinkedSocialServices(Account account)
    {
        foreach (var controller in loginServiceControllers)
        {
            // Providers not linked to this account are left alone.
            if (account.IsAnyAccountLinked(controller.GetServiceType()))
            {
                controller.SignOut();
            }
        }
    }
}
