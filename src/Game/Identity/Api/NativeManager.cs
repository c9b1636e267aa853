namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>What the platform's side of the back-office library knows of this device and of the maker's other applications.</summary>
public static class NativeManager
{
    private static NativeClass Native => BackOffice.MakeHandle();

    public static string? GetDeviceId() => Native.CallStatic<string>("getDeviceId");

    public static string? GetAdvertiseId() => Native.CallStatic<string>("getAdvertiseId");

    public static bool IsAppInstalled(string? packageName) => Native.CallStatic<bool>("isAppInstalled", packageName);

    public static void OpenInstalledApp(string? packageName) => Native.CallStatic("openInstalledApp", packageName);

    /// <summary>The server chooses the language by itself.</summary>
    public static string? GetLocale() => null;
}
