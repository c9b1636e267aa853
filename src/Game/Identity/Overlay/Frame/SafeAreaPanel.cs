/*
 * Insets an object within its canvas by the margins the device reports as not free. Refresh runs
 * at creation and on each update, but lays out again only when area, screen size or orientation
 * differ from the values kept from the last time. Apply converts screen measures to canvas units
 * and stretches the object.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Keeps its object clear of a screen's notches and rounded corners.</summary>
public sealed class SafeAreaPanel : Behaviour
{
    private SKRect _area;
    private Vector2 _screen;
    private ScreenOrientation _orientation = ScreenOrientation.AutoRotation;

    public bool _conformLeftLsr { get; set; } = true;

    public bool _conformLeftLsl { get; set; } = true;

    public bool _conformRightLsr { get; set; } = true;

    public bool _conformRightLsl { get; set; } = true;

    public bool _conformTop { get; set; } = true;

    public bool _conformBottom { get; set; } = true;

    protected override void OnCreated() => Refresh();

    protected override void OnUpdate() => Refresh();

    private void Refresh()
    {
        // Without a reported area the whole screen counts as free, which makes every inset 0.
        var (area, screen, orientation) = (Stage.Device.Facts.SafeArea ?? SKRect.Create(Stage.ScreenSize.X, Stage.ScreenSize.Y), Stage.ScreenSize, Stage.Device.Facts.Orientation);
        if (area != _area || screen != _screen || orientation != _orientation)
        {
            (_area, _screen, _orientation) = (area, screen, orientation);
            Apply(area, orientation, screen);
        }
    }

    // The area's bottom is its lowest value: it is measured from the screen's lower left corner.
    private void Apply(SKRect area, ScreenOrientation orientation, Vector2 screen)
    {
        var canvas = Object.GetInParents<Canvas>()!.Object.Size;
        var (isRight, isLeft) = (orientation == ScreenOrientation.LandscapeRight, orientation == ScreenOrientation.LandscapeLeft);
        // Side insets apply only in the two landscape orientations, each with its own switch. A
        // canvas 1000 wide on a screen 2000 wide with area.Left 90 gives 45.
        var left = (isRight && _conformLeftLsr) || (isLeft && _conformLeftLsl) ? MathF.Ceiling(canvas.X * area.Left / screen.X) : 0;
        // Measured from the right edge, so an area within the screen gives zero or less: with
        // area.Right 1900, 1000 * -100 / 2000 is -50. Stretch gets it negated, and top likewise.
        var right = (isRight && _conformRightLsr) || (isLeft && _conformRightLsl) ? MathF.Ceiling(canvas.X * (area.Right - screen.X) / screen.X) : 0;
        var bottom = _conformBottom ? MathF.Ceiling(canvas.Y * area.Top / screen.Y) : 0;
        var top = _conformTop ? MathF.Ceiling(canvas.Y * (area.Bottom - screen.Y) / screen.Y) : 0;
        Object.Stretch(left, -top, -right, bottom);
    }
}
