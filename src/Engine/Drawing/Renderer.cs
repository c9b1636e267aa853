using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Draws the stage, and knows what lies under a point of the screen.</summary>
public sealed class Renderer : IDisposable
{
    private readonly Stage _stage;
    private readonly DrawList _list = new();
    private readonly SKPaint _maskPaint = new() { BlendMode = SKBlendMode.DstIn };
    private long _listVersion = -1;
    private long _drawnVersion = -1;
    private int _openMask;

    public Renderer(Stage stage)
    {
        _stage = stage;
        Pages = new PageTextures(stage);
        Fonts = new Fonts(stage);
    }

    /// <summary>False while the frame drawn last still shows the stage as it is.</summary>
    public bool NeedsDraw => _stage.Version != _drawnVersion;

    internal PageTextures Pages { get; }

    internal Fonts Fonts { get; }

    /// <summary>For drawing one thing at a time; whoever uses it leaves it without shader and filter.</summary>
    internal SKPaint Paint { get; } = new() { IsAntialias = true };

    /// <summary>Draws the whole stage over what the canvas holds.</summary>
    public void Draw(SKCanvas canvas)
    {
        Pages.Use(canvas);
        Refresh();
        _drawnVersion = _stage.Version;
        var start = canvas.Save();
        var ground = canvas.TotalMatrix;
        var hasGround = !ground.IsIdentity;
        var screen = _stage.ScreenSize;
        _openMask = -1;
        for (var i = 0; i < _list.Count; i++)
        {
            ref readonly var item = ref _list[i];
            if (item.Alpha <= 0 || item.Visual.IsDestroyed || IsOffScreen(item, screen))
            {
                continue;
            }

            if (item.Mask != _openMask)
            {
                SwitchMask(canvas, item.Mask, ground);
            }

            var matrix = ToSkia(item.ToPixels);
            canvas.SetMatrix(hasGround ? ground.PreConcat(matrix) : matrix);
            try
            {
                item.Visual.Draw(new DrawContext(canvas, item.Alpha));
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{item.Visual} could not draw and is switched off");
                item.Visual.Enabled = false;
            }
        }

        SwitchMask(canvas, -1, ground);
        canvas.RestoreToCount(start);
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
        _maskPaint.Dispose();
    }

    internal static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    private static bool IsOffScreen(in DrawItem item, Vector2 screen)
    {
        var reach = item.Visual.Overflow;
        if (float.IsPositiveInfinity(reach))
        {
            return false;
        }

        var m = item.ToPixels;
        var half = item.Visual.Object.Size / 2;
        var centre = Vector2.Transform(half, m);
        half += new Vector2(reach);
        var width = MathF.Abs(m.M11 * half.X) + MathF.Abs(m.M21 * half.Y);
        var height = MathF.Abs(m.M12 * half.X) + MathF.Abs(m.M22 * half.Y);
        return centre.X + width < 0 || centre.Y + height < 0 || centre.X - width > screen.X || centre.Y - height > screen.Y;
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
        if (_listVersion != _stage.Version)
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

    private void SwitchMask(SKCanvas canvas, int wanted, in SKMatrix ground)
    {
        while (_openMask >= 0 && !IsWithin(wanted, _openMask))
        {
            var open = _list.MaskAt(_openMask);
            canvas.SetMatrix(ground.PreConcat(ToSkia(open.ToPixels)));
            open.Mask.End(canvas, _maskPaint);
            _openMask = open.Parent;
        }

        if (wanted != _openMask)
        {
            Open(canvas, wanted, ground);
        }
    }

    private void Open(SKCanvas canvas, int wanted, in SKMatrix ground)
    {
        var mask = _list.MaskAt(wanted);
        if (mask.Parent != _openMask)
        {
            Open(canvas, mask.Parent, ground);
        }

        canvas.SetMatrix(ground.PreConcat(ToSkia(mask.ToPixels)));
        mask.Mask.Begin(canvas);
        _openMask = wanted;
    }

    private bool IsWithin(int index, int outer)
    {
        for (; index >= 0; index = _list.MaskAt(index).Parent)
        {
            if (index == outer)
            {
                return true;
            }
        }

        return false;
    }
}
