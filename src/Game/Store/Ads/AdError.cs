namespace Velmora.Game;

/// <summary>Why GuruTraff has no video.</summary>
public enum AdError
{
    ErrorNone = 0,
    ErrorNoAds = 1,
    ErrorNoFreeDiskSpace = 2,
    ErrorNoConnectionToServer = 3,
    InternalError = 4,
}
