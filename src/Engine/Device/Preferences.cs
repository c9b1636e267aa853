/*
 * Holds settings as strings in a dictionary that is read from a JSON file once, in the
 * constructor, and answers reads from memory alone. Changes go through Set or Remove, which write
 * the whole file again. Input/output and access errors are logged, not thrown, so the program runs
 * on with what is in memory.
 */
using System.Globalization;
using System.Text.Json;

namespace Velmora.Engine;

/// <summary>Small settings by name, on disk as soon as they are set.</summary>
public sealed class Preferences
{
    private static readonly JsonSerializerOptions Form = new() { WriteIndented = true };

    private readonly string _path;
    private readonly Dictionary<string, string> _values;

    public Preferences(string path)
    {
        _path = path;
        _values = Read(path);
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>
    /// A missing key and a text that is no integer both give the fallback: "12" gives 12, "abc"
    /// gives otherwise.
    /// </summary>
    public int GetInt(string key, int otherwise = 0) =>
        _values.TryGetValue(key, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public string GetString(string key, string otherwise = "") => _values.GetValueOrDefault(key, otherwise);

    /// <summary>The text of a key; one that is not there yet is made and kept from then on.</summary>
    public string GetOrMake(string key, Func<string> make)
    {
        if (!Has(key))
        {
            Set(key, make());
        }

        return GetString(key);
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        // Setting the value that a key already has writes nothing to disk.
        if (!_values.TryGetValue(key, out var old) || old != value)
        {
            _values[key] = value;
            Save();
        }
    }

    public void Remove(string key)
    {
        if (_values.Remove(key))
        {
            Save();
        }
    }

    private static Dictionary<string, string> Read(string path)
    {
        try
        {
            if (File.Exists(path) && JsonSerializer.Deserialize<Dictionary<string, string?>>(File.ReadAllBytes(path)) is { } read)
            {
                // The JSON may hold null for a key; such entries are dropped and count as missing
                // from then on.
                return read.Where(entry => entry.Value is not null).ToDictionary(entry => entry.Key, entry => entry.Value!);
            }
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The preferences cannot be read and start anew");
        }

        return [];
    }

    private void Save()
    {
        try
        {
            // Memory is already changed here, so after a failed write the next one that succeeds
            // brings the earlier change to disk too.
            AtomicFile.Write(_path, JsonSerializer.SerializeToUtf8Bytes(_values, Form));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The preferences are not saved and hold for this run only");
        }
    }
}
