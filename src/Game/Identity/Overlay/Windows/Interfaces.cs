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

public interface IAccountSelectionWindow : IWindow
{
    event Action<string>? SelectAccountButtonClickEvent;

    event Action<string>? RemoveAccountButtonClickEvent;

    event Action? ConnectAccountButtonClickEvent;

    event Action? PlayGuestButtonClickEvent;

    void AddSavedAccount(string email);

    void RemoveSavedAccount(string email);

    void StartAccountLoading(string email);

    void FinishAccountLoading(string email);

    /// <summary>Only a registered player can go on as a guest.</summary>
    void SetCurrentAccount(InternalAccount? account);

    void StartGuestLoading();

    void FinishGuestLoading();
}

public interface IEmailOrFacebookWindow : IWindow
{
    event Action? ConnectViaEmailButtonClickEvent;

    void EnableButtons(bool isEnabled);

    IAuthView AuthView { get; }
}

public interface ILoginWithEmailWindow : IWindow
{
    event Action? CancelButtonClickEvent;

    event Action<string>? SubmitEmailButtonClickEvent;

    void UpdateEmail(string email);

    /// <summary>Tells that a provider's login belongs to nobody yet and will be linked.</summary>
    void UpdateLinkTokenErrorStatus(AuthLinkToken? linkToken);

    void UpdateBackButtonVisibility(bool isVisible);

    void StartEmailSubmitLoading();

    void FinishEmailSubmitLoading();

    void EnableButtons(bool isEnabled);

    IAuthView AuthView { get; }
}

public interface ICodeEnteringWindow : IWindow
{
    event Action? CancelButtonClickEvent;

    event Action<uint>? SubmitCodeButtonClickEvent;

    void UpdateEmail(string email);

    void StartCodeSubmitLoading();

    void FinishCodeSubmitLoading();
}

public interface ISuccessfulConnectionWindow : IWindow
{
    event Action? AcceptButtonClickEvent;
}

public interface IMainWindow : IWindow
{
    event Action? SettingsButtonClickEvent;

    event Action? SignOutButtonClickEvent;

    event Action<short>? OpenAppButtonClickEvent;

    event Action<short>? InstallButtonClickEvent;

    void AddToMyApps(UserApplicationData? app, ApplicationType type);

    void AddToOtherApps(UserApplicationData app, ApplicationType type);
}

public interface ISettingsWindow : IWindow
{
    event Action<string>? LinkServiceButtonClickEvent;

    event Action<UserServiceData>? UnlinkServiceButtonClickEvent;

    void UpdateMyApp(UserApplicationData? app);

    void UpdateServices(IReadOnlyList<UserServiceData> services, IReadOnlyList<string> supportedServiceTypes);

    void AddService(UserServiceData service);

    void RemoveService(UserServiceData service);

    void StartLinkLoading(string serviceType);

    void FinishLinkLoading(string serviceType);

    void StartUnlinkLoading(UserServiceData service);

    void FinishUnlinkLoading(UserServiceData service);
}

public interface ISignOutWindow : IWindow
{
    event Action? CancelButtonClickEvent;

    event Action? SwitchAccountButtonClickEvent;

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
