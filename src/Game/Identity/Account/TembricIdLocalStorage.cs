using System.Security.Cryptography;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// The enciphered file with this device's account, the e-mail addresses used here and a code that is awaited.
/// Written whole after every change. A guest has no other key to what he won, so an unreadable file is kept aside.
/// </summary>
public sealed class TembricIdLocalStorage
{
    private static readonly JsonSerializerOptions Form = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Encryptor encryptor;
    private readonly string filePath;
    private TembricIdLocalData localData = new();
    private string _written = "";

    public TembricIdLocalStorage(bool isProduction)
    {
        var settings = TembricSettings.Instance;
        encryptor = new Encryptor(settings.passPhrase, settings.initialisationVector);
        filePath = Path.Combine(Stage.Current.Device.DataFolder, "tembric", isProduction ? "tembricid.data" : "tembricid-test.data");
        ReadLocalData();
    }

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

    public void WriteLocalData()
    {
        // Most starts bring what is there already.
        var text = JsonSerializer.Serialize(localData, Form);
        if (text == _written)
        {
            return;
        }

        try
        {
            AtomicFile.Write(filePath, encryptor.Encrypt(text));
            _written = text;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The identity account is not saved and holds for this run");
        }
    }

    private void ReadLocalData()
    {
        if (!File.Exists(filePath))
        {
            Migrate();
            WriteLocalData();
            return;
        }

        try
        {
            var text = encryptor.Decrypt(File.ReadAllBytes(filePath));
            localData = JsonSerializer.Deserialize<TembricIdLocalData>(text, Form) ?? new();
            _written = text;
            TembricIdDebug.LogDebug("The local data was read");
        }
        catch (Exception error) when (error is JsonException or CryptographicException or IOException or UnauthorizedAccessException)
        {
            TembricIdDebug.LogError($"Cann't parse TembricId locald data. {error.Message}");
            PutAside();
        }
    }

    private void PutAside()
    {
        try
        {
            File.Copy(filePath, filePath + ".broken", overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The unreadable identity account cannot be put aside");
        }
    }

    // Earlier versions kept each record under a preference of its own.
    private void Migrate()
    {
        localData = new TembricIdLocalData
        {
            account = Take<InternalAccount>("tembric_id_current_account"),
            savedEmails = Take<List<SavedEmail>>("tembric_id_saved_emails"),
            codeRequest = Take<SavedCodeRequest>("tembric_id_saved_code_request"),
        };
    }

    private static T? Take<T>(string key)
        where T : class
    {
        var preferences = Stage.Current.Device.Preferences;
        var text = preferences.GetString(key);
        preferences.Remove(key);
        try
        {
            return text.Length == 0 ? null : JsonSerializer.Deserialize<T>(text, Form);
        }
        catch (JsonException error)
        {
            Log.Exception(error, $"Cann't parse value of {key}; it is left out");
            return null;
        }
    }
}
