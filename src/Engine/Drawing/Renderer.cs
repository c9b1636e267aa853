using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Draws the stage, and knows what lies under a point of the screen.</summary>
public sealed partial class Renderer : IDisposable
{
    private readonly Stage _stage;
    private readonly DrawList _list = new();
    private readonly SKPaint _maskPaint = new() { BlendMode = SKBlendMode.DstIn };
    private readonly SKRectI[] _whole = new SKRectI[1];
    private long _listVersion = -1;
    private long _drawnVersion = -1;
    private int _openMask;

    public Renderer(Stage stage)
    {
        // Without this the processor draws without its vector units, three times as slowly.
        SKGraphics.Init();
        _stage = stage;
        Pages = new PageTextures(stage);
        Fonts = new Fonts(stage);
    }

    /// <summary>Draws all there is, with the drawing library alone: what differs from this picture is a fault of some shortcut.</summary>
    public bool IsPlain { get; set; }

    /// <summary>False while the frame drawn last still shows the stage as it is.</summary>
    public bool NeedsDraw => _stage.Version != _drawnVersion;

    internal PageTextures Pages { get; }

    internal Fonts Fonts { get; }

    /// <summary>Kept while somebody measures.</summary>
    internal PaintNotes? Notes { get; set; }

    /// <summary>Memory of finished pixels.</summary>
    internal long CopiedBytes => _copies.Bytes;

    internal bool HasFinishedCopies => _copies.ArePainted;

    /// <summary>For drawing one thing at a time; whoever uses it leaves it without shader and filter.</summary>
    internal SKPaint Paint { get; } = new() { IsAntialias = true };

    /// <summary>Draws the whole stage over what the canvas holds.</summary>
    public void Draw(SKCanvas canvas)
    {
        Pages.Use(canvas);
        Refresh();
        LookAtMasks();
        _drawnVersion = _stage.Version;
        _whole[0] = Screen;
        DrawItems(canvas, _whole);
    }

    /// <summary>The topmost touchable visual at a pixel of the screen (origin upper left).</summary>
    public Visual? HitTest(Vector2 pixel)
    {
        Refresh();
        for (var i = _list.Count - 1; i >= 0; i--)
        {
            ref readonly var item = ref _list[i];
            if (!item.Visual.Touchable || !item.TakesInput || !item.Visual.IsLive || !Matrix3x2.Invert(item.ToPixels, out var back))
            {
                continue;
            }

            var point = Vector2.Transform(pixel, back);
            if (item.Visual.DrawsDown)
            {
                point.Y = item.Visual.Object.Size.Y - point.Y;
            }

            if (item.Visual.IsHit(point) && IsInMasks(item.Mask, pixel))
            {
                return item.Visual;
            }
        }

        return null;
    }

    /// <summary>A pixel of the screen in the space that an object lives in: its canvas, or the world.</summary>
    public Vector2 ToWorld(Vector2 pixel, SceneObject near)
    {
        Matrix3x2.Invert(ViewOf(near), out var back);
        return Vector2.Transform(pixel, back);
    }

    /// <summary>The pixel of the screen at a world point of the space that an object lives in.</summary>
    public Vector2 ToPixel(Vector2 world, SceneObject near) => Vector2.Transform(world, ViewOf(near));

    public void Dispose()
    {
        Pages.Dispose();
        Fonts.Dispose();
        Paint.Dispose();
        ReleaseKept();
        _maskPaint.Dispose();
        _light.Dispose();
    }

    internal static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    /// <summary>The pixels that an item may touch.</summary>
    private SKRect PixelsOf(in DrawItem item)
    {
        var reach = item.Visual.Overflow;
        if (float.IsPositiveInfinity(reach))
        {
            return new SKRect(0, 0, _stage.ScreenSize.X, _stage.ScreenSize.Y);
        }

        return Around(item.ToPixels, item.Visual.Object.Size, reach);
    }

    private static SKRect Around(in Matrix3x2 m, Vector2 size, float reach)
    {
        var half = size / 2;
        var centre = Vector2.Transform(half, m);
        half += new Vector2(reach);
        var width = MathF.Abs(m.M11 * half.X) + MathF.Abs(m.M21 * half.Y);
        var height = MathF.Abs(m.M12 * half.X) + MathF.Abs(m.M22 * half.Y);
        return new SKRect(centre.X - width, centre.Y - height, centre.X + width, centre.Y + height);
    }

    private Matrix3x2 ViewOf(SceneObject near)
    {
        if (near.GetInParents<Canvas>() is { } canvas)
        {
            return DrawList.CanvasView(_stage, canvas);
        }

        return _stage.MainCamera is { } camera ? DrawList.WorldView(_stage, camera) : Matrix3x2.Identity;
    }

    private void Refresh()
    {
        if (IsPlain || _listVersion != _stage.Version)
        {
            _list.Fill(_stage);
            _listVersion = _stage.Version;
        }
    }

    private bool IsInMasks(int index, Vector2 pixel)
    {
        while (index >= 0)
        {
            var mask = _list.MaskAt(index);
            if (!Matrix3x2.Invert(mask.ToPixels, out var back) || !mask.Mask.Shows(Vector2.Transform(pixel, back)))
            {
                return false;
            }

            index = mask.Parent;
        }

        return true;
    }
}
