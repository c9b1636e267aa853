namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// The enciphered file with this device's account, the e-mail addresses used here and a code that is awaited.
/// Written whole after every change. A guest has no other key to what he won, so an unreadable file is kept aside.
/// </summary>
public sealed class TembricIdLocalStorage
{
    private readonly EncipheredFile<TembricIdLocalData> file;

    public TembricIdLocalStorage(bool isProduction) => file = new(
        isProduction ? "tembricid.data" : "tembricid-test.data", "TembricId", TembricSettings.Instance.passPhrase, TembricIdDebug.currentLogger, Migrate);

    private TembricIdLocalData localData => file.Data;

    public Account? GetAccount() => localData.account is { } account ? new Account(account, isCached: true) : null;

    public void SaveAccount(Account account)
    {
        localData.account = account.internalAccount;
        WriteLocalData();
    }

    public void RemoveAccount()
    {
        localData.account = null;
        WriteLocalData();
    }

    public int GetSavedEmailsCount() => localData.savedEmails?.Count ?? 0;

    public string GetSavedEmail(int index) => localData.savedEmails![index].email;

    public string? GetSavedEmailToken(string email) => localData.savedEmails!.First(saved => saved.email == email).token;

    public void AddSavedEmail(string email, string? token)
    {
        var emails = localData.savedEmails ??= [];
        if (emails.Find(saved => saved.email == email) is not { } known)
        {
            emails.Add(new SavedEmail { email = email, token = token });
        }
        else if (known.token != token)
        {
            known.token = token;
        }
        else
        {
            return;
        }

        WriteLocalData();
    }

    public void RemoveSavedEmail(string email)
    {
        if (localData.savedEmails?.RemoveAll(saved => saved.email == email) > 0)
        {
            WriteLocalData();
        }
    }

    public SavedCodeRequest? GetCodeRequest() => localData.codeRequest;

    public void SaveCodeRequest(SavedCodeRequest request)
    {
        localData.codeRequest = request;
        WriteLocalData();
    }

    public void RemoveCodeRequest()
    {
        localData.codeRequest = null;
        WriteLocalData();
    }

    public void WriteLocalData() => file.Write();

    // Earlier versions kept each record under a preference of its own.
    private static TembricIdLocalData Migrate() => new()
    {
        account = OldPreference.Take<InternalAccount>("tembric_id_current_account"),
        savedEmails = OldPreference.Take<List<SavedEmail>>("tembric_id_saved_emails"),
        codeRequest = OldPreference.Take<SavedCodeRequest>("tembric_id_saved_code_request"),
    };
}
