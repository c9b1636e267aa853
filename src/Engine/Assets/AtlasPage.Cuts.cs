using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class AtlasPage
{
    /// <summary>Frames that a whole page waits for others that want to be cut out.</summary>
    private const int KeptToCut = 60;

    private readonly Dictionary<SKRect, Cut> _cuts = [];

    /// <summary>
    /// In a small window the half copies show nearly everything. For the few pictures that are shown larger, the whole page
    /// would take a hundred times their memory: they are cut out, and it goes.
    /// </summary>
    private bool CutsOut => !_staysWhole && Shown is { Gpu: null, LoadsAhead: true, PixelsPerUnit: < Shrunk };

    private Cut? CutOf(Sprite sprite, float size)
    {
        if (size < Shrunk || !CutsOut)
        {
            return null;
        }

        if (!_cuts.TryGetValue(sprite.Source, out var cut))
        {
            // Until the whole page is there, a copy stands in.
            if (!Has(0))
            {
                return null;
            }

            Use(0);
            var whole = Load(0);
            var source = SKRectI.Round(sprite.Source);
            if (2L * source.Width * source.Height > (long)whole.Width * whole.Height || whole.Subset(source) is not { } image)
            {
                return null;
            }

            cut = new Cut(image, source.Left, source.Top);
            _cuts[sprite.Source] = cut;
        }

        cut.Used = Shown!.Frame;
        return cut;
    }

    /// <summary>Frees what no frame since a given one has drawn.</summary>
    private bool DropCuts(long since)
    {
        var isAny = false;
        foreach (var (source, cut) in _cuts)
        {
            if (cut.Used < since)
            {
                _cuts.Remove(source);
                cut.Shader?.Dispose();
                cut.Image.Dispose();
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
