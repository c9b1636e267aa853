/*
 * Lets the player sign in: choose a way, enter an address, enter the mailed code and accept the
 * result. The address and code windows work alike: Open clears and focuses the field, each change
 * of the field sets whether the submit button answers, and Submit checks the value before it goes
 * through Tell to the Action property. While a request runs, the start method locks the controls
 * and shows the loader, and the finish method undoes both. Prefill an address only after Open,
 * which empties the field.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed class EmailOrFacebookWindow : Window, IEmailOrFacebookWindow
{
    public Action? ConnectViaEmailButtonClickEvent { get; set; }

    [FromTemplate] public Button ConnectViaEmailButton { get; set; } = null!;

    [FromTemplate] public AuthView Auth { get; set; } = null!;

    public IAuthView AuthView => Auth;

    /// <summary>
    /// Only the e-mail button is switched; the logins in Auth are left as they are.
    /// </summary>
    public void EnableButtons(bool isEnabled) => ConnectViaEmailButton.Interactable = isEnabled;

    protected override void OnCreated() => ConnectViaEmailButton.AddListener(() => Tell(ConnectViaEmailButtonClickEvent));
}

public sealed class LoginWithEmailWindow : Window, ILoginWithEmailWindow
{
    public Action? CancelButtonClickEvent { get; set; }

    public Action<string>? SubmitEmailButtonClickEvent { get; set; }

    [FromTemplate] public EmailInputField EmailField { get; set; } = null!;

    [FromTemplate] public Button CancelButton { get; set; } = null!;

    [FromTemplate] public Button SubmitButton { get; set; } = null!;

    [FromTemplate] public LoaderView SubmitLoader { get; set; } = null!;

    [FromTemplate] public SceneObject DefaultTitle { get; set; } = null!;

    [FromTemplate] public SceneObject LinkTokenErrorTitle { get; set; } = null!;

    [FromTemplate] public Text LinkTokenErrorText { get; set; } = null!;

    [FromTemplate] public string _linkTokenErrorTextKeyFmt { get; set; } = "";

    [FromTemplate] public AuthView Auth { get; set; } = null!;

    public IAuthView AuthView => Auth;

    public override void Open()
    {
        base.Open();
        // Also raises the field's change event, which switches the submit button off, as an empty
        // address is not valid.
        EmailField.SetText("");
        EmailField.Field.Focus();
    }

    public void UpdateEmail(string email) => EmailField.SetText(email);

    public void UpdateLinkTokenErrorStatus(AuthLinkToken? linkToken)
    {
        DefaultTitle.SetActive(linkToken is null);
        LinkTokenErrorTitle.SetActive(linkToken is not null);
        if (linkToken is not null)
        {
            // The service type completes the key first, and the finished key is then looked up: a
            // format "error_{0}" with type "abc" asks for the text of "error_abc".
            LinkTokenErrorText.Value = LocalizationManager.Instance.GetText(string.Format(_linkTokenErrorTextKeyFmt, linkToken.serviceType));
        }
    }

    public void UpdateBackButtonVisibility(bool isVisible) => CancelButton.Object.SetActive(isVisible);

    public void StartEmailSubmitLoading()
    {
        EnableButtons(false);
        SubmitLoader.ShowLoader();
    }

    public void FinishEmailSubmitLoading()
    {
        // The field was switched off by the start, so it is enabled before it gets the focus back.
        EnableButtons(true);
        SubmitLoader.HideLoader();
        EmailField.Field.Focus();
    }

    public void EnableButtons(bool isEnabled)
    {
        EmailField.SetInteractable(isEnabled);
        CancelButton.Interactable = isEnabled;
        // Enabling the window does not enable the submit button while the address is invalid; that
        // waits for the next valid change.
        SubmitButton.Interactable = isEnabled && EmailField.IsTextValid();
    }

    protected override void OnCreated()
    {
        EmailField.ValueChangedEvent += () => SubmitButton.Interactable = EmailField.IsTextValid();
        CancelButton.AddListener(() => Tell(CancelButtonClickEvent));
        SubmitButton.AddListener(Submit);
        // Submitting from the keyboard does not pass through the button, so its disabled state
        // does not stop it. Submit therefore checks the address itself.
        EmailField.Field.Submitted += _ => Submit();
    }

    private void Submit()
    {
        if (EmailField.IsTextValid())
        {
            Tell(SubmitEmailButtonClickEvent, EmailField.GetText());
        }
        else
        {
            // An invalid address is not reported to the handler; the field shakes and takes the
            // focus again.
            EmailField.AskAgain();
        }
    }
}

public sealed class CodeEnteringWindow : Window, ICodeEnteringWindow
{
    public Action? CancelButtonClickEvent { get; set; }

    public Action<uint>? SubmitCodeButtonClickEvent { get; set; }

    [FromTemplate] public Button CancelButton { get; set; } = null!;

    [FromTemplate] public Button SubmitButton { get; set; } = null!;

    [FromTemplate] public CodeInputField CodeField { get; set; } = null!;

    [FromTemplate] public TruncatedText EmailText { get; set; } = null!;

    [FromTemplate] public LoaderView Loader { get; set; } = null!;

    public override void Open()
    {
        base.Open();
        // Empties the cells of an earlier code and, through the change event, switches the submit
        // button off.
        CodeField.ClearCode();
        CodeField.Field.Focus();
    }

    public void UpdateEmail(string email) => EmailText.text = email;

    public void StartCodeSubmitLoading()
    {
        Enable(false);
        Loader.ShowLoader();
    }

    public void FinishCodeSubmitLoading()
    {
        // The code is kept after a request, so the submit button answers again at once if six
        // digits still stand there.
        Enable(true);
        Loader.HideLoader();
        CodeField.Field.Focus();
    }

    protected override void OnCreated()
    {
        // The button follows each change and answers only while the field holds exactly six
        // digits.
        CodeField.ValueChangedEvent += () => SubmitButton.Interactable = CodeField.IsCodeValid();
        CancelButton.AddListener(() => Tell(CancelButtonClickEvent));
        SubmitButton.AddListener(Submit);
        CodeField.Field.Submitted += _ => Submit();
    }

    private void Submit()
    {
        // GetCode throws on text that is not a number, so this check must stay before it; the
        // keyboard can also submit a half-typed code.
        if (CodeField.IsCodeValid())
        {
            Tell(SubmitCodeButtonClickEvent, CodeField.GetCode());
        }
        else
        {
            CodeField.AskAgain();
        }
    }

    private void Enable(bool isEnabled)
    {
        CancelButton.Interactable = isEnabled;
        SubmitButton.Interactable = isEnabled && CodeField.IsCodeValid();
        CodeField.SetInteractable(isEnabled);
    }
}

public sealed class SuccessfulConnectionWindow : Window, ISuccessfulConnectionWindow
{
    public Action? AcceptButtonClickEvent { get; set; }

    /// <summary>Called by the template's button.</summary>
    public void Accept() => Tell(AcceptButtonClickEvent);
}
