using System.IO.Compression;
using System.Numerics;
using System.Text.Json;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>One file of packed content; pictures are decoded when they are first asked for, or ahead of that in the background.</summary>
public sealed class AssetPack : IDisposable
{
    private readonly ZipArchive _zip;
    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly Dictionary<string, Template> _templates = [];
    private readonly Dictionary<string, SpriteEntry> _entries = [];
    private readonly AtlasPage[] _pages = [];
    private readonly float _scale = 1f;

    public AssetPack(string name, Stream content)
    {
        Name = name;
        _zip = new ZipArchive(content, ZipArchiveMode.Read);
        if (Text("manifest.json") is { } manifest)
        {
            using var json = JsonDocument.Parse(manifest);
            _scale = json.RootElement.TryGetProperty("scale", out var scale) ? scale.GetSingle() : 1f;
        }

        if (Text("atlas/atlas.json") is { } atlasText)
        {
            var atlas = JsonSerializer.Deserialize<AtlasFile>(atlasText, JsonSerializerOptions.Web)
                ?? throw new InvalidDataException($"The atlas of {name} is empty.");
            _pages = [.. atlas.Pages.Select(page => new AtlasPage(
                () => Decode("atlas/" + page) ?? throw new InvalidDataException($"{Name} lacks the page {page}."),
                () => Decode("atlas/half/" + page)))];
            _entries = atlas.Sprites;
        }
    }

    public string Name { get; }

    internal IReadOnlyList<AtlasPage> Pages => _pages;

    public IEnumerable<string> SpriteNames => _entries.Keys;

    public IEnumerable<string> TemplateNames =>
        from entry in _zip.Entries
        where entry.FullName.StartsWith("templates/", StringComparison.Ordinal) && entry.FullName.EndsWith(".xml", StringComparison.Ordinal)
        select entry.FullName["templates/".Length..^".xml".Length];

    /// <summary>Opens a file and reads what is asked for; another file may take its place meanwhile.</summary>
    public static AssetPack Open(string name, string file) =>
        new(name, new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));

    public bool HasSound(string name) => Bytes(SoundPath(name), 1) is not null;

    public Sprite? Sprite(string name)
    {
        if (_sprites.TryGetValue(name, out var known))
        {
            return known;
        }

        if (!_entries.TryGetValue(name, out var e))
        {
            return null;
        }

        var slice = e.Slice is [var left, var top, var right, var bottom] ? new SKRect(left, top, right, bottom) : (SKRect?)null;
        var page = _pages[e.Page];
        var pixels = SKRect.Create(e.X, e.Y, e.W, e.H);
        var sprite = new Sprite(name, page, pixels, new Vector2(e.Ox, e.Oy), new Vector2(e.Width, e.Height), _scale, slice)
        {
            Core = e.Core is [var coreLeft, var coreTop, var coreRight, var coreBottom] ? new SKRect(coreLeft, coreTop, coreRight, coreBottom) : null,
            IsOpaque = e.Opaque && e.W >= e.Width * _scale && e.H >= e.Height * _scale,
        };
        _sprites[name] = sprite;
        return sprite;
    }

    public Template? Template(string name)
    {
        if (!_templates.TryGetValue(name, out var template))
        {
            if (Text($"templates/{name}.xml") is not { } xml)
            {
                return null;
            }

            template = Engine.Template.Parse(name, xml);
            _templates[name] = template;
        }

        return template;
    }

    public string? Text(string path) => Read(path, static entry =>
    {
        using var reader = new StreamReader(entry.Open());
        return reader.ReadToEnd();
    });

    /// <summary>Raw bytes of an entry, or only its first ones.</summary>
    public byte[]? Bytes(string path, int most = int.MaxValue) => Read(path, entry =>
    {
        var bytes = new byte[Math.Min(entry.Length, most)];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    });

    public IEnumerable<string> Entries(string folder) =>
        from entry in _zip.Entries
        where entry.FullName.StartsWith(folder, StringComparison.Ordinal)
        select entry.FullName;

    /// <summary>Decodes the many small pictures; called in the background, it spares the first frame that shows them.</summary>
    public void DecodePages(Stage stage)
    {
        // The other processors stay free for the rest of the program's start. Pages of one large picture come with their screens.
        var share = new ParallelOptions { MaxDegreeOfParallelism = 2 };
        var shared = _entries.Values.CountBy(entry => entry.Page).Where(page => page.Value > 1).Select(page => _pages[page.Key]);
        Parallel.ForEach(shared, share, page => page.Prepare(stage.Renderer.Pages));
    }

    /// <summary>Effects are WAV files, music is compressed: the file itself tells.</summary>
    internal static string SoundPath(string name) => $"sounds/{name}";

    public void Dispose()
    {
        foreach (var page in _pages)
        {
            page.Dispose();
        }

        lock (_zip)
        {
            _zip.Dispose();
        }
    }

    private SKImage? Decode(string path)
    {
        using var encoded = Data(path);
        if (encoded is null)
        {
            return null;
        }

        using var codec = SKCodec.Create(new PatientStream(encoded.AsStream()));
        return (codec is null ? null : DecodedPixels.Read(codec)) ?? throw new InvalidDataException($"{Name}: {path} is not a picture.");
    }

    /// <summary>An entry of megabytes, outside the memory that is collected: it is needed for a moment only.</summary>
    private unsafe SKData? Data(string path) => Read(path, static entry =>
    {
        var data = SKData.Create((int)entry.Length);
        using var stream = entry.Open();
        stream.ReadExactly(new Span<byte>((void*)data.Data, (int)data.Size));
        return data;
    });

    private T? Read<T>(string path, Func<ZipArchiveEntry, T> read)
        where T : class
    {
        // The archive reads one entry at a time, and sounds and pictures load in the background.
        lock (_zip)
        {
            return _zip.GetEntry(path) is { } entry ? read(entry) : null;
        }
    }

    private sealed record AtlasFile(string[] Pages, Dictionary<string, SpriteEntry> Sprites);

    private sealed record SpriteEntry(int Page, float X, float Y, float W, float H, float Ox, float Oy, float Width, float Height, float[]? Slice, bool Opaque, float[]? Core);
}
