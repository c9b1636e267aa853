using SkiaSharp;

namespace Velmora.Engine;

/// <summary>An atlas page as the present canvas draws it best: on the graphics card once there is one.</summary>
internal sealed record PageTexture(SKImage Image, SKShader Shader);

/// <summary>The pages in use, each sent to the graphics card once.</summary>
internal sealed class PageTextures(Stage stage) : IDisposable
{
    private readonly Dictionary<SKImage, PageTexture> _textures = [];
    private GRContext? _gpu;
    private SKImage? _lastPage;
    private PageTexture? _lastTexture;
    private int _packs;

    /// <summary>Told before every frame what it is drawn on.</summary>
    public void Use(SKCanvas canvas)
    {
        var gpu = canvas.Context as GRContext;
        if (gpu?.Handle != _gpu?.Handle)
        {
            Clear();
            _gpu = gpu;
        }

        if (stage.Assets.Packs.Count != _packs)
        {
            _packs = stage.Assets.Packs.Count;
            DropReleased();
        }
    }

    /// <summary>The page's texture; null when its pack was released.</summary>
    public PageTexture? Find(SKImage page)
    {
        if (page.Handle == IntPtr.Zero)
        {
            return null;
        }

        if (page == _lastPage)
        {
            return _lastTexture;
        }

        if (!_textures.TryGetValue(page, out var texture))
        {
            var image = _gpu is null ? page : page.ToTextureImage(_gpu, mipmapped: true) ?? page;
            texture = new PageTexture(image, image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Picture.Smooth));
            _textures[page] = texture;
        }

        _lastPage = page;
        _lastTexture = texture;
        return texture;
    }

    public void Dispose() => Clear();

    private static void Release(SKImage page, PageTexture texture)
    {
        texture.Shader.Dispose();
        if (texture.Image != page)
        {
            texture.Image.Dispose();
        }
    }

    private void DropReleased()
    {
        _lastPage = null;
        foreach (var (page, texture) in _textures)
        {
            if (page.Handle == IntPtr.Zero)
            {
                Release(page, texture);
                _textures.Remove(page);
            }
        }
    }

    private void Clear()
    {
        foreach (var (page, texture) in _textures)
        {
            Release(page, texture);
        }

        _textures.Clear();
        _lastPage = null;
    }
}
