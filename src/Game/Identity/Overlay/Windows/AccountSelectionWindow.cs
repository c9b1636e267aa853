namespace Velmora.Game.VuvoVivovaRIR;

public sealed class AccountSelectionWindow : Window, IAccountSelectionWindow
{
    private ObjectPool<AccountView> _rows = null!;

    public event Action<string>? SelectAccountButtonClickEvent;

    public event Action<string>? RemoveAccountButtonClickEvent;

    public event Action? ConnectAccountButtonClickEvent;

    public event Action? PlayGuestButtonClickEvent;

    [FromTemplate] public Button ConnectAccountButton { get; set; } = null!;

    [FromTemplate] public ButtonView PlayGuestButton { get; set; } = null!;

    [FromTemplate] public SceneObject Rows { get; set; } = null!;

    /// <summary>Who plays now; hidden for a guest. Leads back to the account.</summary>
    [FromTemplate] public Button Current { get; set; } = null!;

    [FromTemplate] public TruncatedText CurrentEmail { get; set; } = null!;

    public override void Open()
    {
        base.Open();
        _rows.FreeAll();
        EnableAllButtons(true);
    }

    public void AddSavedAccount(string email) => _rows.GetFreeOrCreateNew(Rows).SetEmail(email);

    public void RemoveSavedAccount(string email)
    {
        if (Find(email) is { } row)
        {
            _rows.FreeObject(row);
        }
    }

    public void StartAccountLoading(string email)
    {
        EnableAllButtons(false);
        if (Find(email) is { } row)
        {
            row.StartLoading();
            row.EnableButtons(true);
        }
    }

    public void FinishAccountLoading(string email)
    {
        Find(email)?.FinishLoading();
        EnableAllButtons(true);
    }

    public void SetCurrentAccount(InternalAccount? account)
    {
        PlayGuestButton.Object.SetActive(account?.isRegistered == true);
        Current.Object.SetActive(account?.isRegistered == true);
        CurrentEmail.text = account?.email ?? "";
    }

    public void StartGuestLoading()
    {
        PlayGuestButton.StartLoading();
        EnableAllButtons(false);
    }

    public void FinishGuestLoading()
    {
        PlayGuestButton.FinishLoading();
        EnableAllButtons(true);
    }

    protected override void OnCreated()
    {
        _rows = new ObjectPool<AccountView>(MakeRow);
        Current.AddListener(() => SelectAccountButtonClickEvent?.Invoke(CurrentEmail.text));
        ConnectAccountButton.AddListener(() => ConnectAccountButtonClickEvent?.Invoke());
        PlayGuestButton.ButtonSelf.AddListener(() => PlayGuestButtonClickEvent?.Invoke());
    }

    private AccountView MakeRow(SceneObject parent)
    {
        var row = Stage.Assets.Template("Prefabs/ConnectedAccount/Account")!.Instantiate<AccountView>(parent);
        row.AccountSelectButtonClickEvent += email => SelectAccountButtonClickEvent?.Invoke(email);
        row.AccountRemoveButtonClickEvent += email => RemoveAccountButtonClickEvent?.Invoke(email);
        return row;
    }

    private AccountView? Find(string email) => _rows.FindActiveObject(row => row.Email == email);

    private void EnableAllButtons(bool isEnabled)
    {
        Current.Interactable = ConnectAccountButton.Interactable = PlayGuestButton.ButtonSelf.Interactable = isEnabled;
        foreach (var row in _rows.GetAll())
        {
            row.EnableButtons(isEnabled);
        }
    }
}
