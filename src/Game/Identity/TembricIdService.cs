/*
 * Keeps the account in memory, in the server client, in analytics and in the device's file in
 * step. Init loads the saved account, asks the server, and OnInitRequestDone decides whether to
 * keep, renew or replace it. Changes of account go through SetAccount, which informs the server
 * client and analytics; saving is a separate step, left out on purpose in one case. Server and
 * LocalStorage are null until Init has passed its checks, and methods that use them rely on that.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// Holds the device's identity account: what the file knows at first, what the server says once it has answered.
/// Never tries again by itself; a later <see cref="Init"/> does everything anew.
/// </summary>
public class TembricIdService
{
    private readonly ITembricIdFactory factory;

    public TembricIdService(ITembricIdFactory factory)
    {
        this.factory = factory;
        userAppsService = factory.CreateUserAppsService();
        socialLoginFactory = factory.CreateSocialLoginFactory();
        analyticsService = factory.CreateAnalyticsService();
    }

    public IUserAppsService userAppsService { get; }

    public ISocialLoginFactory socialLoginFactory { get; }

    public ITembricIdAnalytics analyticsService { get; }

    /// <summary>True from the first successful start on.</summary>
    public bool IsInitialized { get; private set; }

    public Account? Account { get; private set; }

    public short ApplicationId { get; private set; }

    public TembricIdServer? Server { get; private set; }

    public TembricIdLocalStorage? LocalStorage { get; private set; }

    /// <summary>
    /// The server did not know who this device was, and a guest plays, though somebody has signed in here before. The file says so
    /// until the player has been told.
    /// </summary>
    public bool IsAccountLost => Account is { IsRegistered: false } guest && LocalStorage?.GetAccount()?.Token != guest.Token;

    /// <summary>
    /// Made by the first Show after a successful start, then used again.
    /// </summary>
    private OverlayController? overlay { get; set; }

    /// <summary>
    /// Answers through the listener: at once when a check fails, otherwise when the server's reply
    /// is in. After a failed request IsInitialized stays false, so Init may be called again.
    /// </summary>
    public virtual void Init(short applicationId, bool isProduction, ITembricIdInitializationListener listener)
    {
        if (IsInitialized)
        {
            listener.OnInitializationFailed(Account, "TembricId has been already initialized");
            return;
        }

        if (!BackOffice.IsInitialized)
        {
            listener.OnInitializationFailed(Account, "TembricId requires BackOffice initialization");
            return;
        }

        TembricIdDebug.LogDebug($"versions: {TembricIdFactory.GetUserAgentString()}");
        ApplicationId = applicationId;
        Server = factory.CreateServer(applicationId, isProduction);
        LocalStorage = factory.CreateLocalStorage(isProduction);
        // Server and LocalStorage must exist by now: the account is read from one and its token
        // handed to the other. The next line needs the account in place, for it looks at its cache
        // version.
        SetAccount(LocalStorage.GetAccount());
        Server.Init(ShouldForceAccountRequest()).Send().Done(response => OnInitRequestDone(response, listener));
    }

    public void Show(ITembricIdOverlayListener? listener)
    {
        if (!IsInitialized)
        {
            listener?.OnOverlayError("TembricId init required");
            analyticsService.OnError(ErrorEvent.CreateErrorEvent(AnalyticAction.OPEN_OVERLAY, ErrorEventType.InitRequired, null));
            return;
        }

        overlay ??= new OverlayController(this, factory.CreateCanvasManager());
        overlay.Show(listener);
    }

    public void LinkFacebook(string facebookToken, Action<LinkServiceResult>? callback) => Link(new LinkFacebookPromise(this, facebookToken), callback);

    public void LinkGooglePlay(string authCode, Action<LinkServiceResult>? callback) => Link(new LinkGooglePlayPromise(this, authCode), callback);

    /// <summary>Without an account the server's client keeps the old token: the next start hands it in again.</summary>
    public void SetAccount(Account? account)
    {
        // Changes memory only. Callers that want the account to outlast the process save it as
        // well.
        Account = account;
        if (account is not null)
        {
            Server!.SetToken(account.internalAccount.token);
        }

        analyticsService.SetAccount(account);
    }

    /// <summary>
    /// Renews the token in the account held and keeps the rest of it. Without an account nothing
    /// happens.
    /// </summary>
    public void UpdateToken(string? token)
    {
        if (Account is { } account)
        {
            account.internalAccount.token = token;
            Server!.SetToken(token);
            SaveAccountToLocalStorage();
        }
    }

    /// <summary>
    /// Sets no cacheVersion, so a guest does not pass for a registered account saved in full.
    /// </summary>
    public void UpdateGuestAccount(long id, string? token) => Replace(new InternalAccount { id = id, token = token });

    /// <summary>A short answer changes nothing here.</summary>
    public void UpdateRegisteredAccount(UserResponseData user)
    {
        if (!user.cached)
        {
            Replace(new InternalAccount
            {
                id = user.id,
                token = user.token,
                isRegistered = true,
                email = user.email,
                applications = user.applications,
                links = user.links,
                cacheVersion = TembricIdConstants.CACHE_VERSION,
            });
        }
    }

    public void AddServiceToAccount(UserServiceData service)
    {
        if (Account is { } account)
        {
            account.AddSerice(service);
            SaveAccountToLocalStorage();
        }
    }

    public void RemoveAccount()
    {
        // IsInitialized stays true, so the overlay can still be opened without an account.
        SetAccount(null);
        LocalStorage!.RemoveAccount();
    }

    public void SaveAccountToLocalStorage()
    {
        if (Account is { } account)
        {
            LocalStorage!.SaveAccount(account);
        }
    }

    /// <summary>
    /// True without an account too, since null differs from CACHE_VERSION. Only an account saved
    /// with the current number lets the server answer short.
    /// </summary>
    public bool ShouldForceAccountRequest() => Account?.internalAccount.cacheVersion != TembricIdConstants.CACHE_VERSION;

    private static void Link(LinkServicePromise promise, Action<LinkServiceResult>? callback)
    {
        // Sent whether or not there is a callback; without one the outcome goes unreported here.
        promise.Send();
        if (callback is not null)
        {
            promise.Done(callback);
        }
    }

    private void OnInitRequestDone(ServerResponse<InitResponseData> response, ITembricIdInitializationListener listener)
    {
        if (response.isError)
        {
            var reason = response.internalClientError is { } error ? $"Internal error code: {error.code} message: {error.msg}" : "Network error";
            // The account from the file stays in place and is handed over with the reason, so the
            // game can go on with it.
            listener.OnInitializationFailed(Account, reason);
            response.Track(analyticsService, AnalyticAction.INIT, null);
            return;
        }

        var user = response.data!;
        // Holds when a full answer names another account or a guest: id 7 with an address is held
        // and id 9 comes back. It must run before the branches below, which replace the account
        // and ask how many addresses are saved.
        if (Account is { IsRegistered: true, internalAccount.email: { } email } held && !user.cached && (held.Id != user.id || !user.isRegistered))
        {
            // The way back: other services may still know the token, and these the address.
            LocalStorage!.AddSavedEmail(email, held.Token);
        }

        if (user.cached)
        {
            // A short answer vouches for the account held, so only its token is renewed.
            UpdateToken(user.token);
        }
        else if (user.isRegistered)
        {
            UpdateRegisteredAccount(user);
        }
        else if (Account?.Token != user.token && LocalStorage!.GetSavedEmailsCount() > 0)
        {
            // Not saved: the file keeps the earlier token, and that difference makes IsAccountLost
            // true. Saving here, as UpdateGuestAccount does, would lose the sign.
            SetAccount(new Account(new InternalAccount { id = user.id, token = user.token }));
        }
        else
        {
            UpdateGuestAccount(user.id, user.token);
        }

        // Set before the listener is called, so that it may open the overlay straight away.
        IsInitialized = true;
        listener.OnInitialized(Account);
    }

    /// <summary>
    /// Puts a new Account in place of the old one, so references taken earlier still show the
    /// former state.
    /// </summary>
    private void Replace(InternalAccount account)
    {
        SetAccount(new Account(account));
        SaveAccountToLocalStorage();
    }
}
