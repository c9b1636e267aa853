/*
 * Collects an event's parameters in three maps, for doubles, strings and whole numbers, and writes
 * each map out as text. Integers and truth values share the map of longs, so they also share its
 * keys. Insertion order is kept within a map but not across the three, and putting a key again
 * replaces its value in place.
 */
using System.Globalization;
using System.Text;

namespace Velmora.Game;

/// <summary>The parameters of a back-office event, by name.</summary>
public sealed class CustomParams
{
    private readonly OrderedDictionary<string, double> mapDouble = [];
    private readonly OrderedDictionary<string, string?> mapString = [];
    private readonly OrderedDictionary<string, long> mapLong = [];

    /// <summary>
    /// A key that is present in two maps counts twice.
    /// </summary>
    public int Size => mapDouble.Count + mapString.Count + mapLong.Count;

    public void PutInt(string key, int value) => mapLong[key] = value;

    public void PutLong(string key, long value) => mapLong[key] = value;

    public void PutBool(string key, bool value) => mapLong[key] = value ? 1 : 0;

    public void PutDouble(string key, double value) => mapDouble[key] = value;

    public void PutString(string key, string? value) => mapString[key] = value;

    public int GetInt(string key) => (int)GetLong(key);

    /// <summary>
    /// A missing key reads as 0, so ContainsLong is needed to tell it from a stored 0.
    /// </summary>
    public long GetLong(string key) => mapLong.GetValueOrDefault(key);

    /// <summary>
    /// Only 1 is true; a stored 2 reads as false.
    /// </summary>
    public bool GetBool(string key) => GetLong(key) == 1;

    public double GetDouble(string key) => mapDouble.GetValueOrDefault(key);

    public string? GetString(string key) => mapString.GetValueOrDefault(key);

    public bool ContainsInt(string key) => mapLong.ContainsKey(key);

    public bool ContainsLong(string key) => mapLong.ContainsKey(key);

    public bool ContainsBool(string key) => mapLong.ContainsKey(key);

    public bool ContainsDouble(string key) => mapDouble.ContainsKey(key);

    public bool ContainsString(string key) => mapString.ContainsKey(key);

    public string DoubleMap() => Join(mapDouble);

    public string LongMap() => Join(mapLong);

    public string StringMap() => Join(mapString);

    /// <summary>For the log: all three maps, each entry followed by " / ".</summary>
    public override string ToString() => $"DOUBLE MAP: {List(mapDouble)}\nSTRING MAP: {List(mapString)}\nLONG MAP: {List(mapLong)}";

    // The form in which the platform's library takes them apart again.
    private static string Join<T>(IEnumerable<KeyValuePair<string, T>> map) => Write(map, "bo_sep\n");

    private static string List<T>(IEnumerable<KeyValuePair<string, T>> map) => Write(map, " / ");

    /// <summary>
    /// Each entry gets the ending, the last one too: Completed 1 and AddSteps 5 become
    /// "Completed=1bo_sep\nAddSteps=5bo_sep\n" in LongMap.
    /// </summary>
    private static string Write<T>(IEnumerable<KeyValuePair<string, T>> map, string end)
    {
        var text = new StringBuilder();
        foreach (var (key, value) in map)
        {
            // The invariant culture keeps the decimal point in 4.99 whatever the device's
            // language. A null string leaves nothing after the equals sign.
            text.Append(key).Append('=').Append(CultureInfo.InvariantCulture, $"{value}").Append(end);
        }

        return text.ToString();
    }
}
