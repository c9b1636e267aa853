/*
 * Declares how the overlay's windows are driven: methods fill a window or show that a request is
 * running, and callbacks report what the player chose. Callbacks declared as events are joined
 * with +=, while the Action properties can be assigned, replaced or cleared with null. The Start
 * and Finish methods belong in pairs around a request, and both name the same account or service
 * where they take one.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Stands above the other windows: who is signed in, the way back and the way out.</summary>
public interface IHeaderWindow : IWindow
{
    event Action? BackButtonClickEvent;

    event Action? QuitButtonClickEvent;

    void UpdateEmail(string? email);

    void HideEmail();

    void ShowBackButton();

    void HideBackButton();
}

/// <summary>
/// Accounts are known by their address alone, so the string given to the remove and loading methods
/// must equal the one that was added.
/// </summary>
public interface IAccountSelectionWindow : IWindow
{
    Action<string>? SelectAccountButtonClickEvent { get; set; }

    Action<string>? RemoveAccountButtonClickEvent { get; set; }

    Action? ConnectAccountButtonClickEvent { get; set; }

    Action? PlayGuestButtonClickEvent { get; set; }

    void AddSavedAccount(string email);

    void RemoveSavedAccount(string email);

    void StartAccountLoading(string email);

    void FinishAccountLoading(string email);

    /// <summary>Only a registered player can go on as a guest.</summary>
    void SetCurrentAccount(InternalAccount? account);

    void StartGuestLoading();

    void FinishGuestLoading();
}

/// <summary>One can also log in by a provider there.</summary>
public interface ILoginWindow : IWindow
{
    /// <summary>
    /// Covers the window's own controls; the implementations do not pass it on to AuthView.
    /// </summary>
    void EnableButtons(bool isEnabled);

    IAuthView AuthView { get; }
}

public interface IEmailOrFacebookWindow : ILoginWindow
{
    Action? ConnectViaEmailButtonClickEvent { get; set; }
}

public interface ILoginWithEmailWindow : ILoginWindow
{
    Action? CancelButtonClickEvent { get; set; }

    /// <summary>
    /// Comes with the address trimmed and already matched against the field's pattern.
    /// </summary>
    Action<string>? SubmitEmailButtonClickEvent { get; set; }

    void UpdateEmail(string email);

    /// <summary>Tells that a provider's login belongs to nobody yet and will be linked.</summary>
    void UpdateLinkTokenErrorStatus(AuthLinkToken? linkToken);

    /// <summary>
    /// Shows or hides the cancel button, where EnableButtons only decides whether it answers.
    /// </summary>
    void UpdateBackButtonVisibility(bool isVisible);

    void StartEmailSubmitLoading();

    void FinishEmailSubmitLoading();
}

public interface ICodeEnteringWindow : IWindow
{
    Action? CancelButtonClickEvent { get; set; }

    /// <summary>
    /// Raised only for exactly six digits. They arrive as a number, so "000123" is 123.
    /// </summary>
    Action<uint>? SubmitCodeButtonClickEvent { get; set; }

    void UpdateEmail(string email);

    void StartCodeSubmitLoading();

    void FinishCodeSubmitLoading();
}

public interface ISuccessfulConnectionWindow : IWindow
{
    Action? AcceptButtonClickEvent { get; set; }
}

public interface IMainWindow : IWindow
{
    Action? SettingsButtonClickEvent { get; set; }

    Action? SignOutButtonClickEvent { get; set; }

    Action<short>? OpenAppButtonClickEvent { get; set; }

    Action<short>? InstallButtonClickEvent { get; set; }

    /// <summary>
    /// Null is allowed here, unlike for the other applications, and gives a row without a title.
    /// </summary>
    void AddToMyApps(UserApplicationData? app, ApplicationType type);

    void AddToOtherApps(UserApplicationData app, ApplicationType type);
}

public interface ISettingsWindow : IWindow
{
    Action<string>? LinkServiceButtonClickEvent { get; set; }

    Action<UserServiceData>? UnlinkServiceButtonClickEvent { get; set; }

    void UpdateMyApp(UserApplicationData? app);

    /// <summary>
    /// The supported types decide which rows appear and in what order; a login of an unsupported
    /// type is not shown, and a supported type without a login offers to link.
    /// </summary>
    void UpdateServices(IReadOnlyList<UserServiceData> services, IReadOnlyList<string> supportedServiceTypes);

    void AddService(UserServiceData service);

    /// <summary>
    /// Frees the login's row, or turns it back into an offer to link when it is the last of its
    /// type.
    /// </summary>
    void RemoveService(UserServiceData service);

    void StartLinkLoading(string serviceType);

    void FinishLinkLoading(string serviceType);

    /// <summary>
    /// Pass the login that is being taken off, as a type can have several rows; linking needs only
    /// the type.
    /// </summary>
    void StartUnlinkLoading(UserServiceData service);

    void FinishUnlinkLoading(UserServiceData service);
}

public interface ISignOutWindow : IWindow
{
    Action? CancelButtonClickEvent { get; set; }

    Action? SwitchAccountButtonClickEvent { get; set; }

    /// <summary>
    /// Null leaves the address empty.
    /// </summary>
    void UpdateEmail(string? email);
}

public interface IErrorWindow : IWindow
{
    event Action? CloseButtonClickEvent;

    void UpdateText(int errorCode, string? message);
}

public interface INoConnectionWindow : IWindow
{
    event Action? RetryButtonClickEvent;

    event Action? CloseButtonClickEvent;

    void SetCancelable(bool isCancelable);
}
