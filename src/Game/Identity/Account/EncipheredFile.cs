using System.Security.Cryptography;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>What earlier versions kept among the preferences.</summary>
public static class OldPreference
{
    /// <summary>Reads a record that an earlier version kept under a preference, and removes it there.</summary>
    public static T? Take<T>(string key)
    {
        var preferences = Stage.Current.Device.Preferences;
        var text = preferences.GetString(key);
        preferences.Remove(key);
        try
        {
            return text.Length == 0 ? default : JsonSerializer.Deserialize<T>(text);
        }
        catch (JsonException error)
        {
            Log.Exception(error, $"Cann't parse value of {key}; it is left out");
            return default;
        }
    }
}

/// <summary>
/// One record in an enciphered file of the device, read once and written whole after every change. An unreadable file is kept
/// aside, and the record begins empty.
/// </summary>
public sealed class EncipheredFile<T>
    where T : class, new()
{
    private static readonly JsonSerializerOptions Form = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Encryptor _encryptor;
    private readonly string _path;
    private readonly string _owner;
    private string _written = "";

    /// <param name="owner">Whose record it is, for the log.</param>
    /// <param name="migrate">Brings what earlier versions kept elsewhere, when there is no file yet.</param>
    public EncipheredFile(string name, string owner, string passPhrase, IIdentityLogger? logger, Func<T> migrate)
    {
        _encryptor = new Encryptor(passPhrase, TembricSettings.Instance.initialisationVector);
        _path = Path.Combine(Stage.Current.Device.DataFolder, "tembric", name);
        _owner = owner;
        if (File.Exists(_path))
        {
            Data = Read(logger);
        }
        else
        {
            Data = migrate();
            Write();
        }
    }

    public T Data { get; }

    public void Write()
    {
        // Most starts bring what is there already.
        var text = JsonSerializer.Serialize(Data, Form);
        if (text == _written)
        {
            return;
        }

        try
        {
            AtomicFile.Write(_path, _encryptor.Encrypt(text));
            _written = text;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"The {_owner} data are not saved and hold for this run");
        }
    }

    private T Read(IIdentityLogger? logger)
    {
        try
        {
            var text = _encryptor.Decrypt(File.ReadAllBytes(_path));
            var data = JsonSerializer.Deserialize<T>(text, Form) ?? new();
            _written = text;
            logger?.LogDebug("The local data was read");
            return data;
        }
        catch (Exception error) when (error is JsonException or CryptographicException or IOException or UnauthorizedAccessException)
        {
            logger?.LogError($"Cann't parse {_owner} locald data. {error.Message}");
            PutAside();
            return new();
        }
    }

    private void PutAside()
    {
        try
        {
            File.Copy(_path, _path + ".broken", overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"The unreadable {_owner} data cannot be put aside");
        }
    }
}
