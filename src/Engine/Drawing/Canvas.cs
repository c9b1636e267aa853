using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Root of a part of the interface: its object's rectangle follows the screen, measured in units of a reference size.
/// Objects below no canvas belong to the world and are seen by the main camera.
/// </summary>
public sealed class Canvas : Behaviour
{
    internal static readonly Vector2 StandardSize = new(1536, 2048);

    private float _match = 1f;
    private Vector2 _referenceSize = StandardSize;
    private float _widest = float.PositiveInfinity;
    private float _narrowest;
    private int _order;

    public Vector2 ReferenceSize
    {
        get => _referenceSize;
        set
        {
            _referenceSize = value;
            Fit();
        }
    }

    /// <summary>0 fits the reference width to the screen, 1 the height, between them a blend.</summary>
    public float Match
    {
        get => _match;
        set
        {
            _match = value;
            Fit();
        }
    }

    /// <summary>Width over height beyond which the rectangle stays in the middle of the screen.</summary>
    public float Widest
    {
        get => _widest;
        set
        {
            _widest = value;
            Fit();
        }
    }

    /// <summary>Units of width that a screen has always room for, however narrow it is: everything gets smaller instead.</summary>
    public float Narrowest
    {
        get => _narrowest;
        set
        {
            _narrowest = value;
            Fit();
        }
    }

    /// <summary>Canvases are drawn in rising order, all above the world.</summary>
    public int Order
    {
        get => _order;
        set
        {
            _order = value;
            Stage?.Invalidate();
        }
    }

    /// <summary>Pixels for one unit.</summary>
    public float PixelsPerUnit { get; private set; } = 1f;

    protected override void OnCreated()
    {
        Stage.ScreenChanged += OnScreenChanged;
        Fit();
    }

    protected override void OnDestroyed() => Stage.ScreenChanged -= OnScreenChanged;

    private void OnScreenChanged() => Fit();

    private void Fit()
    {
        if (Object is null)
        {
            return;
        }

        var ratio = Stage.ScreenSize / _referenceSize;
        PixelsPerUnit = MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), _match));
        if (PixelsPerUnit * _narrowest > Stage.ScreenSize.X)
        {
            PixelsPerUnit = Stage.ScreenSize.X / _narrowest;
        }

        Object.AnchorMin = Object.AnchorMax = new Vector2(0.5f);
        Object.SizeDelta = Stage.ScreenSize with { X = MathF.Min(Stage.ScreenSize.X, Stage.ScreenSize.Y * _widest) } / PixelsPerUnit;
        Object.AnchoredPosition = Vector2.Zero;
    }
}
