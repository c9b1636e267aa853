/*
 * Shows the player's applications, the logins linked to the account and the question before
 * signing out. MainWindow fills two lists from one pool of rows. SettingsWindow keeps a pool for
 * each service type, because their templates differ, and switches rows between linked and unlinked
 * as logins come and go. In both, Open frees the rows, so it must come before the methods that
 * fill them. Presses travel from the row's event through Tell to the window's Action property.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed class MainWindow : Window, IMainWindow
{
    private ObjectPool<ApplicationView> _rows = null!;

    public Action? SettingsButtonClickEvent { get; set; }

    public Action? SignOutButtonClickEvent { get; set; }

    public Action<short>? OpenAppButtonClickEvent { get; set; }

    public Action<short>? InstallButtonClickEvent { get; set; }

    [FromTemplate] public SceneObject MyGames { get; set; } = null!;

    [FromTemplate] public SceneObject OtherGames { get; set; } = null!;

    /// <summary>Stands above the other games, if there are any.</summary>
    [FromTemplate] public SceneObject More { get; set; } = null!;

    public override void Open()
    {
        base.Open();
        _rows.FreeAll();
        // Hidden until AddToOtherApps puts a first row under it, so the heading does not stand
        // over an empty list.
        More.SetActive(false);
    }

    /// <summary>
    /// The application may be null here, which gives a row without title, logo or icon.
    /// </summary>
    public void AddToMyApps(UserApplicationData? app, ApplicationType type) => _rows.GetFreeOrCreateNew(MyGames).SetAppData(app, type);

    public void AddToOtherApps(UserApplicationData app, ApplicationType type)
    {
        More.SetActive(true);
        _rows.GetFreeOrCreateNew(OtherGames).SetAppData(app, type);
    }

    protected override void OnCreated() => _rows = new ObjectPool<ApplicationView>(MakeRow);

    private ApplicationView MakeRow(SceneObject parent)
    {
        var row = Stage.Assets.Template("Prefabs/MainWindow/Application")!.Instantiate<ApplicationView>(parent);
        row.SettingsButtonClickEvent += () => Tell(SettingsButtonClickEvent);
        row.SignOutButtonClickEvent += () => Tell(SignOutButtonClickEvent);
        // The id comes from the row at the press, so a row reused for another application reports
        // the right one.
        row.OpenAppButtonClickEvent += id => Tell(OpenAppButtonClickEvent, id);
        row.InstallButtonClickEvent += id => Tell(InstallButtonClickEvent, id);
        return row;
    }
}

public sealed class SettingsWindow : Window, ISettingsWindow
{
    /// <summary>
    /// Built once in OnCreated from ServiceTypes; a type not listed there gets no rows.
    /// </summary>
    private List<ServiceButtonsPool> _pools = [];

    public Action<string>? LinkServiceButtonClickEvent { get; set; }

    public Action<UserServiceData>? UnlinkServiceButtonClickEvent { get; set; }

    [FromTemplate] public Text ApplicationTitle { get; set; } = null!;

    [FromTemplate] public ApplicationIconView ApplicationIcon { get; set; } = null!;

    /// <summary>The services that have a template for their rows, "Prefabs/Settings/Service NAME".</summary>
    [FromTemplate] public List<string> ServiceTypes { get; set; } = [];

    [FromTemplate] public SceneObject Buttons { get; set; } = null!;

    public override void Open()
    {
        base.Open();
        _pools.ForEach(pool => pool.FreeAll());
    }

    public void UpdateMyApp(UserApplicationData? app)
    {
        ApplicationTitle.Value = app?.NameIn(LocalizationManager.Instance) ?? "";
        ApplicationIcon.SetIconUrl(app?.iconUrl);
    }

    /// <summary>
    /// Adds rows without freeing earlier ones, so Open must come before each call. Rows follow the
    /// order of the supported types: with two logins of the first type and none of the second,
    /// there are two linked rows and then one that offers to link.
    /// </summary>
    public void UpdateServices(IReadOnlyList<UserServiceData> services, IReadOnlyList<string> supportedServiceTypes)
    {
        foreach (var type in supportedServiceTypes)
        {
            if (Pool(type) is { } pool)
            {
                // DefaultIfEmpty yields a single null for a type without logins, and that null
                // becomes the row that offers to link.
                foreach (var service in services.Where(service => service.type == type).DefaultIfEmpty())
                {
                    var row = pool.GetFreeOrCreateNew(Buttons);
                    row.UpdateService(service);
                    // A reused row keeps its old place among its siblings, so each is moved to the
                    // end to follow the order of this loop.
                    row.Object.SetAsLastSibling();
                }
            }
        }
    }

    /// <summary>
    /// Fills the row that offers to link this type; when there is none, nothing changes.
    /// </summary>
    public void AddService(UserServiceData service) => Unlinked(service.type)?.UpdateService(service);

    public void RemoveService(UserServiceData service)
    {
        if (Pool(service.type) is not { } pool || Row(service) is not { } row)
        {
            return;
        }

        // A type keeps at least one row. With two logins the removed one's row is freed; with one,
        // the row stays and offers to link again.
        if (pool.GetActiveObjectsCount() > 1)
        {
            pool.FreeObject(row);
        }
        else
        {
            row.UpdateService(null);
        }
    }

    /// <summary>
    /// Finds the row only while it is unlinked. After AddService has filled it, FinishLinkLoading
    /// finds nothing to do, as UpdateService has already hidden the loader.
    /// </summary>
    public void StartLinkLoading(string serviceType) => Unlinked(serviceType)?.ShowLoader();

    public void FinishLinkLoading(string serviceType) => Unlinked(serviceType)?.HideLoader();

    /// <summary>
    /// Looks for the row that holds this login. Once RemoveService has run there is none, and
    /// FinishUnlinkLoading does nothing.
    /// </summary>
    public void StartUnlinkLoading(UserServiceData service) => Row(service)?.ShowLoader();

    public void FinishUnlinkLoading(UserServiceData service) => Row(service)?.HideLoader();

    /// <summary>
    /// Each factory captures its type, so a pool makes rows from its own template and their link
    /// button names the right service.
    /// </summary>
    protected override void OnCreated() => _pools = [.. ServiceTypes.Select(type => new ServiceButtonsPool(type, parent => MakeRow(type, parent)))];

    private ServiceButtonView MakeRow(string type, SceneObject parent)
    {
        var row = Stage.Assets.Template("Prefabs/Settings/Service " + type)!.Instantiate<ServiceButtonView>(parent);
        row.LinkButtonClickEvent += () => Tell(LinkServiceButtonClickEvent, type);
        row.UnlinkButtonClickEvent += service => Tell(UnlinkServiceButtonClickEvent, service);
        return row;
    }

    /// <summary>
    /// Gives null for an unknown or missing type, which the callers take as nothing to do.
    /// </summary>
    private ServiceButtonsPool? Pool(string? type) => _pools.Find(pool => pool.serviceType == type);

    private ServiceButtonView? Unlinked(string? type) => Pool(type)?.FindActiveObject(row => row.ServiceData is null);

    private ServiceButtonView? Row(UserServiceData service) => Pool(service.type)?.FindActiveObject(row => row.ServiceData == service);
}

public sealed class SignOutWindow : Window, ISignOutWindow
{
    public Action? CancelButtonClickEvent { get; set; }

    public Action? SwitchAccountButtonClickEvent { get; set; }

    [FromTemplate] public TruncatedText EmailText { get; set; } = null!;

    [FromTemplate] public Button CancelButton { get; set; } = null!;

    [FromTemplate] public Button SwitchAccountButton { get; set; } = null!;

    /// <summary>
    /// A null address is shown as empty text.
    /// </summary>
    public void UpdateEmail(string? email) => EmailText.text = email ?? "";

    protected override void OnCreated()
    {
        CancelButton.AddListener(() => Tell(CancelButtonClickEvent));
        SwitchAccountButton.AddListener(() => Tell(SwitchAccountButtonClickEvent));
    }
}
