using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>What the local settings file holds, in the order of its keys. A new one holds the defaults.</summary>
public class LocalStorageData
{
    [JsonPropertyName("lastAytorizeType")]
    public AuthorizeType lastAuthorizeType { get; set; } = AuthorizeType.qx;

    public string FBID { get; set; } = "";

    [JsonPropertyName("DeviceID")]
    public string device_id { get; set; } = "";

    /// <summary>The device's random login id.</summary>
    public string UIDForLogin { get; set; } = "";

    public bool isSoundsOn { get; set; } = true;

    public bool isMusicOn { get; set; } = true;

    public bool isGeneralNotificationOn { get; set; } = true;

    public bool isAttakNotificationOn { get; set; } = true;

    /// <summary>The session took new content that the server had announced.</summary>
    public bool isBudleUpgrade { get; set; }

    public string bankOpentriggerId { get; set; } = "";

    public string bankOpentriggerSourceId { get; set; } = "";

    public bool bankAutoOpen { get; set; }

    public List<ESlot> spinSlotResults { get; set; } = [];

    public string lastQXToken { get; set; } = "";

    public long lastQXID { get; set; }

    public bool lastQXReg { get; set; }

    public List<BundlesJSON> bundlesJSONs { get; set; } = [];

    public List<GameSettingsJSON> gameSettingsJSONs { get; set; } = [];

    public int cheatEnvironment { get; set; } = -1;

    public int lastBuildVersionWithSuccessBundles { get; set; } = -1;

    public string lastRewardLinkUID { get; set; } = "";

    /// <summary>A reward link that was followed and has not been answered yet.</summary>
    public string waitingRewardLinkUID { get; set; } = "";

    public sealed record BundlesJSON
    {
        public EEnvironmentType type { get; set; }

        public int lastBundlesJsonVersion { get; set; }
    }

    public sealed record GameSettingsJSON
    {
        public EEnvironment type { get; set; }

        public int lastGameSettingsJsonVersion { get; set; }
    }
}
