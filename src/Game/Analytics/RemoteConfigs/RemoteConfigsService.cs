/*
 * Holds the current configuration and changes it on a fetch, an import, a reset or the game's
 * consent to a new test. Init must come first, as it loads the cache and creates the server; the
 * operations that change anything check this through MayGoOn. Each change goes through Change,
 * which keeps memory, the file and the back office in step. A fetched assignment waits in
 * newAbConfig until ApplyAb, so a test does not start in the middle of play.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Fetches the configuration, keeps it for the next start, and lets the game say when an A/B test begins.</summary>
public sealed class RemoteConfigsService
{
    /// <summary>
    /// Null until Init, as is the server; MayGoOn guards their use.
    /// </summary>
    private ConfigsLocalStorage? localStorage;
    private ConfigServer? server;
    private string applicationVersion = "";

    /// <summary>Offered by the last fetch and not applied yet.</summary>
    private AbConfig? newAbConfig;

    public event Action<ConfigResponse>? FetchCompleted;

    public RuntimeConfig runtimeConfig { get; private set; }

    public bool IsInitialized { get; private set; }

    public void Init(short applicationId, bool isProduction, string version)
    {
        if (IsInitialized)
        {
            Log.Error("Remote Configs has been already initialized");
            return;
        }

        applicationVersion = version;
        localStorage = new ConfigsLocalStorage(isProduction);
        server = new ConfigServer(applicationId, isProduction ? RemoteConfigsConstants.PROD_SERVER_URL : RemoteConfigsConstants.TEST_SERVER_URL, version);
        runtimeConfig = localStorage.LoadConfig();
        // Reports the cached assignment at once, without waiting for a fetch.
        ReportAb();
        IsInitialized = true;
        if (!BackOffice.IsInitialized)
        {
            // The back office may start later than this service. The handler reads the
            // configuration when it runs, so it reports the assignment in force by then.
            BackOffice.Initialize += _ => ReportAb();
        }
    }

    public void FetchConfigs(ConfigFilters filters)
    {
        if (MayGoOn())
        {
            server!.FetchConfigs(runtimeConfig, filters).Done(Take);
        }
    }

    public void ApplyAb()
    {
        if (MayGoOn() && newAbConfig is { } offered)
        {
            // Cleared first, so that a second ApplyAb does nothing until another assignment is
            // offered.
            newAbConfig = null;
            Change(runtimeConfig with { ab = offered });
            RemoteConfigsDebug.LogDebug($"Apply new A/B\nab = {JsonSerializer.Serialize(offered.Data)}");
        }
    }

    public void ResetAb()
    {
        if (MayGoOn())
        {
            // The sync number goes with the assignment it belongs to; the other configuration
            // values stay.
            Change(runtimeConfig with { ab = null, abSync = 0 });
            RemoteConfigsDebug.LogDebug("Reset A/B");
        }
    }

    public void ResetAll()
    {
        if (MayGoOn())
        {
            // Drops the values and the stored version too, so the next request carries sync
            // numbers of 0 and the VersionUpdated flag.
            Change(default);
            RemoteConfigsDebug.LogDebug("Reset All");
        }
    }

    public string ExportAb() => JsonSerializer.Serialize(new AbExport(runtimeConfig.ab?.Data, runtimeConfig.abSync));

    public bool ImportAb(string text)
    {
        if (!MayGoOn())
        {
            return false;
        }

        RemoteConfigsDebug.LogDebug($"Import Ab\nab= {text}");
        try
        {
            // The JSON text "null" yields no object, and the exception sends it down the same path
            // as malformed text. An empty object is valid: it removes the active assignment and
            // returns true.
            var import = JsonSerializer.Deserialize<AbExport>(text) ?? throw new JsonException("There is nothing in it.");
            // An imported assignment takes effect at once, so one still waiting must not replace
            // it later.
            newAbConfig = null;
            Change(runtimeConfig with { ab = import.ab is { } ab ? new AbConfig(ab) : null, abSync = import.abSync });
            return true;
        }
        catch (JsonException error)
        {
            RemoteConfigsDebug.LogDebug($"Import Ab\nerror = {error.Message}");
            return false;
        }
    }

    private bool MayGoOn()
    {
        if (!IsInitialized)
        {
            Log.Error("Remote Configs init required");
        }

        return IsInitialized;
    }

    private void Take(ServerResponse<FetchConfigsResponseData> response)
    {
        if (response is not { isError: false, data: { } answer })
        {
            // The default response has success false, no assignment and no flags; the
            // configuration stays as it was.
            FetchCompleted?.Invoke(default);
            return;
        }

        var isKept = answer.flags.IsKeep();
        // With Keep, the answer's assignment is ignored and one offered earlier goes on waiting.
        // Without it, the new offer, or none, takes the place of the old.
        if (!isKept)
        {
            newAbConfig = answer.ab is { } ab ? new AbConfig(ab) : null;
        }

        // Unless the test is kept, the active one ends here, and the player has none until
        // ApplyAb. The sync numbers are stored now, which is why ApplyAb leaves them alone.
        Change(new()
        {
            appVersion = applicationVersion,
            ab = isKept ? runtimeConfig.ab : null,
            abSync = answer.abSync,
            configs = Merge(runtimeConfig.configs, answer.newConfigs),
            configsSync = answer.configsSync,
        });
        // Raised after the change, so handlers already see the new values in runtimeConfig.
        FetchCompleted?.Invoke(new(true, newAbConfig, answer.flags));
    }

    /// <summary>
    /// An answer carries only differences: a=1, b=2 merged with b=3 gives a=1, b=3. Keys are never
    /// removed, but one that arrives as a JSON null counts as missing in ConfigValues.TryRead.
    /// </summary>
    private static Dictionary<string, JsonElement>? Merge(Dictionary<string, JsonElement>? known, Dictionary<string, JsonElement>? news)
    {
        if (known is null || news is null)
        {
            return news ?? known;
        }

        // Copied because the known dictionary is still in use by the current configuration and the
        // storage's data.
        var all = new Dictionary<string, JsonElement>(known);
        foreach (var (key, value) in news)
        {
            all[key] = value;
        }

        return all;
    }

    private void Change(RuntimeConfig now)
    {
        runtimeConfig = now;
        localStorage!.SaveConfig(now);
        ReportAb();
    }

    /// <summary>
    /// Zeros tell the back office that no test is active, which also clears a test reported before.
    /// </summary>
    private void ReportAb() => BackOffice.SetAbInfo(runtimeConfig.ab?.GetId() ?? 0, runtimeConfig.ab?.GetGroupId() ?? 0);

    private sealed record AbExport(
        [property: JsonPropertyName("ab"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] AbData? ab,
        [property: JsonPropertyName("$"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] ulong abSync);
}
