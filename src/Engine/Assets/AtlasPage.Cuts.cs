using System.Collections.Concurrent;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class AtlasPage
{
    private readonly ConcurrentDictionary<SKRect, Cut> _cuts = [];
    private readonly HashSet<SKRect> _toCut = [];

    /// <summary>Of the whole page; 0 until something of it was decoded.</summary>
    private long _area;

    /// <summary>
    /// Of the many pictures on a page few are shown at once, and fewer larger than their half copy allows. Only these are kept
    /// whole, cut out of the page: it would take many times their memory.
    /// </summary>
    private bool CutsOut => !_staysWhole && Shown is { Gpu: null, LoadsAhead: true };

    /// <summary>The picture itself, cut out; null while there is none.</summary>
    /// <param name="copy">The copy of the page to draw the picture from otherwise.</param>
    private Cut? CutOf(Sprite sprite, float size, out int copy)
    {
        copy = CopyFor(size);
        if (copy > 0 || !CutsOut || IsMost(sprite.Source))
        {
            return null;
        }

        var pages = Shown!;
        if (!_cuts.TryGetValue(sprite.Source, out var cut))
        {
            copy = 1;
            pages.HasMissed = true;
            lock (_toCut)
            {
                _toCut.Add(sprite.Source);
            }

            LoadLater(copy, pages);
            return null;
        }

        cut.Used = pages.Frame;
        return cut;
    }

    /// <summary>What fills most of the page is drawn from there.</summary>
    private bool IsMost(SKRect source) => Volatile.Read(ref _area) is > 0 and var area && 2 * source.Width * source.Height > area;

    /// <summary>Cuts out what was asked for, on any thread.</summary>
    private void CutOut(PageTextures pages)
    {
        SKRect[] sources;
        lock (_toCut)
        {
            sources = [.. _toCut];
            _toCut.Clear();
        }

        if (sources.Length == 0)
        {
            return;
        }

        lock (_loading)
        {
            var whole = Load(0);
            foreach (var source in sources)
            {
                var part = SKRectI.Round(source);
                if (!IsMost(source) && whole.Subset(part) is { } image)
                {
                    EmptyParts.Note(image);
                    _cuts[source] = new Cut(image, part.Left, part.Top) { Used = pages.Frame };
                }
            }
        }
    }

    /// <summary>Frees what no frame since a given one has drawn.</summary>
    private bool DropCuts(long since)
    {
        var isAny = false;
        foreach (var (source, cut) in _cuts)
        {
            if (cut.Used < since)
            {
                _cuts.TryRemove(source, out _);
                Decoders.Run(() =>
                {
                    cut.Shader?.Dispose();
                    cut.Image.Dispose();
                });
                isAny = true;
            }
        }

        return isAny;
    }

    private sealed class Cut(SKImage image, int left, int top)
    {
        public SKImage Image => image;

        public int Left => left;

        public int Top => top;

        public SKShader? Shader { get; set; }

        public long Used { get; set; }
    }
}
