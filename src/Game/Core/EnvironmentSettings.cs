/*
 * Keeps the values of the pre-login reply and derives flags, addresses and version texts from
 * them. The address and the texts also read Core.Instance.gs, so the built-in settings must be
 * loaded before they are asked for.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>What the pre-login answers about the servers' state for this client.</summary>
public enum EnvironmentState
{
    offline = 0,
    online = 1,
    errorServerVersion = 2,
    errorBuildVersion_1 = 3,
    errorBuildVersion_2 = 4,
    serverVersionIsBad = 5,
    internalPreloginError = 6,
}

/// <summary>The server environments; a name is also the folder of the local files.</summary>
public enum EEnvironment
{
    /// <summary>
    /// The number matters as well as the name: it picks the row in GeneralSettings.Environments and
    /// leads the build version.
    /// </summary>
    dev = 0,
    test = 1,
    prod = 2,
    economy = 3,
    quelm = 4,
    draxen = 5,
    local = 6,
}

/// <summary>Switches that the pre-login reply turns on for this run.</summary>
[Flags]
public enum DebugMask
{
    /// <summary>
    /// Each switch is one bit, so they add up: a mask of 0x801 turns on Panel and
    /// ChooseAuthorizeMethodPhaseEnabled.
    /// </summary>
    Panel = 0x1,
    AdvancedAnalytics = 0x2,
    DebugStackTrace = 0x4,
    DebugError = 0x8,
    DebugAssert = 0x10,
    DebugWarning = 0x20,
    DebugLog = 0x40,
    DebugException = 0x80,
    DebugBackOffice = 0x100,
    AnalyticsPurchase = 0x200,
    DebugEnabled = 0x400,
    ChooseAuthorizeMethodPhaseEnabled = 0x800,
    PhasesTasksLog = 0x1000,
    AnalyticsEnabled = 0x2000,
}

/// <summary>What the pre-login reply set for this run.</summary>
public sealed record EnvironmentSettings
{
    public EnvironmentState environmentStatus { get; set; }

    public bool isProd { get; set; }

    public DebugMask debugMask { get; set; }

    public EEnvironment environment { get; set; }

    public uint bundlesJSONVersion { get; set; }

    /// <summary>The server may raise it during play.</summary>
    public uint gameSettingsJSONVersion { get; set; }

    public string loginHost { get; set; } = "";

    public uint loginPort { get; set; }

    public bool IsDebugPanelActive => debugMask.HasFlag(DebugMask.Panel);

    public bool IsAdvancedAnalytics => debugMask.HasFlag(DebugMask.AdvancedAnalytics);

    public bool IsChooseAuthorizeMethodPhaseEnabled => debugMask.HasFlag(DebugMask.ChooseAuthorizeMethodPhaseEnabled);

    public EEnvironmentType GetEnvironmentType() => isProd ? EEnvironmentType.prod : EEnvironmentType.test;

    /// <summary>
    /// The row is picked by isProd of Core.Instance.environmentSettings, not by this object's own
    /// value.
    /// </summary>
    public string GetBundlesURL() => Core.Instance.gs.CurrentEnvironmentType.bundlesURL;

    /// <summary>
    /// The environment goes in as its number: prod with build 10 and sub-version 3 gives "2.10.3",
    /// where GetBuildDebugStatus begins with "prod.10.3".
    /// </summary>
    public string GetBuildVersion() =>
        string.Create(CultureInfo.InvariantCulture, $"{(uint)environment}.{Core.Instance.gs.buildVersion}.{Core.Instance.gs.subVersion}");

    public string GetBuildDebugStatus()
    {
        var gs = Core.Instance.gs;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{environment}.{gs.buildVersion}.{gs.subVersion} {gs.GetGraphycQuality()} bv:{bundlesJSONVersion} gsv:{gameSettingsJSONVersion}");
    }

    /// <summary>
    /// The login host is left out, as loginIP is a fixed 0, and the mask is printed in decimal, so
    /// 0x801 reads 2049.
    /// </summary>
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"isSuccess: {environmentStatus} isProd: {isProd} debugMask: {(int)debugMask} environment: {environment} bundlesVersion: {bundlesJSONVersion} gameSettingsVersion: {gameSettingsJSONVersion} loginIP: 0 loginPort: {loginPort}");
}
