namespace Velmora.Services;

internal sealed record PreLoginReply(
    PreLoginStatus Status,
    ushort DebugMask,
    ushort BundleListVersion,
    ushort SettingsVersion,
    ushort LoginPort)
{
    /// <summary>"local" in the client's list of environments; it names the folder of its files.</summary>
    public ushort Environment => 6;
}
