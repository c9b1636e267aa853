/*
 * Keeps the remote configuration in an enciphered file between starts. LoadConfig turns the stored
 * data into a RuntimeConfig, and SaveConfig copies one back and writes the file. The A/B
 * assignment is stored as bare AbData and wrapped in AbConfig again on loading. Migrate supplies
 * the values from old preferences.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>What is known of the configuration between two starts.</summary>
public sealed class ConfigsLocalData
{
    /// <summary>
    /// Null and 0 are left out of the file here and below; a property missing from the JSON keeps
    /// that same default when read, so nothing is lost.
    /// </summary>
    [JsonPropertyName("av"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public string? appVersion { get; set; }

    [JsonPropertyName("ab"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public AbData? ab { get; set; }

    [JsonPropertyName("$"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public ulong abSync { get; set; }

    [JsonPropertyName("configs"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public Dictionary<string, JsonElement>? configs { get; set; }

    [JsonPropertyName("c"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public ulong configsSync { get; set; }
}

/// <summary>The enciphered cache of the configuration.</summary>
public sealed class ConfigsLocalStorage(bool isProduction)
{
    /// <summary>
    /// Test and production have separate files, so switching between them does not mix their
    /// assignments or sync numbers.
    /// </summary>
    private readonly EncipheredFile<ConfigsLocalData> _file = new(
        isProduction ? "config.data" : "config-test.data",
        "RemoteConfigs",
        TembricSettings.Instance.remoteConfigsPassPhrase,
        RemoteConfigsDebug.currentLogger,
        Migrate);

    public RuntimeConfig LoadConfig()
    {
        var data = _file.Data;
        return new()
        {
            appVersion = data.appVersion,
            ab = data.ab is { } ab ? new AbConfig(ab) : null,
            abSync = data.abSync,
            configs = data.configs,
            configsSync = data.configsSync,
        };
    }

    public void SaveConfig(RuntimeConfig runtimeConfig)
    {
        // The file's own data object is changed in place, so nothing reaches the disk until Write
        // at the end.
        var data = _file.Data;
        data.appVersion = runtimeConfig.appVersion;
        data.ab = runtimeConfig.ab?.Data;
        data.abSync = runtimeConfig.abSync;
        // The dictionary itself is shared with the running configuration and not copied, so it
        // should be replaced, not altered; RemoteConfigsService.Merge builds a new one for that
        // reason.
        data.configs = runtimeConfig.configs;
        data.configsSync = runtimeConfig.configsSync;
        _file.Write();
    }

    // Earlier versions kept each value under a preference of its own.
    private static ConfigsLocalData Migrate() => new()
    {
        ab = OldPreference.Take<AbData>("remote_configs_ab"),
        abSync = OldPreference.Take<ulong>("remote_configs_sync"),
        configs = OldPreference.Take<Dictionary<string, JsonElement>>("remote_configs"),
    };
}
