namespace Velmora.Game;

public static class CoreConstants
{
    public const int prelogin_interface_version = 2;

    /// <summary>Wait before a document's download starts, in seconds.</summary>
    public const float DOWNLOAD_TIME_DELAY = 0f;

    public const string TIMEOUT_ERROR = "Timeout error";

    /// <summary>Seconds without progress after which a download counts as stalled.</summary>
    public const float CHECK_TIMEOUT_TIME = 30f;

    /// <summary>Frames that must pass in that time: a frozen program is no stalled download.</summary>
    public const int MIN_FRAME_COUNT = 5;

    /// <summary>Reported as done and total when every bundle came from the cache.</summary>
    public const ulong DOWNLOAD_BUNDLE_FROM_CACHE = 1;

    /// <summary>Base address of the push registration; set at start, since the services choose their ports.</summary>
    public static string FCMServerURL { get; set; } = "";
}
