using System.Text.Json;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The values in force.</summary>
public readonly record struct RuntimeConfig
{
    /// <summary>The application's version that fetched them.</summary>
    public string? appVersion { get; init; }

    /// <summary>The A/B test that the player takes part in.</summary>
    public AbConfig? ab { get; init; }

    public ulong abSync { get; init; }

    public Dictionary<string, JsonElement>? configs { get; init; }

    public ulong configsSync { get; init; }

    /// <summary>The A/B test's value, or else everybody's.</summary>
    public bool TryParseConfig<T>(string key, out T? value) =>
        (ab is not null && ab.TryParseData(key, out value)) || TryParseDefaultConfig(key, out value);

    public bool TryParseDefaultConfig<T>(string key, out T? value) => ConfigValues.TryRead(configs, key, out value);

    public T ParseConfig<T>(string key, T defaultValue) => TryParseConfig<T>(key, out var value) ? value! : defaultValue;
}
