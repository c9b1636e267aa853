using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>An atlas page as the present canvas draws it best: on the graphics card once there is one.</summary>
internal sealed class PageTexture(SKImage page, GRContext? gpu) : IDisposable
{
    /// <summary>Half copies made ahead, until a page is first drawn small.</summary>
    private static readonly ConditionalWeakTable<SKImage, SKImage> Prepared = [];

    private SKImage? _image;
    private SKShader? _shader;
    private PageTexture? _half;

    /// <summary>Sent to the graphics card when it is first drawn; often only the half copy is.</summary>
    public SKImage Image => _image ??= gpu is null ? page : page.ToTextureImage(gpu) ?? page;

    public SKShader Shader => _shader ??= Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Picture.Smooth);

    /// <summary>The frame that drew it last.</summary>
    public long Used { get; set; }

    /// <summary>Draws a part of the page; what ends up much smaller is taken from a smaller copy, so that it does not flicker.</summary>
    /// <param name="pixelsPerUnit">How large a unit of the target is on the screen.</param>
    public void Draw(SKCanvas canvas, SKRect source, SKRect target, float pixelsPerUnit, SKPaint? paint)
    {
        var texture = this;
        var shrunk = target.Width * pixelsPerUnit / source.Width;
        for (var step = 0; step < 2 && shrunk < 0.6f; step++)
        {
            texture = texture.Half();
            source = new SKRect(source.Left / 2, source.Top / 2, source.Right / 2, source.Bottom / 2);
            shrunk *= 2;
        }

        canvas.DrawImage(texture.Image, source, target, Picture.Smooth, paint);
    }

    /// <summary>Makes the smaller copy now, on any thread, so that no frame has to.</summary>
    public static void Prepare(SKImage page) => Prepared.AddOrUpdate(page, MakeHalf(page));

    public void Dispose()
    {
        _shader?.Dispose();
        if (_image != page)
        {
            _image?.Dispose();
        }

        if (_half is { } half)
        {
            half.Dispose();
            half.DisposePage();
        }
    }

    private void DisposePage() => page.Dispose();

    private PageTexture Half() => _half ??= new PageTexture(Prepared.Remove(page, out var half) ? half : MakeHalf(page), gpu);

    private static SKImage MakeHalf(SKImage image)
    {
        var size = new SKImageInfo((image.Width + 1) / 2, (image.Height + 1) / 2);
        using var surface = SKSurface.Create(size);
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Picture.Smooth);
        return surface.Snapshot();
    }
}

/// <summary>The pages in use, each sent to the graphics card once.</summary>
internal sealed class PageTextures : IDisposable
{
    private const int SweepEvery = 600;

    /// <summary>Frames; a player who comes back to a page within some minutes finds it ready.</summary>
    private const int KeptFor = 18_000;

    private readonly Dictionary<SKImage, PageTexture> _textures = [];
    private GRContext? _gpu;
    private SKImage? _lastPage;
    private PageTexture? _lastTexture;
    private long _frame;

    /// <summary>Told before every frame what it is drawn on.</summary>
    public void Use(SKCanvas canvas)
    {
        var gpu = canvas.Context as GRContext;
        if (gpu?.Handle != _gpu?.Handle)
        {
            Clear();
            _gpu = gpu;
        }

        _lastPage = null;
        if (++_frame % SweepEvery == 0)
        {
            DropUnused();
        }
    }

    /// <summary>The page's texture; null when its pack was taken away.</summary>
    public PageTexture? Find(SKImage page)
    {
        if (page == _lastPage)
        {
            return _lastTexture;
        }

        if (page.Handle == IntPtr.Zero)
        {
            return null;
        }

        if (!_textures.TryGetValue(page, out var texture))
        {
            texture = new PageTexture(page, _gpu);
            _textures[page] = texture;
        }

        texture.Used = _frame;
        _lastPage = page;
        _lastTexture = texture;
        return texture;
    }

    public void Dispose() => Clear();

    /// <summary>What nothing has shown for a while is freed; it comes back when it is needed.</summary>
    private void DropUnused()
    {
        foreach (var (page, texture) in _textures)
        {
            if (page.Handle == IntPtr.Zero || texture.Used < _frame - KeptFor)
            {
                texture.Dispose();
                _textures.Remove(page);
            }
        }
    }

    private void Clear()
    {
        foreach (var texture in _textures.Values)
        {
            texture.Dispose();
        }

        _textures.Clear();
        _lastPage = null;
    }
}
