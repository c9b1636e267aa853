/*
 * Draws the rows that the windows list: saved accounts, applications and logins of other services.
 * Each row is filled by one method, SetEmail, SetAppData or UpdateService, and reports presses
 * through events that its window passes on. Rows are pooled and filled again for other data, so
 * these methods also reset what an earlier use may have left. The button listeners are attached
 * once, in OnCreated, and read the row's data at the moment of the press.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>An e-mail address that was signed in with here.</summary>
public sealed class AccountView : Behaviour
{
    public const string ANIMATOR_PARAMETER_NAME_LOADING = "Loading";

    public event Action<string>? AccountSelectButtonClickEvent;

    public event Action<string>? AccountRemoveButtonClickEvent;

    [FromTemplate] public Button SelectButton { get; set; } = null!;

    [FromTemplate] public Button RemoveButton { get; set; } = null!;

    [FromTemplate] public TruncatedText EmailText { get; set; } = null!;

    [FromTemplate] public Animator Animator { get; set; } = null!;

    public string Email { get; private set; } = "";

    public void SetEmail(string email)
    {
        // Email keeps the whole address, while EmailText may show it cut. Windows find the row by
        // Email, so it must not be taken from the label.
        Email = EmailText.text = email;
        // A row that was freed while it was loading would otherwise still look busy for its next
        // account.
        FinishLoading();
    }

    public void StartLoading() => Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LOADING, true);

    public void FinishLoading() => Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LOADING, false);

    public void EnableButtons(bool isEnabled) => SelectButton.Interactable = RemoveButton.Interactable = isEnabled;

    protected override void OnCreated()
    {
        SelectButton.AddListener(() => AccountSelectButtonClickEvent?.Invoke(Email));
        RemoveButton.AddListener(() => AccountRemoveButtonClickEvent?.Invoke(Email));
    }
}

/// <summary>How the row of an application looks.</summary>
public enum ApplicationType
{
    /// <summary>
    /// The numbers are positions in ApplicationView.Skins, so the skins in the template must stand
    /// in this order.
    /// </summary>
    Current = 0,
    Installed = 1,
    NotInstalled = 2,
}

/// <summary>One of the maker's applications. Which of its buttons show, the skins decide.</summary>
public sealed class ApplicationView : Behaviour
{
    private UserApplicationData? _app;

    public event Action? SettingsButtonClickEvent;

    public event Action? SignOutButtonClickEvent;

    public event Action<short>? OpenAppButtonClickEvent;

    public event Action<short>? InstallButtonClickEvent;

    [FromTemplate] public Button SettingsButton { get; set; } = null!;

    [FromTemplate] public Button SignOutButton { get; set; } = null!;

    [FromTemplate] public Button OpenButton { get; set; } = null!;

    [FromTemplate] public Button InstallButton { get; set; } = null!;

    [FromTemplate] public Text Title { get; set; } = null!;

    [FromTemplate] public SceneObject Logo { get; set; } = null!;

    /// <summary>One for each <see cref="ApplicationType"/>.</summary>
    [FromTemplate] public List<SceneObject> Skins { get; set; } = [];

    [FromTemplate] public ApplicationIconView Icon { get; set; } = null!;

    /// <summary>
    /// Without an application the title is empty and the logo and icon are hidden, but the type
    /// still chooses the skin.
    /// </summary>
    public void SetAppData(UserApplicationData? app, ApplicationType type)
    {
        _app = app;
        Title.Value = app?.NameIn(LocalizationManager.Instance) ?? "";
        Logo.SetActive(app?.isRegistered == true);
        for (var i = 0; i < Skins.Count; i++)
        {
            // For Installed, which is 1, Skins[1] is switched on and the others off.
            Skins[i].SetActive(i == (int)type);
        }

        Icon.SetIconUrl(app?.iconUrl);
    }

    protected override void OnCreated()
    {
        SettingsButton.AddListener(() => SettingsButtonClickEvent?.Invoke());
        SignOutButton.AddListener(() => SignOutButtonClickEvent?.Invoke());
        // A row without an application sends 0 as its id.
        OpenButton.AddListener(() => OpenAppButtonClickEvent?.Invoke(_app?.id ?? 0));
        InstallButton.AddListener(() => InstallButtonClickEvent?.Invoke(_app?.id ?? 0));
    }
}

/// <summary>A login of another service: linked to the account, or to be linked.</summary>
public sealed class ServiceButtonView : Behaviour
{
    public const string ANIMATOR_PARAMETER_NAME_LINKED = "Linked";
    public const string ANIMATOR_PARAMETER_NAME_SUBMIT = "Submit";
    public const string ANIMATOR_PARAMETER_NAME_LOADING = "Loading";

    public event Action? LinkButtonClickEvent;

    public event Action<UserServiceData>? UnlinkButtonClickEvent;

    [FromTemplate] public Text NameText { get; set; } = null!;

    [FromTemplate] public Text UnlinkText { get; set; } = null!;

    [FromTemplate] public Animator Animator { get; set; } = null!;

    [FromTemplate] public LoaderView Loader { get; set; } = null!;

    /// <summary>The text that asks whether to unlink, with the login's name in it.</summary>
    [FromTemplate] public string _localizationKeyUnlink { get; set; } = "";

    /// <summary>None while the row offers to link.</summary>
    public UserServiceData? ServiceData { get; private set; }

    /// <summary>
    /// Turns the row into a linked login, or with null into an offer to link. In the second case
    /// both texts keep their old values and only the flags change.
    /// </summary>
    public void UpdateService(UserServiceData? service)
    {
        ServiceData = service;
        if (service is not null)
        {
            NameText.Value = service.userName ?? "";
            // The localized text is a format string, and the login's name takes the place of {0}.
            UnlinkText.Value = string.Format(LocalizationManager.Instance.GetText(_localizationKeyUnlink), service.userName);
        }

        // The question and the loader are taken off in both cases, so a finished link or unlink,
        // or a reused row, starts from rest.
        HideSubmitButtons();
        HideLoader();
        Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LINKED, service is not null);
    }

    public void LinkService()
    {
        // Does nothing once a login is linked. The event carries no data, as the window that made
        // the row already knows the service type.
        if (ServiceData is null)
        {
            LinkButtonClickEvent?.Invoke();
        }
    }

    public void UnlinkService()
    {
        if (ServiceData is { } service)
        {
            // The question is closed before the event goes out, so it is gone when the handler
            // shows the loader. Without a linked login nothing happens.
            HideSubmitButtons();
            UnlinkButtonClickEvent?.Invoke(service);
        }
    }

    /// <summary>Asks before the login is taken off.</summary>
    public void ShowSubmitButtons() => Animator.SetFlag(ANIMATOR_PARAMETER_NAME_SUBMIT, true);

    public void HideSubmitButtons() => Animator.SetFlag(ANIMATOR_PARAMETER_NAME_SUBMIT, false);

    public void ShowLoader()
    {
        // The flag and the loader are switched together here and in HideLoader; changing one alone
        // would leave the row half busy.
        Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LOADING, true);
        Loader.ShowLoader();
    }

    public void HideLoader()
    {
        Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LOADING, false);
        Loader.HideLoader();
    }
}

/// <summary>The rows of one service.</summary>
public sealed class ServiceButtonsPool(string serviceType, Func<SceneObject, ServiceButtonView> factory) : ObjectPool<ServiceButtonView>(factory)
{
    /// <summary>
    /// The key by which SettingsWindow finds the pool.
    /// </summary>
    public string serviceType { get; } = serviceType;
}
