using System.Text.Json;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>How the identity service is set up for this game: the table of the same name.</summary>
public sealed class TembricSettings
{
    private static TembricSettings? _instance;

    public static TembricSettings Instance => _instance ??= Load();

    /// <summary>Which servers; the pre-login's answer decides.</summary>
    public bool isProduction { get; set; }

    public short applicationId { get; set; }

    public string stringApplicationId { get; set; } = "";

    public string googleClientId { get; set; } = "";

    public bool isGuestTrackingEnabled { get; set; }

    public string[] iosUrlSchemes { get; set; } = [];

    public string[] androidUrlSchemes { get; set; } = [];

    public bool isAppleAuthEnabled { get; set; }

    public bool isGoogleAuthAndroidEnabled { get; set; }

    public bool isGoogleAuthIosEnabled { get; set; }

    public bool isGameCenterAuthEnabled { get; set; }

    public bool isGoolePlayAuthEnabled { get; set; }

    /// <summary>16 characters that the device's files are enciphered with. Other ones cannot read files written before.</summary>
    public string passPhrase { get; set; } = "";

    /// <summary>The same for the remote configuration's cache.</summary>
    public string remoteConfigsPassPhrase { get; set; } = "";

    /// <summary>16 characters, shared by all enciphered files.</summary>
    public string initialisationVector { get; set; } = "";

    public void UpdateSettings(SettingsData data)
    {
        applicationId = data.id;
        stringApplicationId = data.stringID;
        googleClientId = data.google.clientID;
        isGuestTrackingEnabled = data.trackGuest;
        androidUrlSchemes = data.android.schemes;
        iosUrlSchemes = data.ios.schemes;
    }

    /// <summary>For a program that starts anew in the same process.</summary>
    internal static void Forget() => _instance = null;

    private static TembricSettings Load() =>
        JsonSerializer.Deserialize<TembricSettings>(Stage.Current.Assets.Table("TembricSettings") ?? throw new InvalidDataException("The identity service has no settings."))!;
}

/// <summary>The settings as the maker's own tools write them.</summary>
public sealed record SettingsData(
    short id, string bundleID, string stringID, bool trackGuest, SettingsData.Platform android, SettingsData.Platform ios, SettingsData.Google google)
{
    public sealed record Platform(string[] schemes);

    public sealed record Google(string clientID);
}
