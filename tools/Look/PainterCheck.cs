using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>Paints screens as a window without a graphics card does, with all its shortcuts, and compares them with the plain picture.</summary>
internal sealed class PainterCheck : IDisposable
{
    /// <summary>Of a colour's 255 shades. Pictures and letters may be a little softer.</summary>
    private const int Near = 32;

    /// <summary>One in so many pixels may be wrong: a picture that stands a fraction of a pixel off differs along its edges, and nobody sees it.</summary>
    private const int Unseen = 1000;

    /// <summary>Frames after which what stands still has its finished pixels.</summary>
    private const int Frames = 6;

    private readonly SKRectI _view;
    private readonly SKSurface _shown;
    private readonly SKSurface _plain;

    public PainterCheck(Vector2 size)
    {
        _view = SKRectI.Create((int)size.X, (int)size.Y);
        var form = new SKImageInfo(_view.Width, _view.Height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        (_shown, _plain) = (SKSurface.Create(form), SKSurface.Create(form));
    }

    /// <summary>The game's screen as the window shows it.</summary>
    /// <returns>How many pixels are wrong; 0 for a few.</returns>
    public int Look(GameDriver game)
    {
        var renderer = game.Stage.Renderer;
        for (var i = 0; i < Frames; i++)
        {
            game.Step();
            renderer.DrawChanges(_shown, _view, SKColors.Black);
        }

        SpinWait.SpinUntil(() => renderer.HasFinishedCopies, TimeSpan.FromSeconds(10));
        game.Step();
        while (renderer.NeedsDraw)
        {
            renderer.DrawChanges(_shown, _view, SKColors.Black);
        }

        renderer.IsPlain = true;
        _plain.Canvas.Clear(SKColors.Black);
        renderer.Draw(_plain.Canvas);
        renderer.IsPlain = false;
        var (wrong, few) = (CountWrong(), _view.Width * _view.Height / Unseen);
        if (wrong <= few)
        {
            // Now all that has finished pixels shows them, and not only what lies where something has changed.
            renderer.DrawChanges(_shown, _view, SKColors.Black, everything: true);
            wrong = CountWrong();
        }

        return wrong > few ? wrong : 0;
    }

    /// <summary>What was looked at last, and the plain picture beside it.</summary>
    public SKImage Picture()
    {
        using var both = SKSurface.Create(new SKImageInfo(2 * _view.Width, _view.Height));
        both.Canvas.DrawSurface(_shown, 0, 0);
        both.Canvas.DrawSurface(_plain, _view.Width, 0);
        return both.Snapshot();
    }

    public void Dispose()
    {
        _shown.Dispose();
        _plain.Dispose();
    }

    private int CountWrong()
    {
        using var shown = _shown.PeekPixels();
        using var plain = _plain.PeekPixels();
        var a = shown.GetPixelSpan<byte>();
        var b = plain.GetPixelSpan<byte>();
        var wrong = 0;
        for (var i = 0; i < a.Length; i += 4)
        {
            wrong += Math.Max(Math.Abs(a[i] - b[i]), Math.Max(Math.Abs(a[i + 1] - b[i + 1]), Math.Abs(a[i + 2] - b[i + 2]))) > Near ? 1 : 0;
        }

        return wrong;
    }
}
