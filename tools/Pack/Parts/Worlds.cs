using System.Collections.Concurrent;
using System.Xml.Linq;
using Velmora.Pack.Art;

namespace Velmora.Pack.Parts;

/// <summary>The shared parts together with each world's own, read once.</summary>
/// <param name="folder">With "parts" and "worlds".</param>
public sealed class Worlds(string folder)
{
    private readonly Lazy<PartBook> _shared = new(() => Directory.GetFiles(Path.Combine(folder, "parts"), "*.xml").Order(StringComparer.Ordinal)
        .Aggregate(new PartBook(), (book, file) => book.With(file)));

    private readonly ConcurrentDictionary<int, PartBook> _worlds = [];

    private readonly Lazy<string> _version = new(() => BuildCache.Key(
        [.. Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(File.ReadAllText)]));

    /// <summary>Another one when any part has changed.</summary>
    public string Version => _version.Value;

    public PartBook Book(int world) => _worlds.GetOrAdd(world, w => _shared.Value.With(FileOf(w)));

    /// <summary>Pictures of whole worlds, which count from 1 in names.</summary>
    public IEnumerable<(string Name, Func<SvgSource> Compose)> Pictures()
    {
        for (var world = 0; File.Exists(FileOf(world)); world++)
        {
            var (file, book) = (FileOf(world), Book(world));
            yield return ($"World_{world + 1}", () => Picture("emblem", 400, 400, 200, 200));
            yield return ($"World_{world + 1}_far_1", () => Picture("outpost-1", 420, 620, 210, 400));
            yield return ($"World_{world + 1}_far_2", () => Picture("outpost-2", 420, 620, 210, 400));
            yield return ($"World_{world + 1}_cloud", () => Picture("cloud", 300, 136, 155, 98));

            SvgSource Picture(string part, float width, float height, float x, float y) =>
                new(file, new Composer(book, Finished).Compose(new XElement("all", new XElement(part)), file, width, height, x, y));
        }
    }

    /// <summary>A picture that is a file of its own: "width", "height" and the "world" whose paints it has; parts and paints of its own come first.</summary>
    public SvgSource Scene(string file)
    {
        var root = SvgSource.Load(file);
        float Number(string name) => (float?)root.Attribute(name) ?? throw Composer.Fault(file, root, $"a picture needs its {name}");
        var book = Book((int)Number("world")).With(root, file);
        root.Elements().Where(e => e.Name.LocalName is "paint" or "part").Remove();
        return new SvgSource(file, new Composer(book, Finished).Compose(root, file, Number("width"), Number("height")));
    }

    private static (string, string)[] Finished => [("level", "5"), ("lit", "1")];

    private string FileOf(int world) => Path.Combine(folder, "worlds", $"w{world}.xml");
}
