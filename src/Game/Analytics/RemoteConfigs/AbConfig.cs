using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>An A/B test and the group in it that the player belongs to.</summary>
public interface IAbConfig
{
    string? GetKey();

    int GetId();

    int GetGroupId();

    char GetCharacterGroupId();

    /// <summary>None for a test without an end.</summary>
    DateTime? GetEndTime();

    /// <summary>The test's main value.</summary>
    T ParseData<T>(T defaultValue);

    bool TryParseData<T>(string key, out T? value);

    bool TryParseData<T>(out T? value);
}

/// <summary>The assignment as it travels and is kept.</summary>
public sealed record AbData
{
    [JsonPropertyName("id")] public int id { get; init; }

    [JsonPropertyName("key")] public string? key { get; init; }

    [JsonPropertyName("gid")] public int groupId { get; init; }

    [JsonPropertyName("g")] public char characterGroupId { get; init; }

    /// <summary>Seconds since 1970; 0 or less for no end.</summary>
    [JsonPropertyName("u")] public int endUnixTime { get; init; }

    [JsonPropertyName("v")] public Dictionary<string, JsonElement>? values { get; init; }
}

/// <inheritdoc cref="IAbConfig"/>
public sealed class AbConfig(AbData data) : IAbConfig
{
    public AbData Data => data;

    public string? GetKey() => data.key;

    public int GetId() => data.id;

    public int GetGroupId() => data.groupId;

    public char GetCharacterGroupId() => data.characterGroupId;

    public DateTime? GetEndTime() => data.endUnixTime <= 0 ? null : DateTime.UnixEpoch.AddSeconds(data.endUnixTime);

    public T ParseData<T>(T defaultValue) => TryParseData<T>(out var value) ? value! : defaultValue;

    public bool TryParseData<T>(string key, out T? value) => ConfigValues.TryRead(data.values, key, out value);

    public bool TryParseData<T>(out T? value) => TryParseData(RemoteConfigsConstants.DEFAULT_CONFIG_KEY, out value);
}

internal static class ConfigValues
{
    /// <summary>A value of another type than the game expects counts as missing.</summary>
    public static bool TryRead<T>(Dictionary<string, JsonElement>? values, string key, out T? value)
    {
        value = default;
        if (values?.TryGetValue(key, out var found) != true || found.ValueKind == JsonValueKind.Null)
        {
            return false;
        }

        try
        {
            value = found.Deserialize<T>();
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
