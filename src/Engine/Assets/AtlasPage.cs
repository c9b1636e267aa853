using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A page of an atlas. All of its pixels are in memory only while something shows them: a copy a quarter as wide stays,
/// and stands in until the others are decoded again.
/// </summary>
public sealed class AtlasPage : IDisposable
{
    /// <summary>Whole, half and quarter width: each serves what is drawn at about its size.</summary>
    private const int Copies = 3;

    /// <summary>Taken for what is drawn smaller than this part of the next larger copy, so that it does not flicker.</summary>
    private const float Shrunk = 0.6f;

    private readonly Func<SKImage> _decode;
    private readonly bool _staysWhole;
    private readonly Lock _loading = new();
    private readonly SKImage?[] _pixels = new SKImage?[Copies];
    private readonly SKImage?[] _textures = new SKImage?[Copies];
    private readonly SKShader?[] _shaders = new SKShader?[Copies];
    private readonly long[] _used = new long[Copies];
    private int _isComing;
    private volatile bool _isDisposed;

    /// <param name="decode">Makes the whole page, again and again.</param>
    public AtlasPage(Func<SKImage> decode) => _decode = decode;

    /// <summary>A picture of its own that cannot be decoded again.</summary>
    public AtlasPage(SKImage picture)
        : this(() => picture)
    {
        _staysWhole = true;
        _pixels[0] = picture;
    }

    /// <summary>The whole page, decoded now if need be.</summary>
    public SKImage Image => Load(0);

    /// <summary>What a canvas draws the whole page with.</summary>
    internal SKShader? Shader
    {
        get
        {
            if (Take(0, out var copy) is not { } image)
            {
                return null;
            }

            return _shaders[copy] ??= image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Picture.Smooth, SKMatrix.CreateScale(1 << copy, 1 << copy));
        }
    }

    internal bool IsDisposed => _isDisposed;

    /// <summary>Where it is shown.</summary>
    internal PageTextures? Shown { get; set; }

    /// <summary>The frame that drew it last.</summary>
    internal long Used => _used.Max();

    /// <summary>Draws a part of the page.</summary>
    /// <param name="pixelsPerUnit">How large a unit of the target is on the screen.</param>
    internal void Draw(SKCanvas canvas, SKRect source, SKRect target, float pixelsPerUnit, SKPaint? paint)
    {
        var wanted = 0;
        for (var shrunk = target.Width * pixelsPerUnit / source.Width; wanted < Copies - 1 && shrunk < Shrunk; shrunk *= 2)
        {
            wanted++;
        }

        if (Take(wanted, out var copy) is { } image)
        {
            var size = 1f / (1 << copy);
            canvas.DrawImage(image, new SKRect(source.Left * size, source.Top * size, source.Right * size, source.Bottom * size), target, Picture.Smooth, paint);
        }
    }

    /// <summary>Draws a part of the page as sharp as it is.</summary>
    internal void Draw(SKCanvas canvas, SKRect source, SKRect target, SKPaint? paint) => Draw(canvas, source, target, float.PositiveInfinity, paint);

    /// <summary>Decodes the page and makes the copies, on any thread.</summary>
    internal void Prepare() => TryLoad(Copies - 1);

    /// <summary>Decodes the page in the background when nothing of it is there yet.</summary>
    internal void PrepareFor(PageTextures pages)
    {
        if (!Has(0) && !Has(1) && !Has(Copies - 1))
        {
            LoadLater(Copies - 1, pages);
        }
    }

    /// <summary>Frees what no frame since a given one has drawn, but for the smallest copy; false when there was nothing.</summary>
    internal bool DropUnused(long now, long since)
    {
        var isAny = false;
        for (var copy = 0; copy < Copies; copy++)
        {
            if (_used[copy] == 0)
            {
                // Made ahead: it may be about to show.
                _used[copy] = now;
            }

            if (copy == Copies - 1)
            {
                break;
            }

            if (_used[copy] < since && !Has(Copies - 1))
            {
                // Nothing would stand in for it when it shows again, and that frame would hang.
                PrepareLater();
                break;
            }

            if (_used[copy] < since && (_textures[copy] is not null || (_pixels[copy] is not null && !(copy == 0 && _staysWhole))))
            {
                DropTexture(copy);
                DropPixels(copy);
                isAny = true;
            }
        }

        return isAny;
    }

    /// <summary>Another canvas shows the page from now on.</summary>
    internal void DropTextures()
    {
        for (var copy = 0; copy < Copies; copy++)
        {
            DropTexture(copy);
        }
    }

    public void Dispose()
    {
        _isDisposed = true;
        DropTextures();
        lock (_loading)
        {
            foreach (ref var pixels in _pixels.AsSpan())
            {
                pixels?.Dispose();
                pixels = null;
            }
        }
    }

    /// <summary>The wanted copy, or what there is until it comes; null while a hidden page is not there at all.</summary>
    private SKImage? Take(int wanted, out int copy)
    {
        copy = wanted;
        if (!Has(wanted) && Shown is { LoadsAhead: true } pages)
        {
            while (copy < Copies && !Has(copy))
            {
                copy++;
            }

            if (copy < Copies || pages.IsHidden)
            {
                LoadLater(wanted, pages);
            }
            else
            {
                copy = wanted;
            }

            pages.HasMissed |= copy != wanted;
            if (copy == Copies)
            {
                return null;
            }
        }

        _used[copy] = Shown?.Frame ?? 0;
        if (_textures[copy] is { } texture)
        {
            return texture;
        }

        var image = Load(copy);
        if (Shown?.Gpu is not { } gpu || image.ToTextureImage(gpu) is not { } sent)
        {
            return image;
        }

        // The card keeps it now.
        _textures[copy] = sent;
        if (copy < Copies - 1)
        {
            DropPixels(copy);
        }

        return sent;
    }

    private bool Has(int copy) => _textures[copy] is not null || Volatile.Read(ref _pixels[copy]) is not null;

    private void LoadLater(int copy, PageTextures pages)
    {
        if (Interlocked.Exchange(ref _isComing, 1) == 0)
        {
            ThreadPool.UnsafeQueueUserWorkItem(
                _ =>
                {
                    if (TryLoad(copy))
                    {
                        Volatile.Write(ref _isComing, 0);
                        pages.Tell();
                    }
                },
                null);
        }
    }

    private void PrepareLater()
    {
        // Only what is in memory: a page that was never shown waits for its screen.
        if (Has(0) || Has(1))
        {
            ThreadPool.UnsafeQueueUserWorkItem(static page => page.Prepare(), this, preferLocal: false);
        }
    }

    private bool TryLoad(int copy)
    {
        try
        {
            Load(copy);

            // For the time when the others are gone.
            Load(Copies - 1);
            return true;
        }
        catch (ObjectDisposedException)
        {
            // Its pack went meanwhile, and with it all that showed the page.
        }
        catch (Exception error)
        {
            Log.Exception(error, "A page of pictures cannot be made ready; what shows it will miss it");
        }

        return false;
    }

    private SKImage Load(int copy)
    {
        if (Volatile.Read(ref _pixels[copy]) is { } known)
        {
            return known;
        }

        lock (_loading)
        {
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            if (_pixels[copy] is null)
            {
                Volatile.Write(ref _pixels[copy], copy == 0 ? _decode() : HalfOf(Load(copy - 1)));
            }

            return _pixels[copy]!;
        }
    }

    private void DropTexture(int copy)
    {
        _shaders[copy]?.Dispose();
        _shaders[copy] = null;
        _textures[copy]?.Dispose();
        _textures[copy] = null;
    }

    private void DropPixels(int copy)
    {
        if (!(copy == 0 && _staysWhole))
        {
            SKImage? dropped;
            lock (_loading)
            {
                dropped = _pixels[copy];
                _pixels[copy] = null;
            }

            // Freeing a large picture takes some of a frame's time.
            if (dropped is not null)
            {
                ThreadPool.UnsafeQueueUserWorkItem(static image => image.Dispose(), dropped, preferLocal: false);
            }
        }
    }

    private static SKImage HalfOf(SKImage image)
    {
        using var surface = SKSurface.Create(new SKImageInfo((image.Width + 1) / 2, (image.Height + 1) / 2));
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Picture.Smooth);
        return surface.Snapshot();
    }
}
