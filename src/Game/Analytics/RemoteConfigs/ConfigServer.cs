/*
 * Defines the exchange with the configuration server: the request flags, the answer and the call
 * that posts one and promises the other. FetchConfigs adds what the client already holds, as sync
 * numbers and the active group, to the game's filters. RemoteConfigsService interprets the answer
 * and hands the game a ConfigResponse.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

[Flags]
public enum ConfigRequestFlags
{
    None = 0,
    VersionUpdated = 1,
}

/// <summary>
/// The values are powers of two and can be combined: 5 means Keep and Missed.
/// </summary>
[Flags]
public enum ConfigResponseFlags
{
    None = 0,

    /// <summary>The active A/B test goes on.</summary>
    Keep = 1,
    Filtered = 2,
    Missed = 4,
}

public static class ConfigResponseFlagsExtensions
{
    public static bool IsKeep(this ConfigResponseFlags flags) => flags.HasFlag(ConfigResponseFlags.Keep);

    public static bool IsFiltered(this ConfigResponseFlags flags) => flags.HasFlag(ConfigResponseFlags.Filtered);

    public static bool IsMissed(this ConfigResponseFlags flags) => flags.HasFlag(ConfigResponseFlags.Missed);
}

/// <summary>How a fetch ended, for the game.</summary>
/// <param name="newAbConfig">An assignment that waits to be applied.</param>
public readonly record struct ConfigResponse(bool success, IAbConfig? newAbConfig, ConfigResponseFlags flags);

public sealed record FetchConfigsResponseData
{
    [JsonPropertyName("$")] public ulong abSync { get; init; }

    [JsonPropertyName("f")] public ConfigResponseFlags flags { get; init; }

    [JsonPropertyName("ab")] public AbData? ab { get; init; }

    [JsonPropertyName("c")] public ulong configsSync { get; init; }

    [JsonPropertyName("configs")] public Dictionary<string, JsonElement>? newConfigs { get; init; }
}

/// <summary>The one request of the remote-configuration server.</summary>
public sealed class ConfigServer(short applicationId, string baseUrl, string applicationVersion)
{
    public IPromise<ServerResponse<FetchConfigsResponseData>> FetchConfigs(RuntimeConfig runtimeConfig, ConfigFilters filters)
    {
        // This is the filters' own dictionary and not a copy, so the keys set below stay in the
        // caller's object and replace filters of the same name.
        var body = filters.Values;
        body["#"] = applicationId;
        body["$"] = runtimeConfig.abSync;
        body["c"] = runtimeConfig.configsSync;
        body["v"] = applicationVersion;
        body["p"] = BackOffice.GetPlatformId();
        // The stored version is null before the first successful fetch, so that fetch also counts
        // as an update. The service stores the running version with each good answer, which clears
        // the flag for later requests.
        body["f"] = (int)(applicationVersion == runtimeConfig.appVersion ? ConfigRequestFlags.None : ConfigRequestFlags.VersionUpdated);
        // A filter that the game named "ab" must not pass for the active group when no test is
        // active.
        body.Remove("ab");
        if (runtimeConfig.ab is { } active)
        {
            body["ab"] = active.GetGroupId();
        }

        return new ServerPostRequest<Dictionary<string, object>, FetchConfigsResponseData>(
            baseUrl, body, RemoteConfigsConstants.UserAgent, RemoteConfigsDebug.currentLogger).Send();
    }
}
