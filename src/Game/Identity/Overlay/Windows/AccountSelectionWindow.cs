/*
 * Lists the saved accounts and lets the player choose one, remove one, connect another or go on as
 * a guest. Call Open first, as it empties the list, then add the accounts and set the current one.
 * Rows come from a pool and are found again by their address. Presses go through Tell to the
 * Action properties, and the loading methods lock the buttons while a request runs.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed class AccountSelectionWindow : Window, IAccountSelectionWindow
{
    /// <summary>
    /// Made in OnCreated, which must have run before Open or any method that touches the rows.
    /// </summary>
    private ObjectPool<AccountView> _rows = null!;

    public Action<string>? SelectAccountButtonClickEvent { get; set; }

    public Action<string>? RemoveAccountButtonClickEvent { get; set; }

    public Action? ConnectAccountButtonClickEvent { get; set; }

    public Action? PlayGuestButtonClickEvent { get; set; }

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
        // The order matters: everything is locked first, then the loading row gets its own buttons
        // back. The other way round it would be locked with the rest.
        EnableAllButtons(false);
        if (Find(email) is { } row)
        {
            row.StartLoading();
            row.EnableButtons(true);
        }
    }

    public void FinishAccountLoading(string email)
    {
        // The row may have been removed in the meantime; the buttons are released all the same.
        Find(email)?.FinishLoading();
        EnableAllButtons(true);
    }

    public void SetCurrentAccount(InternalAccount? account)
    {
        // Comparing with true hides both buttons when there is no account as well as when it is
        // not registered.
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
        // Reads the whole address from the text property, not the cut one on the label.
        Current.AddListener(() => Tell(SelectAccountButtonClickEvent, CurrentEmail.text));
        ConnectAccountButton.AddListener(() => Tell(ConnectAccountButtonClickEvent));
        PlayGuestButton.ButtonSelf.AddListener(() => Tell(PlayGuestButtonClickEvent));
    }

    private AccountView MakeRow(SceneObject parent)
    {
        var row = Stage.Assets.Template("Prefabs/ConnectedAccount/Account")!.Instantiate<AccountView>(parent);
        // Attached once for the life of the row. The property is read at the press, so a handler
        // assigned after the row was made is still the one called.
        row.AccountSelectButtonClickEvent += email => Tell(SelectAccountButtonClickEvent, email);
        row.AccountRemoveButtonClickEvent += email => Tell(RemoveAccountButtonClickEvent, email);
        return row;
    }

    /// <summary>
    /// Searches active rows only, so a freed row that still holds the same address is not found.
    /// </summary>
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
