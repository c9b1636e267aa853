using System.Text.Json;

namespace Velmora.Game;

public enum EEnvironmentType
{
    test = 0,
    prod = 1,
}

/// <summary>Platform names as the content host knows them.</summary>
public enum PlatformType
{
    win64 = 0,
    android = 1,
    ios = 2,
    webgl = 3,
}

public enum GraphycQuality
{
    hd = 0,
    sd = 1,
}

/// <summary>The built-in settings: build numbers, tuning of the game-server client, and where the servers are.</summary>
public sealed class GeneralSettings
{
    private const int LeastMemoryForHd = 2252;

    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    public ushort serverVersion { get; set; }

    public int buildVersion { get; set; }

    public ushort subVersion { get; set; }

    public string updatePlayMarketURL { get; set; } = "";

    public string applicationURL { get; set; } = "";

    public string tembricADSSegmentURL { get; set; } = "";

    /// <summary>The game's key at the IronSource network: 8 lower-case hexadecimal characters.</summary>
    public string ironSourceAppKey { get; set; } = "";

    public int debugLevel { get; set; }

    /// <summary>True: the game-server client works on a thread of its own; false: in the frame.</summary>
    public bool isMultiThreads { get; set; } = true;

    public int clientType { get; set; } = 7;

    /// <summary>This very text means the private data folder.</summary>
    public string persistentDataPath { get; set; } = "Application.persistentDataPath";

    public int syncPlayerMS { get; set; } = 100;

    public int threadUpdateHZ { get; set; } = 10;

    /// <summary>Milliseconds between heartbeats.</summary>
    public int serverHeartbeatTick { get; set; } = 5000;

    public int SEND_BUFFER_MAX { get; set; } = 262144;

    public int RECV_BUFFER_MAX { get; set; } = 262144;

    public bool useAliasEntityID { get; set; } = true;

    public bool isOnInitCallPropertysSetMethods { get; set; } = true;

    public float reconnectTimeout { get; set; } = 0.5f;

    /// <summary>Host, colon and port.</summary>
    public string preloginAddress { get; set; } = "";

    public EnvironmentTypeData[] environmentTypes { get; set; } = [];

    public EnvironmentData[] Environments { get; set; } = [];

    /// <summary>The row of the environment that the pre-login named; an unknown one falls back to the first.</summary>
    public EnvironmentData CurrentEnvironment => Row(Environments, (int)Core.Instance.environmentSettings.environment);

    public EnvironmentTypeData CurrentEnvironmentType => Row(environmentTypes, Core.Instance.environmentSettings.isProd ? 1 : 0);

    public static GeneralSettings Parse(string json) =>
        JsonSerializer.Deserialize<GeneralSettings>(json, Format) ?? throw new JsonException("The built-in settings are empty.");

    /// <summary>Players go through the tutorials in every build.</summary>
    public bool GetEnableFUE() => true;

    public PlatformType GetPlatformType() => PlatformType.android;

    public GraphycQuality GetGraphycQuality() =>
        Core.Instance.Stage.Device.Facts.MemoryMegabytes >= LeastMemoryForHd ? GraphycQuality.hd : GraphycQuality.sd;

    public string GetBundleNameByGraphicQuality(string name) => GetGraphycQuality() == GraphycQuality.hd ? name : name + "sd";

    private static T Row<T>(T[] rows, int index)
        where T : new() => index >= 0 && index < rows.Length ? rows[index] : rows.Length > 0 ? rows[0] : new T();

    /// <summary>Addresses of the test or of the production servers.</summary>
    public sealed record EnvironmentTypeData
    {
        public string environmentTypeName { get; init; } = "";

        public string qsdkURL { get; init; } = "";

        public string backOfficeAppID { get; init; } = "";

        public string appsFlyerKey { get; init; } = "";

        public string appsFlyerAndroidPackageName { get; init; } = "";

        public string guruTraffAppIdAndroid { get; init; } = "";

        public string guruTraffAppIdIOS { get; init; } = "";

        public string uploadBundleHost { get; init; } = "";

        public string uploadBundlePort { get; init; } = "";

        public string bundlesURL { get; init; } = "";

        public string bundlesJsonURL { get; init; } = "";

        public string debugURL { get; init; } = "";
    }

    public sealed record EnvironmentData
    {
        public string serverName { get; init; } = "";

        /// <summary>The base app runs on the login app's host, whatever address it names.</summary>
        public bool LoginIPToBaseIP { get; init; }

        public string GameSettingsJsonURL { get; init; } = "";
    }
}
