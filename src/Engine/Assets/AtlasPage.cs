using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A page of an atlas. All of its pixels are in memory only while something shows them: a copy a quarter as wide stays,
/// and stands in until the others are decoded again.
/// </summary>
public sealed partial class AtlasPage : IDisposable
{
    /// <summary>Whole, half and quarter width: each serves what is drawn at about its size.</summary>
    private const int Copies = 3;

    /// <summary>Frames that a copy made ahead counts as old, so that it goes before those that were shown.</summary>
    private const int NotShown = 600;

    /// <summary>Taken for what is drawn smaller than this part of the next larger copy, so that it does not flicker.</summary>
    private const float Shrunk = 0.6f;

    /// <summary>A whole page takes 20 MB while it is decoded: with all processors at it, a start would need twice the game's memory.</summary>
    private static readonly SpareThreads Decoders = new("Pictures", 2);

    private readonly Func<SKImage> _decode;
    private readonly Func<SKImage?>? _decodeHalf;
    private readonly bool _staysWhole;
    private readonly Lock _loading = new();
    private readonly SKImage?[] _pixels = new SKImage?[Copies];
    private readonly SKImage?[] _textures = new SKImage?[Copies];
    private readonly SKShader?[] _shaders = new SKShader?[Copies];
    private readonly long[] _used = new long[Copies];
    private int _isComing;
    private volatile bool _isDisposed;

    /// <param name="decode">Makes the whole page, again and again.</param>
    /// <param name="decodeHalf">Makes the half copy in less time and memory; null where it is to be made from the whole page.</param>
    public AtlasPage(Func<SKImage> decode, Func<SKImage?>? decodeHalf = null) => (_decode, _decodeHalf) = (decode, decodeHalf);

    /// <summary>A picture of its own that cannot be decoded again.</summary>
    public AtlasPage(SKImage picture)
        : this(() => picture)
    {
        _staysWhole = true;
        _pixels[0] = picture;
    }

    /// <summary>The whole page, decoded now if need be.</summary>
    public SKImage Image
    {
        get
        {
            Use(0);
            return Load(0);
        }
    }

    /// <summary>The page at half its width, mostly at hand and decoded sooner.</summary>
    internal SKImage Half => Load(1);

    internal bool IsDisposed => _isDisposed;

    /// <summary>Where it is shown.</summary>
    internal PageTextures? Shown { get; set; }

    /// <summary>The frame that drew it last.</summary>
    internal long Used => _used.Max();

    /// <summary>Memory of each copy, from the whole page down, and of what was cut out.</summary>
    internal long[] Bytes => [.. _pixels.Select(SizeOf), _cuts.Values.Sum(static cut => SizeOf(cut.Image))];

    /// <summary>What a canvas draws a picture with, in the page's coordinates.</summary>
    /// <param name="size">Pixels of the screen for one of the page.</param>
    internal SKShader? Shader(Sprite sprite, float size)
    {
        if (CutOf(sprite, size, out var wanted) is { } cut)
        {
            return cut.Shader ??= Shader(cut.Image, SKMatrix.CreateTranslation(cut.Left, cut.Top));
        }

        return Take(wanted, out var copy) is { } image ? _shaders[copy] ??= Shader(image, SKMatrix.CreateScale(1 << copy, 1 << copy)) : null;
    }

    /// <summary>Draws a part of a picture.</summary>
    /// <param name="source">The part, on the page.</param>
    /// <param name="pixelsPerUnit">How large a unit of the target is on the screen.</param>
    internal void Draw(SKCanvas canvas, Sprite sprite, SKRect source, SKRect target, float pixelsPerUnit, SKPaint? paint) =>
        DrawSized(canvas, sprite, source, target, target.Width * pixelsPerUnit / source.Width, paint);

    /// <summary>Draws a part of a picture.</summary>
    /// <param name="source">The part, on the page.</param>
    /// <param name="size">Pixels of the screen for one of the page: parts that meet need the same.</param>
    internal void DrawSized(SKCanvas canvas, Sprite sprite, SKRect source, SKRect target, float size, SKPaint? paint)
    {
        if (Find(sprite, ref source, size) is { } image)
        {
            canvas.DrawImage(image, source, target, Picture.Smooth, paint);
        }
    }

    /// <summary>The pixels to draw a part of a picture with; null while there are none.</summary>
    /// <param name="source">The part, on the page; then within those pixels.</param>
    /// <param name="size">Pixels of the screen for one of the page.</param>
    internal SKImage? Find(Sprite sprite, ref SKRect source, float size)
    {
        if (CutOf(sprite, size, out var wanted) is { } cut)
        {
            source.Offset(-cut.Left, -cut.Top);
            return cut.Image;
        }

        var image = Take(wanted, out var copy);
        var part = 1f / (1 << copy);
        source = new SKRect(source.Left * part, source.Top * part, source.Right * part, source.Bottom * part);
        return image;
    }

    /// <summary>Decodes the page and makes the copies, on any thread.</summary>
    internal void Prepare(PageTextures pages) => TryLoad(Copies - 1, pages);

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
        var isAny = DropCuts(since);
        for (var copy = 0; copy < Copies; copy++)
        {
            if (!Has(copy))
            {
                continue;
            }

            if (_used[copy] == 0)
            {
                // Made ahead: it may be about to show.
                _used[copy] = Math.Max(1, now - NotShown);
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
                _used[copy] = 0;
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
            DropCuts(long.MaxValue);
            foreach (ref var pixels in _pixels.AsSpan())
            {
                pixels?.Dispose();
                pixels = null;
            }
        }
    }

    private static int CopyFor(float size)
    {
        var copy = 0;
        for (; copy < Copies - 1 && size < Shrunk; size *= 2)
        {
            copy++;
        }

        return copy;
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

        Use(copy);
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
            Decoders.Run(() =>
            {
                if (TryLoad(copy, pages))
                {
                    Volatile.Write(ref _isComing, 0);
                    pages.Tell();
                }
            });
        }
    }

    private void PrepareLater()
    {
        // Only what is in memory: a page that was never shown waits for its screen.
        if (Shown is { } pages && (Has(0) || Has(1)))
        {
            Decoders.Run(() => Prepare(pages));
        }
    }

    private bool TryLoad(int copy, PageTextures pages)
    {
        try
        {
            Load(copy);

            // For the time when the others are gone.
            Load(Copies - 1);
            CutOut(pages);
            if (copy > 0)
            {
                DropNeedless();
            }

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

    /// <summary>Frees the whole page, by far the largest copy, when nothing has asked for it.</summary>
    private void DropNeedless()
    {
        if (_used[0] > 0 || _staysWhole || Volatile.Read(ref _pixels[0]) is null || !Has(1))
        {
            return;
        }

        // It may be asked for at this very moment: who does so says it before reaching for the pixels.
        SKImage? whole;
        lock (_loading)
        {
            whole = Interlocked.Exchange(ref _pixels[0], null);
            if (Volatile.Read(ref _used[0]) > 0)
            {
                Volatile.Write(ref _pixels[0], whole);
                return;
            }
        }

        whole?.Dispose();
    }

    private void Use(int copy)
    {
        Volatile.Write(ref _used[copy], Math.Max(1, Shown?.Frame ?? 0));
        Interlocked.MemoryBarrier();
    }

    private SKImage Load(int copy)
    {
        if (Volatile.Read(ref _pixels[copy]) is { } known)
        {
            return known;
        }

        // It may be in the making on a thread that waits for this very frame.
        SpareThreads.Hurry();
        lock (_loading)
        {
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            if (Volatile.Read(ref _pixels[copy]) is not { } image)
            {
                image = copy == 0 ? _decode() : HalfFor(copy);
                if (Shown?.Gpu is null)
                {
                    EmptyParts.Note(image);
                }

                Volatile.Write(ref _area, (long)image.Width * image.Height << (2 * copy));
                Volatile.Write(ref _pixels[copy], image);
            }

            return image;
        }
    }

    private SKImage HalfFor(int copy) => (copy == 1 && _pixels[0] is null ? _decodeHalf?.Invoke() : null) ?? HalfOf(Load(copy - 1));

    private void DropTexture(int copy)
    {
        _shaders[copy]?.Dispose();
        _shaders[copy] = null;
        _textures[copy]?.Dispose();
        _textures[copy] = null;
    }

    private void DropPixels(int copy)
    {
        if (!(copy == 0 && _staysWhole) && Interlocked.Exchange(ref _pixels[copy], null) is { } dropped)
        {
            // Freeing a large picture takes some of a frame's time, and a copy may be in the making from it.
            Decoders.Run(() =>
            {
                lock (_loading)
                {
                    dropped.Dispose();
                }
            });
        }
    }

    private static long SizeOf(SKImage? image) => image is { Handle: not 0 } ? 4L * image.Width * image.Height : 0;

    private static SKShader Shader(SKImage image, SKMatrix toPage) => image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Picture.Smooth, toPage);

    private static SKImage HalfOf(SKImage image)
    {
        using var surface = SKSurface.Create(new SKImageInfo((image.Width + 1) / 2, (image.Height + 1) / 2));
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Picture.Smooth);
        return surface.Snapshot();
    }
}
