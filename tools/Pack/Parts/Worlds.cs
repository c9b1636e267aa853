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
            yield return ($"World_{world + 1}", () =>
                new SvgSource(file, new Composer(book, [("level", "1"), ("lit", "1")]).Compose(new XElement("all", new XElement("emblem")), file, 400, 400, 200, 200)));
        }
    }

    private string FileOf(int world) => Path.Combine(folder, "worlds", $"w{world}.xml");
}
