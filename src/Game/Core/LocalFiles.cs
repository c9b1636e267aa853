using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Velmora.Game;

/// <summary>The scrambled JSON files in the private folder: settings, players, cached documents.</summary>
internal static class LocalFiles
{
    private static readonly JsonSerializerOptions Form = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        RespectNullableAnnotations = true,
    };

    public static string Root => Core.Instance.Stage.Device.DataFolder;

    /// <summary>The files of one server environment; an environment without a name goes by its number.</summary>
    public static string EnvironmentFolder => Path.Combine(Root, Core.Instance.environmentSettings.environment.ToString());

    /// <summary>The text of a file, whether it is scrambled or plain.</summary>
    public static string ReadText(string path, out bool isPlain)
    {
        var bytes = File.ReadAllBytes(path);
        isPlain = CryptUtils.IsPlain(bytes);
        return Encoding.UTF8.GetString(isPlain ? bytes : CryptUtils.Decode(bytes));
    }

    public static void WriteText(string path, string text) => CryptUtils.WriteToFile(CryptUtils.Encode(Encoding.UTF8.GetBytes(text)), path);

    /// <summary>The record in a file. An unreadable file is put aside under another name and gives null.</summary>
    public static T? Read<T>(string path)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(ReadText(path, out _), Form) ?? throw new JsonException("The file is empty.");
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Exception(new InvalidDataException("Cant parce json", error), $"{Path.GetFileName(path)} is put aside, defaults take its place ({error.Message})");
            PutAside(path);
            return null;
        }
    }

    public static void Write<T>(string path, T content)
    {
        try
        {
            WriteText(path, JsonSerializer.Serialize(content, Form));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(new IOException("Cant Write json", error), $"{Path.GetFileName(path)} keeps its old content ({error.Message})");
        }
    }

    public static void Delete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"{Path.GetFileName(path)} cannot be deleted and stays");
        }
    }

    private static void PutAside(string path)
    {
        try
        {
            File.Move(path, path + ".broken", overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"{Path.GetFileName(path)} cannot be put aside");
        }
    }
}
