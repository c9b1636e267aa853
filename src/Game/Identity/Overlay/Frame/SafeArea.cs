using System.Numerics;
using SkiaSharp;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A device whose screen has a notch. LSL and LSR: lying on its left or right side.</summary>
public enum SimDevice
{
    None = 0,
    iPhoneX = 1,
    iPhoneXsMax = 2,
    Pixel3XL_LSL = 3,
    Pixel3XL_LSR = 4,
}

/// <summary>Keeps the objects below its own clear of a screen's notches.</summary>
public sealed class SafeArea : Behaviour
{
    /// <summary>The free part of each screen, upright and lying, in shares of its size from the lower left corner.</summary>
    private static readonly Dictionary<SimDevice, (SKRect Upright, SKRect Lying)> Screens = new()
    {
        [SimDevice.iPhoneX] = (SKRect.Create(0, 0.041872f, 1, 0.903941f), SKRect.Create(0.054187f, 0.056f, 0.891626f, 0.944f)),
        [SimDevice.iPhoneXsMax] = (SKRect.Create(0, 0.037946f, 1, 0.912946f), SKRect.Create(0.049107f, 0.050725f, 0.901786f, 0.949275f)),
        [SimDevice.Pixel3XL_LSL] = (SKRect.Create(0, 0, 1, 0.94223f), SKRect.Create(0, 0, 0.94223f, 1)),
        [SimDevice.Pixel3XL_LSR] = (SKRect.Create(0, 0, 1, 0.94223f), SKRect.Create(0.05777f, 0, 0.94223f, 1)),
    };

    private (SKRect Area, Vector2 Screen, ScreenOrientation Orientation) _last;

    /// <summary>The device whose notch is tried out here.</summary>
    public static SimDevice Sim { get; set; }

    /// <summary>The screen's left edge while the device lies on its right side.</summary>
    public bool ConformLeftLsr { get; set; } = true;

    public bool ConformLeftLsl { get; set; } = true;

    public bool ConformRightLsr { get; set; } = true;

    public bool ConformRightLsl { get; set; } = true;

    public bool ConformTop { get; set; } = true;

    public bool ConformBottom { get; set; } = true;

    public bool Logging { get; set; }

    protected override void OnCreated() => Refresh();

    protected override void OnUpdate() => Refresh();

    private void Refresh()
    {
        var screen = Stage.ScreenSize;
        var now = (GetSafeArea(screen), screen, Stage.Device.Facts.Orientation);
        if (now != _last)
        {
            _last = now;
            ApplySafeArea();
        }
    }

    private SKRect GetSafeArea(Vector2 screen)
    {
        if (!Screens.TryGetValue(Sim, out var free))
        {
            return Stage.Device.Facts.SafeArea ?? SKRect.Create(screen.X, screen.Y);
        }

        var part = screen.Y > screen.X ? free.Upright : free.Lying;
        return SKRect.Create(part.Left * screen.X, part.Top * screen.Y, part.Width * screen.X, part.Height * screen.Y);
    }

    // The area is measured from below, so its Top is the lower edge.
    private void ApplySafeArea()
    {
        var (area, screen, orientation) = _last;
        var (isRight, isLeft) = (orientation == ScreenOrientation.LandscapeRight, orientation == ScreenOrientation.LandscapeLeft);
        Object.AnchorMin = new Vector2(
            (isRight && ConformLeftLsr) || (isLeft && ConformLeftLsl) ? area.Left / screen.X : 0,
            ConformBottom ? area.Top / screen.Y : 0);
        Object.AnchorMax = new Vector2(
            (isRight && ConformRightLsr) || (isLeft && ConformRightLsl) ? area.Right / screen.X : 1,
            ConformTop ? area.Bottom / screen.Y : 1);
        if (Logging)
        {
            Log.Info($"New safe area applied to {Name}: x={area.Left}, y={area.Top}, w={area.Width}, h={area.Height} on full extents w={screen.X}, h={screen.Y}");
        }
    }
}
