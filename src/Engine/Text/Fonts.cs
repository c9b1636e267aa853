using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>The typefaces of the packs (fonts/*.ttf), by family and weight. No font of the system is ever used.</summary>
internal sealed class Fonts(Stage stage) : FontMapper, IDisposable
{
    /// <summary>Where a family ends at bold, what is heavier is drawn with thicker strokes.</summary>
    private const int HeaviestFace = 750;

    private const int OtherFamily = 10_000;

    private readonly List<(string Family, int Weight, SKTypeface Typeface)> _faces = [];
    private readonly Dictionary<(SKTypeface Typeface, bool IsFat, float Size), Face> _sized = [];
    private int _packs = -1;

    public TextStyles Styles { get; } = new(stage);

    /// <summary>Reused by every layout: it keeps its memory.</summary>
    public TextBlock Block { get; } = new();

    public SKTextBlobBuilder Blobs { get; } = new();

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Typeface(style.FontFamily, style.FontWeight);

    /// <summary>The typeface of the nearest weight; of any family, if there is none of that name.</summary>
    public SKTypeface Typeface(string family, int weight)
    {
        if (_packs != stage.Assets.Packs.Count)
        {
            _packs = stage.Assets.Packs.Count;
            Load();
        }

        SKTypeface? nearest = null;
        var distance = int.MaxValue;
        foreach (var face in _faces)
        {
            var away = Math.Abs(face.Weight - weight) + (face.Family == family ? 0 : OtherFamily);
            if (away < distance)
            {
                (nearest, distance) = (face.Typeface, away);
            }
        }

        return nearest ?? SKTypeface.Default;
    }

    /// <summary>A typeface at a size, with the widths of its glyphs.</summary>
    public Face Sized(string family, int weight, float size) => Sized(Typeface(family, weight), weight, size);

    /// <summary>The same for a typeface that the layout chose, since ours lacks a letter.</summary>
    public Face Sized(SKTypeface typeface, int weight, float size)
    {
        var isFat = weight > HeaviestFace && typeface.FontWeight <= HeaviestFace;
        var key = (typeface, isFat, size);
        if (!_sized.TryGetValue(key, out var face))
        {
            face = new Face(typeface, size, isFat);
            _sized[key] = face;
        }

        return face;
    }

    public void Dispose()
    {
        DropSizes();
        foreach (var face in _faces)
        {
            face.Typeface.Dispose();
        }

        _faces.Clear();
        Blobs.Dispose();
    }

    private void Load()
    {
        if (_faces.Count > 0)
        {
            return;
        }

        foreach (var pack in stage.Assets.Packs)
        {
            foreach (var path in pack.Entries("fonts/").ToArray())
            {
                using var data = SKData.CreateCopy(pack.Bytes(path));
                if (SKTypeface.FromData(data) is { } face)
                {
                    _faces.Add((face.FamilyName, face.FontWeight, face));
                }
                else
                {
                    Log.Error($"{pack.Name}: {path} is not a font and is left out.");
                }
            }
        }

        DropSizes();
    }

    private void DropSizes()
    {
        foreach (var face in _sized.Values)
        {
            face.Dispose();
        }

        _sized.Clear();
    }

    /// <summary>A font ready to draw with, and the widths of its plainest characters.</summary>
    internal sealed class Face : IDisposable
    {
        private const int Known = 128;

        private readonly ushort[] _glyphs = new ushort[Known];
        private readonly float[] _widths = new float[Known];

        public Face(SKTypeface typeface, float size, bool isFat)
        {
            Font = new SKFont(typeface, size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Embolden = isFat };
            Span<int> letters = stackalloc int[Known];
            for (var i = 0; i < Known; i++)
            {
                letters[i] = i;
            }

            Font.GetGlyphs(letters, _glyphs);
            Font.GetGlyphWidths(_glyphs, _widths, []);
        }

        public SKFont Font { get; }

        public ushort Glyph(char letter) => _glyphs[letter];

        public float Width(char letter) => _widths[letter];

        public void Dispose() => Font.Dispose();
    }
}
