using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>How the screen is held.</summary>
public enum ScreenOrientation
{
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
    AutoRotation = 5,
}

/// <summary>What the program may know about the machine. Tests set what they need.</summary>
public sealed class DeviceFacts(Device device)
{
    private string? _id;
    private string? _advertisingId;
    private ScreenOrientation? _orientation;

    /// <summary>Tells this installation from every other, and stays the same.</summary>
    public string Id
    {
        get => _id ??= Kept("Device.Id");
        set => _id = value;
    }

    /// <summary>What advertising networks know the player by.</summary>
    public string AdvertisingId
    {
        get => _advertisingId ??= Kept("Device.AdvertisingId");
        set => _advertisingId = value;
    }

    public int MemoryMegabytes { get; set; } = (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Fixes <see cref="FreeBytes"/>; null asks the disk.</summary>
    public long? FixedFreeBytes { get; set; }

    /// <summary>Room left where the program keeps its data.</summary>
    public long FreeBytes => FixedFreeBytes ?? FreeBytesFor(device.DataFolder);

    /// <summary>Room left for a folder, which need not be there yet.</summary>
    public static long FreeBytesFor(string folder)
    {
        try
        {
            var there = Path.GetFullPath(folder);
            while (!Directory.Exists(there) && Path.GetDirectoryName(there) is { } parent)
            {
                there = parent;
            }

            return new DriveInfo(there).AvailableFreeSpace;
        }
        catch (Exception error) when (error is IOException or ArgumentException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The disk does not say how much room it has; enough is assumed");
            return long.MaxValue;
        }
    }

    /// <summary>Pull on the device in g, as its screen sees it. A desktop stands still.</summary>
    public Vector2 Acceleration { get; set; }

    /// <summary>The part of the screen in pixels that nothing covers, from its lower left corner; null for all of it, as in a window.</summary>
    public SKRect? SafeArea { get; set; }

    /// <summary>A keyboard covers part of the screen. A desktop has a real one.</summary>
    public bool IsKeyboardShown { get; set; }

    /// <summary>By the window's shape unless it is set.</summary>
    public ScreenOrientation Orientation
    {
        get => _orientation ?? (Stage.Current.Aspect < 1 ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft);
        set => _orientation = value;
    }

    /// <summary>Two capital letters, "EN" where the system names none.</summary>
    public string Language { get; set; } =
        CultureInfo.CurrentUICulture.TwoLetterISOLanguageName is { Length: 2 } and not "iv" and var name ? name.ToUpperInvariant() : "EN";

    /// <summary>Language and country, such as "en-US".</summary>
    public string Culture { get; set; } = CultureInfo.CurrentCulture.Name is { Length: > 0 } name ? name : "en-US";

    public string System { get; set; } = Environment.OSVersion.VersionString;

    /// <summary>Who made what draws the pictures, and its name.</summary>
    public string Graphics { get; set; } = "Velmora Canvas";

    private string Kept(string key) => device.Preferences.GetOrMake(key, static () => Guid.NewGuid().ToString("N"));
}
